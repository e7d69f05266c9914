/*
 * Shows the log that DevelopPanelMgr keeps, filtered by kind and by a word. New lines, the filter
 * and the toggles merely set stale_, and OnFrame redraws the list at most once a frame. Rows carry
 * the id of a line and fetch the line itself by it.
 */
#include "game/devtools/develop_console_panel.h"
#include "engine/core/format.h"
#include "engine/core/settings.h"

namespace Orbek {
COMPONENT(DevelopConsolePanel)
COMPONENT(DevelopLogID)

void DevelopLogID::OnCreate() {
  Get<Button>()->clicked.Listen(*this, [this] { DevelopConsolePanel::Ins().OnLogClick(item); });
}

void DevelopLogID::Show() {
  const ConsoleLogParm* line = DevelopPanelMgr::Ins().GetConsoleLogParm(item);
  const bool often = line->count >= DevelopPanelMgr::Often;
  // The number stops at 99, however often the line came.
  logText->Set(often ? Format("{0} ({1})", line->message, std::min(line->count, 99)) : line->message);
}

void DevelopConsolePanel::OnCreate() {
  detailText->Set("");
  DevelopPanelMgr::Ins().OnLogReceive.Listen(*this, [this] { stale_ = true; });
  ClearLogBtn->clicked.Listen(*this, [] { DevelopPanelMgr::Ins().ForgetLog(); });
  filterInput->changed.Listen(*this, [this](auto&) { stale_ = true; });
  const auto keep = [this](const Ref<Toggle>& toggle, const std::string& key, bool otherwise) {
    // Set before Listen, so that restoring a switch doesn't save it again.
    toggle->Set(settings::GetBool(key, otherwise));
    toggle->changed.Listen(*this, [this, key](bool on) { settings::SetBool(key, on), stale_ = true; });
  };
  keep(lockToggle, "ConsolePanelm_lock", false);
  keep(NormalLogToggle, "ConsolePanelm_normalLog", true);
  keep(WarningLogToggle, "ConsolePanelm_warningLog", true);
  keep(ErrorLogToggle, "ConsolePanelm_errorLog", true);
}

void DevelopConsolePanel::OnFrame() {
  // Cleared before drawing: a line logged while drawing marks the list for the next frame.
  if (std::exchange(stale_, false)) DrwaLog();
}

bool DevelopConsolePanel::Passes(const ConsoleLogParm& line) const {
  const std::array kinds{NormalLogToggle, WarningLogToggle, ErrorLogToggle};
  // The value of logType is the index here, so the toggles must stand in the order of the kinds.
  // An empty filter lets every text pass.
  return kinds[size_t(line.logType)]->Get() && line.message.find(filterInput->Get()) != std::string::npos;
}

void DevelopConsolePanel::DrwaLog() {
  std::vector<uint64_t> shown;
  for (const ConsoleLogParm& line : DevelopPanelMgr::Ins().GetConsoleLogDic())
    if (Passes(line)) shown.push_back(line.id);
  logTextParent.Fill(shown);
  if (!lockToggle->Get()) scrollRect->SetVerticalPosition(0);
}

void DevelopConsolePanel::OnLogClick(uint64_t id) {
  // The line may have been forgotten since the row was drawn; the old details then stay.
  if (const ConsoleLogParm* line = DevelopPanelMgr::Ins().GetConsoleLogParm(id))
    detailText->Set(line->message + "\n\n" + line->stackTrace);
}

} // namespace Orbek
