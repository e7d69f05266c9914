// A hired hand, or the character of a hero card: he strolls through the settlement, and does what is his duty there.
// The game itself only hires hands; a command brings the others.
#pragma once
#include "game/framework/state_machine.h"
#include "game/villagers/ai_attribute.h"
#include "game/villagers/walker.h"

enum class CardNpcType;

namespace Orbek {

class AIAmControl;
class AIFSMControl;
class AIMode;
class AIMove;
class BuildingBase;
class NpcDuty;
class NpcUI;
class WildMine;

enum class NpcFSMStateType : int { None, Idle, Hamal, bonfire, Build, BuildCarry, Ship }; // None: he strolls

class NpcMove : public Component, public IWalker {
public:
  // ---- template ----
  Ref<SceneObject> parPos; // wears the model; off while he is in the boat
  FIELDS(parPos)
  Ref<AIAmControl> aIAmControl;
  Ref<AIMode> AIModeControl;
  Ref<NpcUI> npcUI;

  // ---- who he is ----
  void PartTimeJob();               // hired for a while
  void isStart(int npcId);          // of this card
  CardNpcType _CardNpcType() const; // hired hands count as architects
  bool isPartTimeJob = false;

  // ---- what he does; see StateMachine ----
  bool Wish(NpcFSMStateType state) { return machine_.Wish(state); }
  NpcFSMStateType mNpcFSMStateType() const { return machine_.Wished(); }

  AIAttribute aIAttribute;
  Ref<BuildingBase> buildBase; // that he helps
  bool isbuildIng = false;     // and is at it right now
  bool IsBuild(const BuildingBase& at) const { return isbuildIng && Helps(at); }
  bool Helps(const BuildingBase& site) const override;
  Ref<WildMine> wildMine;    // where he gathers
  Ref<AIFSMControl> patient; // a witch doctor's
  bool IsAfter(const Component& thing) const override;
  float _BuildSpeedNum() const;       // labour a second
  bool Bulid();                       // finds a site that lacks hands
  std::pair<vec3, vec3> GetIntiPos(); // where he strolls next, and what he looks at there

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
  std::shared_ptr<NpcDuty> duty_;
  Ref<AIMove> move_;
  Gait gait_ = Gait::walk;
  int npc_id = 0;     // card
  int moveCount = -1; // the building that the wise man saw last
  float idle = 1;     // seconds until he strolls on
};

} // namespace Orbek
