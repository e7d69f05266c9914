// The chapter's people: who lives there, who comes, who gets which home and which job. Its animals, too.
#pragma once
#include "game/framework/singleton.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/npc_move.h"

namespace Orbek {

class BuildInfoBase;
struct CardData;

class AIMgr : public Singleton<AIMgr> {
public:
  std::vector<Ref<AIFSMControl>> _AllAI; // in the order in which they came
  std::vector<Ref<NpcMove>> npcLit, mPartTimeJob;
  std::vector<Ref<NpcMove>> npcBuild; // who of them can build
  OrderedMap<AnimalType, std::vector<Ref<Animal>>> _animals{{AnimalType::GoHunting, {}}, {AnimalType::Ship, {}}};
  OrderedMap<int, double> calm; // a kind of animal has bitten: until when all of it leave people alone
  std::vector<Ref<AnimalToAttack>> _AnimalToAIList; // villagers and soldiers
  std::vector<Ref<AIFSMControl>> injuryList;

  // ---- what others may hear of; static, so that they need not wait for the chapter ----
  inline static Event<> OnSomebodyIll; // and there is no hospital yet

  void IsStart();                         // the chapter is on the screen
  bool InPlace() const { return isInti; } // soon afterwards: who lived there does so again

  // ---- who comes ----
  AIFSMControl* CreateAI(const std::shared_ptr<AIData>& record, bool beyondBeds = false);
  void AddPop();                                  // someone finds a home by himself
  void ADAddPop();                                // someone was searched for
  void Settle();                                  // the same at once, for developers: beds don't matter
  void GetMonkeyCreat(BuildingBase& _CreatBuild); // nobody lives here: the people of this home come and build it
  // The nearest walkable point within 5; within 10, and false.
  static std::pair<bool, vec3> CheckNavPoint(vec3 center);
  static vec3 popMonkey_pos();

  // ---- homes ----
  std::vector<AIFSMControl*> Dwellers(const BuildingBase& home) const;
  void DisDwelling(AIFSMControl& chrAI); // finds him one

  // ---- workers ----
  bool IsTaken(const Component& thing) const; // somebody is after this tree, prey or patient
  bool ISMonkeyNum(int num) const;            // so many could take a job
  bool GetMonkey(BuildingBase& _CreatBuild, SceneObject* move_pos = nullptr); // one of them does
  bool RemoveGarr(BuildingBase& _CreatBuild, bool dwelling = true);           // its last worker leaves
  void RemoveGarr(AIFSMControl& chrAI, bool isAction);
  int GetTypeAINum(AIBuild_Type type) const;
  void DispatchAIFSMControl(AIFSMControl& villager, BuildFunType kind);

  // ---- heroes ----
  void CreateSPNpc(const CardData& cardData); // its characters come to the village, as many as its level lets
  OrderedMap<int, int> ID_NUM;                // so many of each card are here

  // ---- for those in need; empty when there is none ----
  BuildInfoBase* GetCanteenInfo();                         // an ICanteenBuildable
  BuildInfoBase* GeTHospital(const AIFSMControl& patient); // an IHospitalBuildable
  AIFSMControl* GetInjuryAI(vec3 pos);                     // the nearest to whom no doctor is on his way
  int injuryNum() const { return int(injuryList.size()); }
  void AddInjuryDeath(AIFSMControl& villager); // no longer among the injured

  // ---- danger ----
  bool IsInvade() const { return invaded_; }
  void SetAttckOneself(AIFSMControl& item); // he is outside: animals that attack do

  // ---- the end of one ----
  void RoomChangeDestroyMsg(AIFSMControl& chrAI);
  void CountDeath(DeathType cause);
  OrderedMap<DeathType, int> died; // since the chapter opened

  void OnFrame() override;

private:
  bool GetOneMonkey(int build_id);
  void CreateAI(); // the next in the queue
  void Arrivals(float seconds);
  void Search(float seconds);
  void CallToTable();
  void Shelter();
  void KeepApart(float seconds);
  void Turn(bool day);
  void Follow(const BuildingBase& moved, vec3 way);
  void Alarm();
  void PartTimeJobs();
  NpcMove* SpawnNpc(const std::string& character);
  BuildingBase* FreeHome() const; // the first with an empty bed
  int Coming() const { return int(_AllAI.size() + qu_CreateAI.size()); }

  std::deque<std::shared_ptr<AIData>> qu_CreateAI; // on their way
  bool isInti = false, isBuildCreateAI = true, isPop = false;
  float _BuildCreaCD = 0, popTime = 0, popNum = 0;
  int nameNum = 1;
  struct Standing {
    Transform* where;
    vec3 at;
  };
  std::vector<Standing> standing_; // only while they are parted; its memory is kept
  bool invaded_ = false;
};

} // namespace Orbek
