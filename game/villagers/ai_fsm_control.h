// A villager: his saved record, what he does, where he works and lives, how he is.
//
// Others never set what he does, they wish for it: villager.Wish(FSMStateType::Rest). The wish counts at the next fixed
// step, the last one wins, and death is final.
#pragma once
#include "engine/core/event.h"
#include "game/framework/state_machine.h"
#include "game/state/chapter_record.h"
#include "game/tables/building_tables.h"
#include "game/villagers/ai_attribute.h"
#include "game/villagers/animal_to_attack.h"
#include "game/villagers/walker.h"

namespace Orbek {

class AIAmControl;
class AIMode;
class AIMove;
class AITipsControl;
class BuildingBase;
class DialogWorld;
class ISaveResBuildable;
class LightHouseBuild;
class WildMine;

class AIFSMControl : public AnimalToAttack, public IWalker {
public:
  // ---- template ----
  Ref<SceneObject> aiMode_Obj; // wears the model; off while he is inside a building
  Ref<SceneObject> ui_pos;     // above his head
  FIELDS(aiMode_Obj, ui_pos)

  std::shared_ptr<AIData> aIData = std::make_shared<AIData>(); // shared with the saved game
  AIAttribute aIAttribute{this};
  Ref<AIMove> aIMove;
  Ref<AIAmControl> aIAmControl; // of the model that he wears now
  Ref<AIMode> AIModeControl;
  Ref<AITipsControl> aITipsControl;

  // ---- what he does ----
  bool Wish(FSMStateType state, DeathType cause = DeathType::None); // false: he is dying
  FSMStateType mFSMStateType() const { return machine_.Wished(); }
  DeathType deathType() const { return deathType_; }
  bool isbuildIng = false, isRepair = false; // at it right now, not on the way
  bool IsBuild() const { return mFSMStateType() == FSMStateType::buildIng && isbuildIng; }
  bool IsRepair() const { return mFSMStateType() == FSMStateType::RepairBuild && isRepair; }
  bool IsAfter(const Component& thing) const override;
  bool Helps(const BuildingBase& site) const override;
  ALStateShowType m_ALStateShowType() const;
  std::string mood;    // a clip that he shows before his next job
  bool inArms = false; // dismissed, but still a soldier on his way back: wishes wait until he has changed

  // ---- his life; the population manager calls these ----
  void IsStart(std::shared_ptr<AIData> record);
  void NeedOnDestroy(); // gives back what he holds

  // ---- work ----
  void ExecuteState(bool isSta); // what follows from his record; isSta: he has just come to the island
  void SetDispatchAI(int build_id);
  BuildingBase* WorkBuilding() const; // or his home, when he has none
  BuildingBase* Home() const;
  BuildFunType BuildType() const; // of the building that he belongs to; None without one
  bool _isBuildHaveHome() const;  // he sleeps at home, not at his post
  bool isHaveHome() const;        // and could run there now
  void OnRemoveBuild();           // his work is over, he rests
  void DisDwelling();             // the same without a rest

  // ---- looks ----
  void AddMode(AIMode_Type aIMode_);
  void ShowMode(bool show);

  // ---- walking ----
  void SetMove(MoveType moveType, vec3 move_pos, vec3 rotate_pos, std::function<void()> mComplete = {},
               AIMoveDistanceType iMoveType = AIMoveDistanceType::None);
  void SetSpMove(vec3 move_pos, vec3 rotate_pos, std::function<void()> mComplete = {}); // straight ahead
  AAnimeType curAnime = AAnimeType::_walk; // his gait, unless a clip is named
  std::string type_str;
  bool MayWalk() const override;
  void PlayGait() override;
  void Play(AAnimeType type) override;
  std::string CarryingGait(bool runs) const; // of what he carries; empty: like any other

  // ---- gathering and carrying ----
  Ref<WildMine> wildMine;     // where he gathers
  int GetWildMinesTypeOrID(); // the kind of node for his job; he has the resource in mind now
  vec3 GetWildMinePOS(bool isOneCollect) const;
  bool Warehouse();                 // he fetches it from a store, if one has it
  ISaveResBuildable* Store() const; // the store that he works for
  bool IsCurWHFill() const;
  bool IsBpaQality() const { return IsBuildQality(aIAttribute._Weight()); } // can carry no more
  bool IsBuildQality(float _BuildWeight) const;
  int Strike(int musicId, const char* doubled); // once at his node; what fell off

  // ---- errands for a building: to a store for so much of a resource, and back with it ----
  struct Errand {
    HamalType hamalType = HamalType::commonType;
    int _Hamal_id = 0, _Need_num = 0, _Hamal_num = 0;  // resource; wanted, in hand
    FSMStateType _Hamal_fSMState = FSMStateType::Idle; // what he does afterwards
    Ref<SceneObject> HamalPos;                         // where it goes; none: his building
    std::function<void()> HamalArrive, HamalComplete;  // at a store, at the goal
    float delayed = 0;                                 // seconds at a store
  } errand;
  // `_num` 0 is a full load. False when nothing can be fetched.
  bool EnterHamalState(int _id, int _num, SceneObject* _HamalPos, std::function<void()> _HamalArrive,
                       std::function<void()> _HamalComplete, FSMStateType fSMState, float _delayed);
  // Fuel for the lighthouse. Without any in store he gathers it.
  bool EnterHamalState(int _id, std::function<void()> _HamalArrive, std::function<void()> _HamalComplete,
                       float _delayed);
  ISaveResBuildable* NextStore() const;          // for the errand; none when it is to be had nowhere
  float carrySpeed = 1.5f;                       // seconds left of picking up or putting down
  bool PlayHamalAnime(bool isInversion_reverse); // true: puts down; until it answers false
  Ref<LightHouseBuild> m_lightHouseBuild;
  bool isParaBolInti = true; // the keeper's hands are free

  // ---- needs; at 0 or less he suffers ----
  Value<float> _eatValue{20}, _sleepValue{60}, _HealthValue{100};
  bool isEat = false, isSleep = false, isHealingt = false; // at it
  void OnMsg(bool isHave, RestType restType); // he wants to go and see to it; isHave: there is a place for it
  // He turns to something else as soon as his work lets him go.
  void LeaveWork(FSMStateType next, RestType need, bool isHave = true);
  bool GetISRest(RestType need) const { return rests_[size_t(need)]; }
  void StateFull(); // cured of everything
  void Hurt();      // he lies there until a doctor comes, and not for ever
  float Starving() const { return suffers_[size_t(RestType::eat)].deathCD; } // seconds left
  void Unfed() { rests_[size_t(RestType::eat)] = false; } // he tries again as soon as there is a meal
  void AIDialog(const std::vector<int>& tips);
  void AIDialog(const std::string& tips);

  // ---- hospital ----
  bool is_AI_LineInBuild = false; // in the ward
  bool trea = false;
  float treaCd = 0, entGoHosCd = 0;
  Ref<AIFSMControl> InjuryAI; // a doctor's patient

  // ---- danger ----
  bool isGarrisonIsInvade = false; // hides from raiders
  bool IsInjured(float _ATK, Animal* LockAnimal) override;
  bool IsNotAttack() override;

  void OnCreate() override;
  void OnStart() override;
  void OnFixed() override;
  void OnFrame() override;
  void OnLate() override;

private:
  bool SetOut(Errand on, FSMStateType otherwise);
  void WatchNeeds();
  void Decay(float seconds);
  void DyingFrame(float seconds);
  void TipsTick();
  void AskAgain();
  void Complain();

  StateMachine<FSMStateType> machine_{FSMStateType::None, FSMStateType::Death};
  DeathType deathType_ = DeathType::None;
  std::string mModeName;

  struct Suffering {                    // of one need
    bool isTips = false, death = false; // now; its clock runs
    float deathCD = 0;                  // seconds left
    int since = -1, sinceSaid = 0;      // ticks; -1: not counted yet
    int style = 1;                      // of its sign: 2 warns
  };
  std::array<Suffering, 5> suffers_; // by RestType
  std::array<bool, 5> rests_{};
  float injuryDeathCD = -99, sh_CD = 0, svDeduct_cd = 0, isTipsCd = 0;
  int _isEatCd = 0;
  bool isNeetTips = false;
  Ref<DialogWorld> dialogWorld; // what he is saying
};

} // namespace Orbek
