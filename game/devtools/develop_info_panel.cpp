/*
 * Fills lists with lines of a name and a value. ResgisterItem collects them and ShowItems hands
 * them to the rows; the panel of facts does this once at its start, the one for memory every
 * second.
 */
#include "game/devtools/develop_info_panel.h"
#include "engine/core/routine.h"
#include "engine/platform/device.h"
#include "engine/platform/publishing.h"
#include "game/devtools/develop_panel_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/paths.h"
#include <malloc.h>

namespace Orbek {
COMPONENT(DevelopInfoRow)
COMPONENT(DevelopOtherPanel)
COMPONENT(DevelopProfilerPanel)

void DevelopPanelBase::ResgisterItem(const std::string& key, const std::string& value) {
  items_.push_back(DevelopPanelMgr::GetInserSpaceString(key, value));
}

// Leaves items_ empty, or the memory panel would grow by five lines each second.
void DevelopPanelBase::ShowItems() { itemParentTrans.Fill(std::exchange(items_, {})); }

void DevelopOtherPanel::OnStart() {
  const auto& application = Use<Publishing>().application;
  ResgisterItem("游戏名", application.name);
  ResgisterItem("BundleID", application.identifier);
  ResgisterItem("当前版本", application.version);
  ResgisterItem("安装名称", application.installer);
  for (const Fact& fact : DeviceFacts()) ResgisterItem(fact.name, fact.value);
  ResgisterItem("PersistentDataPath", PersistentFolder().string());
  ResgisterItem("StreamingAssetsPath", PlatformLoadPath::GetStreamingAssetPath().string());
  ShowItems();
}

void DevelopProfilerPanel::OnEnable() {
  // The panel is a parameter and not a capture: captures would die with the lambda, while the
  // routine runs on.
  Run([](DevelopProfilerPanel& panel) -> Routine {
    // The wait stands in the loop's step, so the first list appears at once.
    for (;; co_await UnscaledSeconds(1)) {
      const auto heap = mallinfo2();
      panel.ResgisterItem("Used Memory", MathExtension::CoverByteToUnit(UsedMemory()));
      panel.ResgisterItem("Max Used Memory", MathExtension::CoverByteToUnit(MostMemory()));
      // Large blocks mapped on their own (hblkhd) count as used and as reserved. With 45 used and
      // 15 free in an arena of 60, and 20 mapped, it shows 65 of 80, and 15 unused.
      panel.ResgisterItem("Used Heap Size", MathExtension::CoverByteToUnit(int64_t(heap.uordblks + heap.hblkhd)));
      panel.ResgisterItem("Total Reserved Memory", MathExtension::CoverByteToUnit(int64_t(heap.arena + heap.hblkhd)));
      panel.ResgisterItem("Total Unused Reserved Memory", MathExtension::CoverByteToUnit(int64_t(heap.fordblks)));
      panel.ShowItems();
    }
  }(*this));
}

} // namespace Orbek
