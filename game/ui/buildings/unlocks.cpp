#include "game/ui/buildings/unlocks.h"
#include "engine/ui/button.h"
#include "game/buildings/catche_table.h"
#include "game/framework/language_mgr.h"
#include "game/ui/small/introduce.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BuildUnlockItem)
COMPONENT(BuildingUnlocks)

std::vector<Unlock> BuildingUnlocks::At(int level) {
  const auto &before = CatcheTable::GetUnlockBuild(level - 1), &now = CatcheTable::GetUnlockBuild(level);
  std::vector<Unlock> all;
  for (auto& [building, number] : now) {
    const int* known = before.Find(building);
    if (!known || number > *known) all.push_back({building, known ? number - *known : 0});
  }
  return all;
}

void BuildingUnlocks::Show() {
  Object().SetActive(!Building().g_isMaxLevel());
  if (!Building().g_isMaxLevel()) m_UnlockBuildParent.Fill(At(Building().g_BuildLevel() + 1));
}

void BuildUnlockItem::OnCreate() {
  GetBelow<Button>()->clicked.Listen(*this, [this] {
    const auto& building = DBuildingInfo_DataGetter::GetDataByID(item.building);
    ShowPropDesTip(Where().Position(), LanguageMgr::GetNewTranstion(building.Name),
                   LanguageMgr::GetNewTranstion(building.Des));
  });
}

void BuildUnlockItem::Show() {
  const auto& building = DBuildingInfo_DataGetter::GetDataByID(item.building);
  m_BuildIcon->SetSprite(building.PMgrIconFD + "/" + building.PMgrIcon);
  m_UnlockDes->Set(item.more ? "+" + std::to_string(item.more) : LanguageMgr::GetNewTranstion(texts::t56::new_));
}

} // namespace Orbek
