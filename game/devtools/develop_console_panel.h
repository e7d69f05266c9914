// The log on the screen: what was logged last, by kind and by a word in it, and all about the line that was tapped.
#pragma once
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_input.h"
#include "engine/ui/toggle.h"
#include "game/devtools/develop_panel_mgr.h"
#include "game/framework/rows.h"

namespace Orbek {

class DevelopLogID : public RowOf<uint64_t> {
public:
  Ref<Text> logText;
  FIELDS(logText)
  void OnCreate() override;
  void Show() override;
};

class DevelopConsolePanel : public Singleton<DevelopConsolePanel> {
public:
  Ref<Button> ClearLogBtn;
  Ref<Toggle> lockToggle, NormalLogToggle, WarningLogToggle, ErrorLogToggle;
  Ref<TextInput> filterInput;
  Ref<ScrollView> scrollRect;
  Rows<DevelopLogID> logTextParent;
  Ref<Text> detailText;
  FIELDS(ClearLogBtn, lockToggle, NormalLogToggle, WarningLogToggle, ErrorLogToggle, filterInput, scrollRect,
         logTextParent, detailText)

  void OnCreate() override;
  void OnEnable() override { stale_ = true; }
  void OnFrame() override;
  void OnLogClick(uint64_t id);

private:
  void DrwaLog();
  bool Passes(const ConsoleLogParm& line) const;
  bool stale_ = true; // many lines may come in one frame
};

} // namespace Orbek
