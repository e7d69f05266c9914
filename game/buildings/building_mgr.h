// All buildings of the chapter: who they are, where the next one may stand, which one was tapped.
#pragma once
#include "game/buildings/building_base.h"
#include "game/framework/singleton.h"

namespace Orbek {

class LightHouseBuild;
class MonkeyBuild;
class MoveBuildContral;
class PutBuilding;
class SetGridType;

class BuildingMgr : public Singleton<BuildingMgr> {
public:
  using Buildings = std::vector<Ref<BuildingBase>>;
  using Found = std::pair<bool, Ref<BuildingBase>>;

  void Init();             // the grid stands
  void OnAIInitComplete(); // the villagers are in place

  // ---- registries ----
  Buildings m_AllBuilds; // in the order in which they came
  OrderedMap<int, Buildings> m_TableIDToBuild;
  OrderedMap<BuildFunType, Buildings> m_FunctionIDToBuild;
  OrderedMap<int, Ref<BuildingBase>> m_OnlyIDToBuild;
  Buildings m_CreatBuildings; // sites that want builders
  std::vector<Ref<SetGridType>> m_MapIrons;
  Ref<MonkeyBuild> m_MonkeyBuild; // where villagers arrive
  Ref<PutBuilding> m_BoatBuild, m_LightHouseBuild;
  Ref<LightHouseBuild> m_LightHouseBuildInfo;

  // ---- queries ----
  BuildingBase* Find(int onlyID) const; // null when there is none
  Found IsHaveNeedBuild() const;        // a site with room for a helper, and work
  Found IsNPCHaveNeedBuild() const;     // for a hired hand
  Found IsHaveNeedRepairBuild() const;
  bool GetBuildLv(int build_id, int need_BuildLevel) const;
  int GetBuildNum(int _BuildID) const { return int(OfID(_BuildID).size()); }
  const Buildings& OfID(int _BuildID) const;
  const Buildings& OfKind(BuildFunType kind) const;
  const Buildings& GetHospitals() const { return OfKind(BuildFunType::Hospital); }
  bool IsHaveBuildCreating() const;
  int g_MaxPeopleAdd() const; // beds
  int GetFoodNum() const;     // in the canteens

  // ---- the saved records ----
  static OrderedMap<int, S_Build>& m_BuildSaveDic();
  static int GetbuildOnly(); // a free id
  static S_Build* CreatBuildSave(int _buildID, int _buildLv, vec3 _creatPos) {
    return CreatBuildSave(GetbuildOnly(), _buildID, _buildLv, _creatPos);
  }
  static S_Build* CreatBuildSave(int _OnlyID, int _buildID, int _buildLv, vec3 _creatPos); // null: the id is taken

  // ---- placing a new one ----
  void CreatBuild(int _buildID);
  bool HaveBuildPos(int x, int z, MapGridType terrain) const;
  vec3 GetCreatBuildPos(int x, int z, MapGridType terrain) const;
  OrderedMap<int, int> GetCreatMats(int _buildID) const; // the next copy of a kind may cost more
  Ref<BuildingBase> m_CurrOperation;                     // looks for its place
  // What the buttons of placing and of moving do. Affirem: false when it can't stand there.
  bool Affirem();
  void Cancle();
  // While a building is placed or moved, or a gathering place is chosen, taps open nothing.
  bool g_IsSelectPattern() const { return m_IsSelectPattern; }
  void SetSelectPattern(bool on);

  // ---- moving ----
  Ref<MoveBuildContral> m_MoveBuildContral;
  void MoveBuild(BuildingBase& building);
  void MoveBuildComplete(vec3 way);
  void CancleMoveBuild();

  // ---- events; static, so that listeners need not wait for the chapter ----
  inline static Event<BuildingBase&> OnBuildCreatCallBack;    // registered
  inline static Event<BuildingBase&> OnBuildCompleteCallBack; // its first construction is done
  inline static Event<BuildingBase&> OnBuildUplevelStartCallBack;
  inline static Event<BuildingBase&> OnBuildUplevelCallBack;
  inline static Event<BuildFunType, BuildingBase&> OnBuildCreatOrUpLevelCallBack; // after either
  inline static Event<BuildingBase&, vec3> OnBuildMoveCallBack;                   // stands elsewhere now, so far away
  inline static Event<BuildingBase&> OnBuildDesCallBack;
  inline static Event<BuildingBase&> OnBuildOpen;      // tapped: its window is wanted, or that of its construction
  inline static Event<BuildingBase&, int> OnBuildHurt; // so many hit points lost
  inline static Event<bool> OnSelectPattern;           // begins, ends

  // ---- what buildings report ----
  void AffiremCreat(BuildingBase& building);
  void CancleCreat(BuildingBase& building);
  void OnBuildCreat(BuildingBase& building);
  void SentBuildCreatEvent(BuildingBase& building);
  void SentBuildUplevelStartEvent(BuildingBase& building);
  void SentBuildUplevelEvent(BuildingBase& building);
  void OnBuildDestory(BuildingBase& building);

  void OnFrame() override;
  void OnDestroy() override;

private:
  BuildingBase* Spawn();
  BuildingBase* CreatBuildPre(int _BuildId, vec3 _CreatPos, bool _isCanDrag, bool _isMoveScebe, bool _isDefault);
  void RecoverBuilds(bool work);
  void CreatHomeBuildForGuide();
  vec3 PlaceFor(const DBuildingInfo_PropertyBase& row) const; // offered for the next one
  void OpenCreatControl(BuildingBase* building);
  void WantBuilders(BuildingBase& building);
  void NoMoreBuilders(BuildingBase& building);
  static MapGridList Cells(int _buildID, const std::vector<GridIndexData>& indices);
  void EndMove();
  void HearTaps();
  void BuildLickUpData();
  void FreezeRule();

  bool m_IsSelectPattern = false;
};

} // namespace Orbek
