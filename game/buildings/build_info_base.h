// What a kind of building does. Its component stands on the model, which is spawned below the BuildingBase.
#pragma once
#include "engine/core/event.h"
#include "engine/motion/clip_player.h"
#include "game/framework/orbek.h"
#include "game/state/adv_buff.h"
#include "game/state/building_record.h"
#include "game/tables/building_tables.h"

namespace ember {
class Model;
}

namespace Orbek {

class AIFSMControl;
class BuildingBase;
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
  std::vector<Ref<SceneObject>> m_BuildModels; // one a level; the last serves higher ones, too
  Ref<SceneObject> m_BuildModelParent;         // all of them hang here
  Ref<ClipPlayer> buildAnima;                  // plays "idle" all the time
  FIELDS(m_BuildModels, m_BuildModelParent, buildAnima)

  // ---- its building ----
  BuildingBase& g_BuildingBase() const { return *m_BuildingBase; }
  S_Build* g_SaveData() const;
  const DBuildingInfo_PropertyBase& m_DataInfo() const;
  const DBuildingLevelInfo_PropertyBase* m_DataLvInfo() const;
  bool m_BuildIsRun() const;
  bool g_IsDestory = false;
  SceneObject* g_ObParent() const { return Object().Find("ObParent"); }
  SceneObject* g_Obstracle() const; // what walkers go round
  SceneObject* g_CurrShowModel() const;

  // ---- hit points and fire ----
  int g_CurrHP() const;
  int g_MaxHP() const;
  void SetCurrHP(int hp); // burns at 0, until it is whole again
  void LeesenHP(int _Att) final;
  void AddHP(int _HP) final;
  bool IsFire() const final;
  void SetFire(bool fire);
  void ShowFire();
  void HideFire();
  Ref<SceneObject> fireEff, preparePilferEff;

  // ---- plunder ----
  void SetTarget(int _TargetNum) final;
  int m_CanPilferNum() const final;
  bool IsCanPilfer() const final;
  bool IsCanPilfer2() const; // also what may not be plundered, as long as goods lie in it
  void Pilfer(int _Num) final;
  int m_MaxCapacity() const final { return GetMaxCapacity(); }
  int m_CurrSaveRes() const final { return GetCurrSaveRes(); }
  virtual int GetMaxCapacity() const { return 0; }
  virtual int GetCurrSaveRes() const { return 0; }
  virtual void LessenCurrSaveRes(int) {}
  virtual void AddPreparePilferEff() {}
  virtual void RemovePreparePilferEff() {}

  // ---- frost ----
  bool g_isFrozen() const;
  void SetFrozen(bool frozen);
  virtual void OnFrozen() { m_OnFrozenChanange(g_isFrozen()); }
  virtual void OnNotFrozen() { m_OnFrozenChanange(g_isFrozen()); }
  Event<bool> m_OnFrozenChanange;

  // ---- a building's life ----
  virtual void SetData(BuildingBase& owner);
  virtual void StartSelectPos() { ShowModel(); } // the player looks for a place
  virtual void OnCreatStart() { OnCreatSave(); }
  virtual void OnCreatSave(); // it has a record
  virtual void OnCreatComplete();
  virtual void OnAiInitComplete() {} // the chapter's villagers are in place
  virtual void OnLevelUpStart() {}
  virtual void OnLevelUpComplete();
  virtual void OnDestory();
  virtual void OnUpdate() {}
  virtual void OnBuildUpData() {} // in every frame while it runs
  virtual void FroZenUpData() {}
  virtual void ShowModel();
  virtual void MsgAdv(AdvAllType, bool /*ended*/) {}
  virtual void ShowTaskEffect(int) {}

  // ---- selected, moved ----
  virtual void OnLick();
  virtual void OnCloseSelect();
  virtual void OnStartMoveBuild();
  virtual void OnCompleteMoveBuild();
  virtual void OnCloseMoveBuild() { SetNormalColor(); }
  void SetBuildColor(vec4 color); // pulses
  void SetNormalColor();

  // ---- villagers ----
  virtual int g_CurrMonkeyNum() const;
  virtual bool AddMonskey();
  virtual bool ReomveMonskey();
  void RecoverMonkey(); // those who left when it burned
  virtual void OnBuildFire();
  virtual void OnBuildFireRecover() { RecoverMonkey(); }
  virtual void OnAddGarrAI(AIFSMControl&) {}
  virtual void OnRemoveGarrAI(AIFSMControl&) {}
  virtual void OnAddHelpAI(AIFSMControl&) {}
  virtual void OnRemoveHelpAI(AIFSMControl&) {}
  virtual void MsgAIBuildEnter(AIFSMControl&);
  virtual void MsgAIBuildOuit(AIFSMControl&, bool /*isHave*/, std::function<void()> /*mOuit*/, RestType) {}
  virtual void MsgAIBuildDeath(AIFSMControl&) {}
  virtual int g_MonskeyAttAdd() const { return 0; }
  virtual int g_NPCMonskeyAttAdd() const { return 0; }
  virtual int g_CurrBagCapicityAdd() const { return 0; }
  virtual float g_RecoverTime() const { return 0; }
  virtual float g_RecoverNum() const { return 0; }
  virtual float GetWorktTime() const { return 10000; }

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

protected:
  Ref<BuildingBase> m_BuildingBase; // none after its demolition

private:
  void ShowBuildColorAni();
  std::vector<Ref<Model>> tinted_;
  float pulse_ = 0.5f;
  bool rising_ = true, pulsing_ = false;
};

} // namespace Orbek
