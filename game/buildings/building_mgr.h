// All buildings of the chapter: who they are, where the next one may stand, which one was tapped.
#pragma once
#include "game/buildings/building_base.h"
#include "game/framework/singleton.h"

namespace Orbek {

class GridMapData;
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
  GridMapData& g_GridMapData() const;

  // ---- queries ----
  Found IsHaveNeedBuild() const;                          // a site with room for a helper
  Found IsHaveNeedBuild(const BuildingBase& Build) const; // another one
  Found IsNPCHaveNeedBuild(NpcMove& npcMove) const;       // and the hero joins it
  Found IsHaveNeedRepairBuild() const;
  bool GetBuildLv(int build_id, int need_BuildLevel) const;
  int GetBuildNum(int _BuildID) const;
  const Buildings& GetHospitals() const { return OfKind(BuildFunType::Hospital); }
  const Buildings& OfKind(BuildFunType kind) const;
  bool IsHaveBuildCreating() const;
  int g_MaxPeopleAdd() const; // beds
  int GetFoodNum() const;     // in the canteens

  // ---- the saved records ----
  static OrderedMap<int, S_Build>& m_BuildSaveDic();
  static int GetbuildOnly(); // a free id
  static S_Build* CreatBuildSave(int _buildID, int _buildLv, vec3 _creatPos);
  static S_Build* CreatBuildSave(int _OnlyID, int _buildID, int _buildLv, vec3 _creatPos); // null when the id is taken

  // ---- placing a new one ----
  void CreatBuild(int _buildID);
  bool HaveBuildPos(int x, int z, MapGridType terrain);
  vec3 GetCreatBuildPos(int x, int z, MapGridType terrain);
  Ref<BuildingBase> m_CurrOperation; // being placed
  // What the buttons of placing and moving do. Affirem: false when it can't stand there.
  bool Affirem();
  void Cancle();
  OrderedMap<int, int> GetCreatMats(int _buildID) const; // the next copy of a kind may cost more
  // While one is placed or moved, or a gathering place is chosen, taps open nothing.
  bool g_IsSelectPattern() const { return selectPattern_; }
  void SetSelectPattern(bool on);

  // ---- moving ----
  void MoveBuild(BuildingBase& building);
  void MoveBuildComplete();
  void CancleMoveBuild();
  Ref<MoveBuildContral> m_MoveBuildContral;

  // ---- events; static, so that listeners need not wait for the chapter ----
  inline static Event<BuildingBase&> OnBuildCreatCallBack;    // registered
  inline static Event<BuildingBase&> OnBuildCompleteCallBack; // first construction done
  inline static Event<BuildingBase&> OnBuildUplevelStartCallBack;
  inline static Event<BuildingBase&> OnBuildUplevelCallBack; // level raised
  inline static Event<BuildFunType, BuildingBase&> OnBuildCreatOrUpLevelCallBack;
  inline static Event<BuildingBase&> OnBuildDesCallBack;
  inline static Event<BuildingBase&> OnBuildOpen;      // its window, or that of its construction, is wanted
  inline static Event<BuildingBase&, int> OnBuildHurt; // hit points lost
  inline static Event<bool> OnSelectPattern;

  // ---- what buildings report ----
  void AffiremCreat(BuildingBase& building);
  void CancleCreat(BuildingBase& building);
  void OnBuildCreat(BuildingBase& building);
  void SentBuildCreatEvent(BuildingBase& building);
  void SentBuildUplevelStartEvent(BuildingBase& building);
  void SentBuildUplevelEvent(BuildingBase& building);
  void OnBuildDestory(BuildingBase& building);

  void OnFrame() override;

private:
  bool selectPattern_ = false;
};

} // namespace Orbek
