// The base of every window.
//
//   struct UITipsData : UIDataBase { std::string showTxt; };
//   class UITips : public UIWindow<UITipsData> {
//     void OnInit() override { ClosedBy({Close_Btn}); }
//     void OnShow() override { text->Set(mPanelData.showTxt); }
//   };
//   UIMgr::Ins().ShowUI<UITips>({.showTxt = "Hello"});
#pragma once
#include "engine/core/read_fields.h"
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "game/tables/orbek.h"

namespace ember {
class Button;
} // namespace ember

namespace Orbek {

enum class UILevel : int { WorldToScreen, Bottom, View, Dialog, Front, Guide, Tips }; // later ones lie above
enum class UIShowMode : int {
  DoNothing,
  HideAll,          // opening it hides every open window
  HideAllExceptTop, // the same, but for those of the level Bottom
};
enum class UIAnimType : int { DoNothing, DoScale, DoHoriz, DoVertl, DoFade };
NAMES(UILevel, WorldToScreen, Bottom, View, Dialog, Front, Guide, Tips)
NAMES(UIShowMode, DoNothing, HideAll, HideAllExceptTop)
NAMES(UIAnimType, DoNothing, DoScale, DoHoriz, DoVertl, DoFade)

// What a window is shown with: one record a class of window.
struct UIDataBase {};

class UIBase : public Component {
public:
  UIShowMode showMode = UIShowMode::DoNothing;
  UILevel uiLevel = UILevel::View;
  UIAnimType animType = UIAnimType::DoNothing;
  float animPlayTime = 0.5f;
  bool oftenShow = false;  // the guide neither counts nor closes it
  bool isSpec = false;     // its upgrade button gets the large hint
  bool clearsView = false; // it looks at something on the island: the main screen steps aside
  // Where the task system puts its hints.
  Maybe<SceneObject> buildLevUpBtnTrans, buildMainEffBtnTrans, buildAddWorkerTrans;
  FIELDS(showMode, uiLevel, animType, animPlayTime, oftenShow, isSpec, clearsView, buildLevUpBtnTrans,
         buildMainEffBtnTrans, buildAddWorkerTrans)

  // Closes itself.
  void ClosePanel(std::function<void()> action = {});
  // Shows which button a task means: 2 upgrade, 3 efficiency, 4 workers.
  void ShowTaskEffect(int taskType);
  bool Opening() const { return showSeq_.Playing(); }
  bool Closing() const { return closing_; }
  // While the window is open, for listeners that belong to one showing of it.
  const Span& Showing() const { return *showing_; }

protected:
  virtual void OnInit() {} // before it is shown for the first time
  virtual void OnShow() {}
  virtual void OnHide() {}
  virtual void OnPreLoad() {}
  virtual void OnMapChanage(int) { InitUIAnimation(); }
  virtual void InitUIAnimation();
  virtual void OnHideDoNothing() { Object().SetActive(false); }
  void ClosedBy(std::initializer_list<Ref<Button>> buttons); // from now on a click on any of them closes it

public:
  // Takes its record from text, for scripts; records list their FIELDS for this.
  virtual void ReadData(const Node&) {}

private:
  friend class UIMgr;
  virtual void Take(const UIDataBase*) {}
  void Init();
  void Show(const UIDataBase* data);
  void Hide(const std::function<void()>& action);
  void PreLoad();
  // What moves when the window opens: its child "Panel", so that the dimmed ground behind it only fades; or all.
  SceneObject& Panel() const;

  Sequence showSeq_, hideSeq_;
  std::optional<vec2> open_; // where the panel rests while the window is open
  Ref<Group> animCanvasGroup_;
  Ref<SceneObject> taskParticTrans_;
  std::unique_ptr<Span> showing_ = std::make_unique<Span>();
  bool closing_ = false;
};

// A window that is shown with a record. It keeps the last one.
template <class T> class UIWindow : public UIBase {
public:
  using Data = T;
  T mPanelData;

  void ReadData(const Node& node) override {
    if constexpr (requires(T & record, FieldSink & sink) { record.Each(sink); })
      ember::Read(node, mPanelData, {LogMistake});
  }

private:
  void Take(const UIDataBase* data) override {
    if (data) mPanelData = static_cast<const T&>(*data);
  }
};

} // namespace Orbek
