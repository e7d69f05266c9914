// A building on the island: its place, its construction, its upgrades and repairs, and who works at it.
// What its kind does is up to its BuildInfoBase. It knows no widgets: they watch it and its events.
#pragma once
#include "engine/core/event.h"
#include "engine/core/rounding.h"
#include "engine/motion/clip_player.h"
#include "game/buildings/building_effect.h"
#include "game/buildings/ground_drag.h"
#include "game/map/footprint.h"
#include "game/state/building_record.h"
#include "game/state/chapter_record.h"
#include "game/tables/building_tables.h"

namespace Orbek {

class AIFSMControl;
class BuildCreatShow;
class BuildInfoBase;
class BuildUpLvShow;
class NpcMove;
enum class RestType : int;

class BuildingBase : public Component {
public:
  using Mats = OrderedMap<int, int>; // material, amount
  using Villagers = std::vector<Ref<AIFSMControl>>;

  // ---- template ----
  Ref<SceneObject> m_BuildParent;            // the behaviour's model hangs here
  Ref<SceneObject> m_CreatUIPos, m_BarUIPos; // where confirm and cancel, and where bars and signs float
  Ref<ClipPlayer> m_Animator;                // "NotBuildAni" plays while it is being placed
  Ref<BuildingEffect> m_BuildingEffect;
  FIELDS(m_BuildParent, m_CreatUIPos, m_BarUIPos, m_Animator, m_BuildingEffect)

  BuildingBase();
  ~BuildingBase() override;

  // ---- set-up, by the manager ----
  virtual void SetData(S_Build& _Build);
  virtual void SetData(int _BuildID, vec3 _CreatPos, int _Lv, bool _isCanDrag, bool _isMoveScebe, bool _isDefault);

  // ---- what it is ----
  Ref<BuildInfoBase> m_BuildInfoBase;
  S_Build* m_BuildSave = nullptr; // none while it is being placed; in the saved game it keeps its address
  const DBuildingInfo_PropertyBase& m_DataInfo() const { return *dataInfo_; }
  const DBuildingLevelInfo_PropertyBase* g_DataLvInfo() const { return dataLvInfo_; } // null: the table lacks the level
  const DBuildingLevelInfo_PropertyBase* g_NextDataLvInfo() const; // of the present level when there is no next one
  BuildFunType m_BuildFunType() const { return BuildFunType(m_DataInfo().BuildFunction); }
  int g_OnlyID() const { return m_BuildSave ? m_BuildSave->m_OnlyID : 0; }
  int g_BuildID() const { return m_DataInfo().ID; }
  int g_BuildLevel() const { return m_BuildSave ? m_BuildSave->m_BuildLv : 1; }
  bool g_isMaxLevel() const;
  int g_MaxLevel() const;
  int m_Xnum() const { return m_DataInfo().Xnum; }
  int m_Znum() const { return m_DataInfo().Znum; }
  MapGridType g_CreatTerrain() const;
  int m_MonkeyNum() const { return dataLvInfo_ ? dataLvInfo_->WorkerNum : 0; } // places for workers
  int m_Construction() const { return m_DataInfo().Construction; }             // most helpers at once
  bool g_BuildIsWareHouse() const; // what is gathered in the wild comes here
  int m_MaterialID() const;        // then: what; else -1
  int wildMinesType() const;       // and its kind of wild node; else 0
  bool m_isDefault = false;        // stood when the chapter began

  // ---- state ----
  bool m_BuildComplete() const { return m_BuildSave && m_BuildSave->m_BuildComplete; }
  bool m_BuildIsRun() const { return m_BuildComplete(); }
  bool m_IsFillMats() const { return m_BuildSave && m_BuildSave->m_IsFillMaterial; }
  bool m_IsFillEndurance() const { return m_BuildSave && m_BuildSave->m_IsFillEndurance; }
  int m_CurrEndurance() const { return m_BuildSave ? m_BuildSave->m_CurrEndurance : 0; }
  int m_CreatEndurance() const; // labour that the present phase needs
  const Mats& m_CurrFillMats() const;
  const Mats& m_CreatBuildMinorMats() const { return m_CreatBuildMinorMatsTemp; } // hauled to the site
  const Mats& m_MainMats() const { return m_MainMatsTemp; }                       // paid when it is ordered
  Mats AllMats() const;                                                           // both added up
  bool isPopNum = false;                                                          // unfinished, and lacks but hands

  // ---- placing ----
  void SetCreatPos(vec3 _SetPos) { Snap(Where(), _SetPos); } // to the cells below this point
  void ShowCells(vec3 around);                               // for this frame
  void Snap(Transform& moved, vec3 to); // the same with what moves in its stead; its footprint is there then
  void AffirmCreat(const Mats* _CreatMatsDic = nullptr); // what must be hauled; that of level 1 unless given
  void CancleCreat();
  bool m_CurrPosCanCreat() const { return select_ && select_->IsCanOccupy(); }

  // ---- construction, first half: materials ----
  // The part that isn't needed; -1 when all was used and more is wanted.
  int FillMats(int _Id, int _Num);
  bool IsAddTempFillMats(int _Id) const; // delivered and carried together are enough
  bool IsTempFillMats(int _Id) const { return IsAddTempFillMats(_Id); }
  int GetBuidNum(int _Id) const; // still to fetch
  int GetAINum(int _Id) const;   // on the way
  bool CanGoOn() const;          // what it lacks can be had
  int GetTempFillMatsID() const; // the first that must still be fetched; -1: none

  // ---- second half: labour ----
  void AddEdurance(int _Edurance);
  void QuickCreatComplete();
  void Debug_CreatComplete(); // for developers only
  std::string GetCurrBuildTimeStr() const;

  // ---- upgrade: its materials have been paid ----
  virtual void UpLevelBuild();

  // ---- hit points: the behaviour changes them ----
  int g_CurrHP() const { return m_BuildSave ? m_BuildSave->m_CurrHP : 0; }
  void SetCurrHP(int hp);
  int g_MaxHP() const { return dataLvInfo_ ? dataLvInfo_->BuildHP : 500; }

  // ---- villagers ----
  Villagers _MonkeyGarr;         // work here
  Villagers _MonkeyHelp() const; // haul, build or repair, or are on their way
  std::vector<Ref<NpcMove>> m_NpcHelp() const;
  void AddGarrAI(AIFSMControl& chrAI);
  void OnRemoveGarrAI(AIFSMControl& chrAI, bool isAction); // isAction: he goes and rests
  void OnAIBuildEnter(AIFSMControl& chrAI);                // he has come to work
  // He wants to see to a need; mOuit lets him go.
  void MsgAIBuildOuit(AIFSMControl& _chrAI, bool isHave, std::function<void()> mOuit, RestType restType);
  void MsgAIBuildDeath(AIFSMControl& _chrAI);

  // ---- where walkers go ----
  Ref<SceneObject> ai_move_pos; // its door
  vec3 _ai_move_pos{0};
  virtual const MapGridList& g_CanMoveGrid() { return select_->m_CanMoveGrids; } // its rim
  const MapGridList& g_NotCanMoveGrid() const { return select_->m_NotCanMoveGrids; }
  const MapGridList& g_AllOccupys() const { return select_->m_AllOccupys; }
  vec3 GetMinimumGrid(vec3 mPos);  // its door, or the nearest cell of the rim
  vec3 _GetMinimumGrid(vec3 mPos); // always the rim
  vec3 GetMinimumGrid_rand();
  vec3 SPNpcMovePos();
  vec3 GetBuildGrid(vec3 mPos, AIBuild_Type aIBuild_Type); // spreads several round the building

  // ---- taps ----
  void OnPlayerLickBuild();

  // ---- moving; MoveBuildContral does it ----
  void MoveBuild();
  void OnStartMoveBuild();
  void OnCompleteMoveBuild();
  void OnCloseMoveBuild();
  // Snaps to its cells and takes them. Once they are its own, nothing changes.
  virtual void RecoverGrid();
  BuildGridSelectControl& m_BuildGridSelectControl() { return *select_; }

  void DestroyBuild();

  // ---- what others may hear of ----
  Event<> m_OnFillMat, m_OnFillMatChanage;           // materials complete; some came
  Event<> m_OnFillEdurance, m_OnFillEduranceChanage; // labour complete; some was done
  Event<> m_OnMonkeyNumChanange, m_OnGraMonkeyChanange, m_OnHomeMaxPeopleChanage;
  Event<> m_OnUpLvStart, m_OnUpLvComplete;
  Event<> m_OnStartMoveBuild, m_OnCompleteMoveBuild, m_OnCloseMoveBuild;
  Event<> m_OnHPChanage;
  Event<> m_OnDestory;

  void OnStart() override { recover_ = true; }
  void OnFrame() override;
  void OnDestroy() override { select_.reset(); } // while the map still stands

protected:
  virtual BuildInfoBase* CreatBuildInfo(const std::string& _PreName);
  // A site stands in the place of a new building, a scaffold round one that grows.
  virtual bool HasSite() const { return true; }
  virtual const std::string& m_BuildUpLvShowName() const { return m_DataInfo().UpLvBaseName; }
  virtual bool DisregardsTerrain() const { return false; }

private:
  // Construction
  void CalculateMats();
  void CheckFillMats();
  void OnFillEndurance();
  void OnCompleteUpLevel();
  void FreeHelpers();
  float BuildSpeed() const; // of all who build
  float BuildFactor() const;
  void UpDataFillEndurance();
  void ShowCreatUpdate();
  // Looks
  void ShowDiJi(); // site and scaffold as its state wants them
  void HideDiJi();
  void SetPlacing(bool placing);

  const DBuildingInfo_PropertyBase* dataInfo_;
  const DBuildingLevelInfo_PropertyBase* dataLvInfo_ = nullptr;
  std::unique_ptr<BuildGridSelectControl> select_;
  bool fits_ = true; // where it is being placed
  Mats m_CreatBuildMinorMatsTemp, m_MainMatsTemp;
  Ref<BuildCreatShow> m_BuildCreatShow;
  Ref<BuildUpLvShow> m_BuildUpLvShow;
  GroundDrag drag_;
  bool m_isCanDrag = true;
  vec3 m_CurrSelectCenter{0};
  float m_CurrBuildTime = 0, m_ShowCreatTime = 0; // seconds towards the next check
  Pieces labour_;
  int isMonkeyNum = 0;
  bool recover_ = false;
};

} // namespace Orbek
