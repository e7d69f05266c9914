// Carries a monkey to where its controller wants it: along paths, or straight ahead for the last steps at a
// building.
#pragma once
#include "engine/nav/nav.h"
#include "game/tables/orbek.h"

namespace Orbek {

class IWalker;

class AIMove : public Component {
public:
  bool isSpecial = false; // straight ahead, through anything

  void OnMove(float _SP, vec3 vTarget);
  void StopMove();
  void Init_Rotate(vec3 target); // turns to it, in a moment
  // Where he walks to isn't there any more, but so far away. `along`: neither is what he stands on.
  void Redirect(vec3 way, bool along);
  bool IsCanArrived(vec3 target);
  // The nearest walkable point within 2; else the point itself, and false.
  static std::pair<bool, vec3> CheckNavPoint(vec3 center);

  void OnCreate() override;
  void OnFrame() override;

private:
  std::optional<vec3> StandBeside(vec3 target) const;
  void SpMove(vec3 target);
  void Arrive();
  void Watch();               // that he gets on
  IWalker* walker_ = nullptr; // on the same object
  Ref<Agent> m_Agent;
  std::optional<vec3> facing_;
  vec3 seenAt_{0};
  float still_ = 0; // seconds without getting on
  int tries_ = 0;
};

} // namespace Orbek
