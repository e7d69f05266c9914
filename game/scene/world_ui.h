// Small parts of the interface that float over a place of the island: bars, signs, buttons.
//
//   auto* bar = WorldUIMgr::Ins().CreatWordUI<WUI_BuildHPBar>("WUI_BuildHPBar");
//   bar->SetTarget(*building.m_BarUIPos);
//   WorldUIMgr::Ins().DesWordUI(bar);                  or it goes with what it floats over
#pragma once
#include "game/framework/singleton.h"
#include "game/framework/world_ui_panel.h"

namespace Orbek {

class WorldUIBase : public Component {
public:
  void SetTarget(SceneObject& target, vec3 over = vec3(0)); // it goes along, so far over it
  void SetTarget(vec3 point);

  // Moves it to where its place is seen.
  virtual void UpDatePos();
  virtual void OnUpdate() {}
  // Of signs that would cover each other the heaviest is seen, and none below a button at the screen's edge. 0: it is
  // in nobody's way, or there is nothing to see now.
  virtual int Weight() const { return 0; }
  void OnLate() override; // when the camera has moved

  // Where a place of the island is seen. Like everything of the game, places count their height from the ground.
  static vec2 OnCanvas(vec3 place);
  // Screen points are pixels from the bottom left; z is the distance in front of the camera.
  static vec3 WorldToScreenPoint(vec3 point);
  static vec3 ScreenToWorldPoint(vec3 point);

private:
  Ref<SceneObject> m_TargetTrans;
  bool follows_ = false;
  vec3 m_TargetPos{0}, over_{0};

protected:
  friend class WorldUIMgr;
  bool aside_ = false; // another one stands for it
};

// A sign with a tail. It never hides half behind the counters at the top or the screen's edge: it steps aside, and goes
// when its place does. From afar one sign stands for all that it would lie on.
class WorldUISign : public WorldUIBase {
public:
  int Weight() const override { return 2; }
  void UpDatePos() override;
};

class WorldUIMgr : public Singleton<WorldUIMgr> {
public:
  // Null when there is no such template. Those with priority lie above the others.
  template <class T> T* CreatWordUI(const std::string& _PreName, bool _IsPriority = false) {
    SceneObject* made = Creat(_PreName, _IsPriority);
    return made ? made->Get<T>() : nullptr;
  }
  void DesWordUI(WorldUIBase* widget); // or null

  // For who keeps a widget and shows it now and then: made when it is missing, and taken away.
  template <class T>
  static T* Need(Ref<T>& widget, const std::string& _PreName, SceneObject& at, bool _IsPriority = false) {
    if (widget) return widget.get();
    widget = Ins().CreatWordUI<T>(_PreName, _IsPriority);
    if (widget) widget->SetTarget(at);
    return widget.get();
  }
  template <class T> static void Drop(Ref<T>& widget) {
    if (!widget) return;
    if (WorldUIMgr* all = InsIfAny()) all->DesWordUI(widget.get());
    widget = nullptr;
  }

  void OnFrame() override;

private:
  SceneObject* Creat(const std::string& name, bool priority);
  void FindButtons();
  Ref<WorldUIPanel> m_WordUIPanel;
  std::vector<WorldUIBase*> signs_; // only while they make room for each other; its memory is kept
  std::vector<Area> buttons_;       // likewise: what lies above them at the screen's edge
};

} // namespace Orbek
