// What a kind of building does. Its component stands on the model, which is spawned below the BuildingBase.
#pragma once
#include "engine/core/event.h"
#include "engine/motion/clip_player.h"
#include "game/buildings/tint_pulse.h"
#include "game/state/adv_buff.h"
#include "game/state/building_record.h"
#include "game/tables/building_tables.h"

namespace Orbek {

class AIFSMControl;
class BuildingBase;
class BuildPart;
enum class RestType : int;

// What raiders may strike.
class IHPBuildable {
public:
  virtual ~IHPBuildable() = default;
  virtual bool IsFire() const = 0;
  virtual void LeesenHP(int _Att) = 0;
  virtual void AddHP(int _HP) = 0;
};

// What they may plunder.
class IResBuildable {
public:
  virtual ~IResBuildable() = default;
  virtual void SetTarget(int _TargetNum) = 0;
  virtual int m_CanPilferNum() const = 0;
  virtual bool IsCanPilfer() const = 0;
  virtual void Pilfer(int _Num) = 0;
  virtual int m_MaxCapacity() const = 0;
  virtual int m_CurrSaveRes() const = 0;
};

class BuildInfoBase : public Component, public IHPBuildable, public IResBuildable {
public:
  // ---- template ----
  // Its children with "lv" in their names are the models of the levels; the last one serves higher levels, too.
  Ref<SceneObject> m_BuildModelParent;
  Maybe<ClipPlayer> buildAnima;          // plays "idle" all the time
  std::string window = "BuildingWindow"; // opens at a tap
  FIELDS(m_BuildModelParent, buildAnima, window)

  // ---- its building; none before it is bound and after its demolition ----
  BuildingBase& g_BuildingBase() const { return *m_BuildingBase; }
  S_Build* g_SaveData() const;
  const DBuildingInfo_PropertyBase& m_DataInfo() const;
  const DBuildingLevelInfo_PropertyBase* m_DataLvInfo() const;
  bool m_BuildIsRun() const;
  bool g_IsDestory = false;
  SceneObject* g_ObParent() const { return Object().Find("ObParent"); } // what walkers go round
  SceneObject* g_CurrShowModel() const;

  // ---- hit points and fire ----
  int g_CurrHP() const;
  int g_MaxHP() const;
  void SetCurrHP(int hp); // at 0 it burns, until it is whole again
  void LeesenHP(int _Att) final;
  void AddHP(int _HP) final { SetCurrHP(g_CurrHP() + _HP); }
  bool IsFire() const override;
  void SetFire(bool fire);
  Ref<SceneObject> fireEff, frostEff, preparePilferEff;

  // ---- plunder ----
  void SetTarget(int _TargetNum) final;
  int m_CanPilferNum() const final;
  bool IsCanPilfer() const final;
  bool IsCanPilfer2() const; // also what may not be plundered, while it holds goods; no raider asks
  void Pilfer(int _Num) final;
  int m_MaxCapacity() const final { return GetMaxCapacity(); }
  int m_CurrSaveRes() const final { return GetCurrSaveRes(); }
  virtual int GetMaxCapacity() const { return 0; }
  virtual int GetCurrSaveRes() const { return 0; }
  virtual void LessenCurrSaveRes(int) {} // also told of 0, when it was only struck
  virtual void AddPreparePilferEff() {}
  virtual void RemovePreparePilferEff() {}

  // ---- frost ----
  bool g_isFrozen() const;
  void SetFrozen(bool frozen);
  void ShowFrost(bool show);        // ice over all of it
  float Frost(size_t effect) const; // while it is frozen: 0 slows its work down, 1 takes from its yield
  virtual void OnFrozen() { m_OnFrozenChanange(g_isFrozen()); }
  virtual void OnNotFrozen() { m_OnFrozenChanange(g_isFrozen()); }
  Event<bool> m_OnFrozenChanange;

  // ---- a building's life ----
  virtual void SetData(BuildingBase& owner);
  virtual void StartSelectPos() { ShowModel(); } // the player looks for a place
  virtual void OnCreatStart() { OnCreatSave(); } // and has found one
  virtual void OnCreatSave();                    // it has a record
  virtual void OnCreatComplete();
  virtual void OnAiInitComplete(); // the chapter's villagers are in place
  virtual void OnLevelUpStart() {}
  virtual void OnLevelUpComplete();
  virtual void OnDestory();
  virtual void OnUpdate() {}
  virtual void OnBuildUpData() {} // in every frame while it runs
  virtual void FroZenUpData() {}
  virtual void ShowModel();
  void PopUp(); // it is new, or has a new level
  virtual void MsgAdv(AdvAllType, bool /*ended*/) {}
  virtual void ShowTaskEffect(int) {}

  // ---- selected, moved ----
  virtual void OnLick(); // its window opens
  virtual void OnCloseSelect();
  void StepAside(bool aside); // it hides what stands behind it
  void ShowFits(bool fits);   // red where it can't stand
  virtual void OnStartMoveBuild();
  virtual void OnCompleteMoveBuild();
  virtual void OnCloseMoveBuild() { tint_.Stop(); }

  // ---- villagers ----
  virtual int g_CurrMonkeyNum() const; // workers
  virtual bool AddMonskey();
  virtual bool ReomveMonskey();
  void RecoverMonkey(); // those who left when it burned
  virtual void OnBuildFire();
  virtual void OnBuildFireRecover() { RecoverMonkey(); }
  virtual void OnAddGarrAI(AIFSMControl&);
  virtual void OnRemoveGarrAI(AIFSMControl&);
  virtual void MsgAIBuildEnter(AIFSMControl&);
  // He needs something, and there is a place for it (isHave): mOuit lets him go.
  virtual void MsgAIBuildOuit(AIFSMControl&, bool isHave, std::function<void()> mOuit, RestType);
  virtual void MsgAIBuildDeath(AIFSMControl&);
  virtual int g_MonskeyAttAdd() const { return 0; }
  virtual int g_NPCMonskeyAttAdd() const { return 0; }
  virtual int g_CurrBagCapicityAdd() const { return 0; }
  virtual float g_RecoverTime() const { return 0; }
  virtual float g_RecoverNum() const { return 0; }

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

protected:
  TintPulse tint_;

private:
  std::vector<SceneObject*> Models() const;
  void ShowFire(bool show);
  void FreeHelpers();
  Ref<BuildingBase> m_BuildingBase;
  std::vector<BuildPart*> parts_; // what stands beside it, as long as it does
  bool aside_ = false;            // out of sight, for the one behind it
};

} // namespace Orbek
