// A hired hand: he strolls through the settlement by day, and helps wherever something is built.
#pragma once
#include "game/framework/state_machine.h"
#include "game/villagers/ai_attribute.h"
#include "game/villagers/walker.h"

namespace Orbek {

class AIAmControl;
class AIMode;
class AIMove;
class BuildingBase;

enum class NpcFSMStateType : int { None, Idle, Hamal, bonfire, Build, BuildCarry, Ship }; // None: he strolls

class NpcMove : public Component, public IWalker {
public:
  // ---- template ----
  Ref<SceneObject> parPos; // wears the model; off while he is in the boat
  FIELDS(parPos)
  Ref<AIAmControl> aIAmControl;
  Ref<AIMode> AIModeControl;

  // ---- what he does; see StateMachine ----
  bool Wish(NpcFSMStateType state) { return machine_.Wish(state); }
  NpcFSMStateType mNpcFSMStateType() const { return machine_.Wished(); }

  AIAttribute aIAttribute;
  Ref<BuildingBase> buildBase; // that he helps
  bool isbuildIng = false;     // and is at it right now
  bool IsBuild(const BuildingBase& at) const { return isbuildIng && buildBase == &at; }
  float _BuildSpeedNum() const; // labour a second
  bool Bulid();                 // finds a site that lacks hands

  int _MatsID = -1, _build_carry_Num = 0; // what he fetches or carries
  bool IsBpaQality() const;               // can carry no more

  enum class Gait { walk, run, carry };
  void SetMove(Gait gait, vec3 move_pos, vec3 rotate_pos, std::function<void()> mComplete = {});
  void StopMove();

  bool MayWalk() const override { return true; }
  void PlayGait() override;
  void Play(AAnimeType type) override;

  void OnCreate() override;
  void OnStart() override;
  void OnFixed() override { machine_.Apply(); }
  void OnFrame() override;
  void OnLate() override { machine_.Update(); }

private:
  void RandomMove();
  StateMachine<NpcFSMStateType> machine_{NpcFSMStateType::None};
  Ref<AIMove> move_;
  Gait gait_ = Gait::walk;
  float idle = 1;      // seconds until he strolls on
  float Priest_CD = 0; // towards the next look for a site
};

} // namespace Orbek
