// A part of the windows about one building: its workers, its upgrade, who helps there. It looks after itself; a window
// only says whose it is.
#pragma once
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_base.h"

namespace Orbek {

class BuildingPanel : public Component {
public:
  // For the time until Unbind, or until another building takes its place.
  void Bind(BuildingBase& building);
  void Unbind();
  // All panels at an object or below.
  static void Bind(const SceneObject& window, BuildingBase& building);
  static void Unbind(const SceneObject& window);

protected:
  BuildingBase& Building() const { return *building_; }
  const Span& Bound() const { return *bound_; } // what listeners belong to
  bool IsBound() const { return building_ && bound_; }
  virtual void OnBind() {}
  // Writes everything as it is now: at once, when workers, level, frost or the player's goods have changed, and twice a
  // second for what nobody tells of.
  virtual void Show() = 0;

private:
  Ref<BuildingBase> building_;
  std::unique_ptr<Span> bound_;
};

} // namespace Orbek
