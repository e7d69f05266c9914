/*
 * Gathers log lines into a short coloured list, counts warnings and errors, and switches between a
 * small icon, the full panel and nothing. Init wires the buttons and starts the log listener; from
 * then on Receive files the lines in lines_ and raises OnLogReceive for whoever shows them.
 * OnFrame feeds the frame rate and watches for five fingers, which flip hidden_.
 */
#include "game/devtools/develop_panel_mgr.h"
#include "engine/core/format.h"
#include "engine/platform/digest.h"
#include "engine/ui/canvas.h"
#include "game/framework/show.h"
#include <algorithm>

namespace Orbek {
COMPONENT(DevelopPanelMgr)
COMPONENT(DevelopUIDrag)

void DevelopUIDrag::OnDrag(const Pointer& pointer) {
  if (const auto point = ScreenToPlane(*Get<Rect>(), pointer.position)) Where().SetPosition(*point);
}

void DevelopPanelMgr::Init() {
  // A button's place here is the index that ShowPanel gets. ShowOnly is handed one more, so button
  // 0 asks for 1.
  const std::array tabs{ConsoleBtn, DevelopBtn, ProfilerBtn, OherInfoBtn};
  for (int i = 0; i < int(tabs.size()); ++i) tabs[size_t(i)]->clicked.Listen(*this, [this, i] { ShowPanel(i); });
  CloseBtn->clicked.Listen(*this, [this] { ShowSmallIcon(); });
  SmallPanel->ClickAction = [this] { ShowFullIcon(); };
  warningCountText->Set("0"), errorCountText->Set("0");
  ShowPanel(1);
  ShowSmallIcon();
  // Last, so that a line that comes in can't have its count overwritten by the "0" above.
  listener_.emplace([this](const LogLine& line) { Receive(line); });
}

void DevelopPanelMgr::ShowPanel(int showIndex) { ShowOnly(topWindosList, showIndex + 1); }

void DevelopPanelMgr::Show(bool icon, bool panel) {
  SmallPanel->Object().SetActive(icon);
  FullPanel->SetActive(panel);
}

void DevelopPanelMgr::HideAllPanel() {
  hidden_ = !hidden_;
  // Coming back brings the icon, even if the full panel was open before.
  Show(!hidden_, false);
}

void DevelopPanelMgr::OnFrame() {
  const Clock& clock = InWorld().clock;
  fps_.Update(clock.UnscaledDelta());
  fpsCountText->Set(ToText(fps_.GetFPS()));
  // Fingers that stay down would flip the panel on every frame, so two seconds must pass between
  // flips. toggled_ starts at -10 to let the first one through at once.
  if (Use<Input>().Touches().size() < 5 || clock.Now() - toggled_ <= 2) return;
  toggled_ = clock.Now();
  HideAllPanel();
}

// ---- the log ----

void DevelopPanelMgr::Receive(const LogLine& line) {
  // Level and place belong to the key: the same text from elsewhere is a different line.
  const std::string key = EncryptHelp::GetMD5HashFromString(ToText(int(line.level)) + line.text + line.place);
  const auto same = std::find_if(lines_.begin(), lines_.end(), [&](auto& before) { return before.md5 == key; });
  // The oldest equal entry keeps the count. The first line and repeats 1 to 4 are listed and
  // counted; the fifth makes count 5 and is neither. Once that entry is dropped, the next equal
  // one counts from its own 0.
  if (same == lines_.end() || ++same->count < Often) {
    const auto type = line.level == LogLevel::Information ? ConsoleLogType::Normal
                      : line.level == LogLevel::Warning   ? ConsoleLogType::Warning
                                                          : ConsoleLogType::Error;
    if (type == ConsoleLogType::Warning) Count(warnings_, warningCountText);
    if (type == ConsoleLogType::Error) Count(errors_, errorCountText);
    lines_.push_back(
        {type, GetColorStr(line.text, type), GetColorStr(line.place, ConsoleLogType::Normal), key, next_++});
    if (lines_.size() >= MaxLogCount) lines_.pop_front();
  }
  OnLogReceive();
}

void DevelopPanelMgr::Count(int& counter, const Ref<Text>& shown) {
  // Stops at 999, so the text needs three digits at most.
  counter = std::min(counter + 1, 999);
  if (shown) shown->Set(ToText(counter));
}

// The pointer leads into lines_ and holds until that line is dropped or the log is forgotten.
const ConsoleLogParm* DevelopPanelMgr::GetConsoleLogParm(uint64_t id) const {
  for (const ConsoleLogParm& line : lines_)
    if (line.id == id) return &line;
  LogError(Format("找不到ID: {0}", id));
  return nullptr;
}

// next_ runs on, so an id from before can't find a later line. The two counters keep their numbers
// as well.
void DevelopPanelMgr::ForgetLog() {
  lines_.clear();
  OnLogReceive();
}

std::string DevelopPanelMgr::GetColorStr(const std::string& text, ConsoleLogType type) {
  // In the order of ConsoleLogType, whose value is the index.
  static constexpr std::array Colors = {"white", "yellow", "red"};
  return Format("<color={0}>{1}</color>", Colors[size_t(type)], text);
}

std::string DevelopPanelMgr::GetInserSpaceString(const std::string& key, const std::string& value) {
  // Pads the key to 12 bytes: "fps" gets 9 spaces, a longer key none. Without the min the
  // subtraction would wrap around to a huge number.
  return key + std::string(12 - std::min<size_t>(key.size(), 12), ' ') + ":      " + value;
}

} // namespace Orbek
