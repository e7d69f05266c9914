// The developers' panel: the log, buttons that change the running game, and what the machine does. It stands over all
// windows, shrinks to an icon that can be dragged away, and hides altogether under five fingers.
#pragma once
#include "engine/core/log.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/devtools/fps_display.h"
#include "game/framework/singleton.h"
#include <deque>
#include <optional>

namespace Orbek {

enum class ConsoleLogType : int { Normal, Warning, Error };

struct ConsoleLogParm {
  ConsoleLogType logType = ConsoleLogType::Normal;
  std::string message, stackTrace; // in their colours
  std::string md5;                 // equal for equal lines
  uint64_t id = 0;
  int count = 0; // how often it came again
};

// The icon: a drag moves it, a tap opens the panel.
class DevelopUIDrag : public Component, public DragHandler, public ClickHandler {
public:
  std::function<void()> ClickAction;
  void OnDrag(const Pointer& pointer) override;
  void OnClick(const Pointer&) override { ClickAction(); }
};

class DevelopPanelMgr : public Singleton<DevelopPanelMgr> {
public:
  static constexpr size_t MaxLogCount = 100;
  static constexpr int Often = 5; // from so many repeats on a line isn't listed anew

  Ref<Button> ConsoleBtn, DevelopBtn, ProfilerBtn, OherInfoBtn, CloseBtn;
  std::vector<Ref<SceneObject>> topWindosList; // in the order of these buttons
  Ref<SceneObject> FullPanel;
  Ref<DevelopUIDrag> SmallPanel;
  Ref<Text> fpsCountText, warningCountText, errorCountText;
  FIELDS(ConsoleBtn, DevelopBtn, ProfilerBtn, OherInfoBtn, CloseBtn, topWindosList, FullPanel, SmallPanel, fpsCountText,
         warningCountText, errorCountText)

  void Init();
  void ShowPanel(int showIndex);
  void ShowSmallIcon() { Show(true, false); }
  void ShowFullIcon() { Show(false, true); }
  void HideAllPanel(); // or shows the icon again
  void OnFrame() override;

  const std::deque<ConsoleLogParm>& GetConsoleLogDic() const { return lines_; }
  const ConsoleLogParm* GetConsoleLogParm(uint64_t id) const;
  void ForgetLog();
  Event<> OnLogReceive; // the list has changed

  static std::string GetColorStr(const std::string& text, ConsoleLogType type);
  static std::string GetInserSpaceString(const std::string& key, const std::string& value);

private:
  void Show(bool icon, bool panel);
  void Receive(const LogLine& line);
  void Count(int& counter, const Ref<Text>& shown);

  std::optional<LogListener> listener_;
  std::deque<ConsoleLogParm> lines_;
  uint64_t next_ = 0;
  int warnings_ = 0, errors_ = 0;
  FPSDisplay fps_;
  bool hidden_ = false;
  double toggled_ = -10;
};

} // namespace Orbek
