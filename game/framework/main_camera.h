// The camera through which one sees a chapter.
#pragma once
#include "engine/world/light.h"
#include "engine/world/touch_camera.h"
#include "game/framework/singleton.h"

namespace Orbek {

// On the main camera of each chapter's scene. With it the periodic saves begin.
class MainCamera : public Singleton<MainCamera> {
public:
  Ref<MainLight> _mainLight; // changes with day and night
  FIELDS(_mainLight)

  Camera& _Camera() const { return *Get<Camera>(); }
  TouchCamera& Guide_Camera() const { return *Get<TouchCamera>(); } // the guide switches it off and on
  void OnStart() override;
};

// Where sounds are heard: on the ground in the middle of the view.
class MainListener : public Component {
public:
  void OnLate() override;
};

// The main camera of whatever scene is there; none between two of them.
struct CarmerMgr {
  static Ref<Camera> MainCamera() { return Camera::Main(); }
};

} // namespace Orbek
