#include "game/scene/gm_wall.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "engine/motion/clip_player.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/combat/monster_controller.h"
#include "game/framework/game_event_system.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/defence_tables.h"

namespace Orbek {
COMPONENT(GMWall)

namespace {

const std::string OpenClip = "open";
constexpr int Creak = 93, Thud = 95; // its sounds: it turns; it is struck

// Of the wall's level; the last one serves higher ones.
Ref<SceneObject> AtLevel(const GMWall::Places& all, int level) {
  return all.empty() ? nullptr : all[size_t(std::clamp(level, 1, int(all.size()))) - 1];
}
std::vector<Ref<SceneObject>> Corners(const GMWall::Places& all, int level) {
  const auto parent = AtLevel(all, level);
  return parent ? parent->Children() : std::vector<Ref<SceneObject>>();
}
void ShowOnly(const GMWall::Places& all, int level) {
  if (int(all.size()) < level) return;
  for (size_t i = 0; i < all.size(); ++i) all[i]->SetActive(int(i) == level - 1);
}

} // namespace

int GMWall::dataId() const { return GMData::Data().wall_level; }

void GMWall::OnCreate() {
  for (const auto& row : PZBWall_DataGetter::GetArray())
    if (row.build.size() >= 2) buildId_level_DataID[row.build[0]].Set(row.build[1], row.ID);
  OnInti();
  SceneInitMgr::SceneInit();
  SetAnimalInfo();
  const auto buildings = BuildingMgr::Ins().m_AllBuilds;
  for (const auto& building : buildings)
    if (building->m_BuildComplete()) SetShowWall(building->g_BuildID(), building->g_BuildLevel());
  BuildingMgr::OnBuildCreatOrUpLevelCallBack.Listen(*this, [this](BuildFunType, BuildingBase& building) {
    SetShowWall(building.g_BuildID(), building.g_BuildLevel());
  });
}

void GMWall::OnStart() {
  OpenCloseFoors.Watch(*this, [this](bool open) {
    TurnGate(open);
    MusicMgr::Ins().PlayMusicEff3D(Creak, *Gate);
  });
  const auto byDay = [this] { OpenCloseFoors = GMData::Data().mDayData.isDayOrNight; };
  GameEventSystem::OnDayOrRightChanage.Listen(*this, byDay);
  byDay();
}

// ---- the wall's level ----

void GMWall::SetShowWall(int build, int level) {
  const auto* levels = buildId_level_DataID.Find(build);
  const int* wall = levels ? levels->Find(level) : nullptr;
  if (!wall) return;
  int& saved = GMData::Data().wall_level;
  if (std::exchange(saved, *wall) != *wall) {
    OnInti();
    SetAnimalInfo();
    WMMgr::Ins().SetAllResShow();
    if (auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuildInfo) lighthouse->SetGrid();
  }
  if (gateHp > 0) SetHp(); // a broken one is mended after the raid
  ShowOnly(Wall, saved);
  ShowOnly(Obstacles, saved);
  After(*this, 0, [this] { TurnGate(OpenCloseFoors); }); // once the new gate stands
}

void GMWall::OnInti() {
  cur_Quadrangle._QuadrangleBuildObj = Corners(_QuadrangleBuild, dataId());
  cur_Quadrangle._QuadrangleObj = Corners(_QuadrangleObj, dataId());
  cur_Quadrangle.lisTrans = Corners(lisTrans, dataId());
  cur_Quadrangle.gate = Gate->transform.Position();
  cur_Quadrangle.IsStart();
  RemoveStrayAnimals();
}

// ---- the gate ----

int GMWall::HpAt(int level) {
  return Truncate(float(PZBWall_DataGetter::GetDataByID(level).Gate) * (1 + GameMgr::GetTyBuff(TyType::WallHp)));
}
void GMWall::SetHp() { gateHp = allHp = HpAt(dataId()); }

void GMWall::InvasionIsStart() {
  SetHp(); // a new idea may have made it stronger
  OpenCloseFoors = false;
}

bool GMWall::Injured(int atk) {
  const vec3 at = GateUI->transform.Position();
  MonsterHpUI* bar = MonsterHpUI::Need(_PbolHP, at, "DoorHpUI");
  MonsterController::Ins().CreateWoundNum(*GateUI, AiStype::build, atk, false);
  if (const double now = InWorld().clock.Now(); now > heard_ + 0.2) { // a crowd's blows are no noise
    heard_ = now;
    MusicMgr::Ins().PlayMusicEff3D(Thud, *Gate, false, false, lookRandom.Float(0.85f, 1.1f));
  }
  if (atk < gateHp) {
    gateHp -= atk;
    if (bar && !told) bar->OnShow(gateHp, allHp);
    return false;
  }
  if (bar) bar->Death();
  OpenCloseFoors = true;
  MonsterController::Ins().doorIsHaveHp = false;
  gateHp = 0;
  MusicMgr::Ins().PlayMusicEff3D(int(SoundType::Build_Destroy), *Gate);
  if (!poHuaiEff) poHuaiEff = PoolMgr::Ins().Spwan("JS_sunhuaixiaoguo", nullptr, at);
  return true;
}

void GMWall::InvasionIsComplete() {
  const bool damaged = gateHp != allHp;
  SetHp();
  auto& pool = PoolMgr::Ins();
  if (poHuaiEff) pool.Despawn(poHuaiEff.get());
  if (!damaged) return;
  const vec3 at = GateUI->transform.Position();
  pool.Spwan("JS_weixiuyanwu", nullptr, at);
  After(*this, 2, [at] { PoolMgr::Ins().Spwan("HZ_fangwushengji", nullptr, at); });
}

void GMWall::TurnGate(bool open) {
  const auto shown = AtLevel(Wall, dataId());
  auto* player = shown ? shown->GetBelow<ClipPlayer>() : nullptr;
  if (!player || !player->Has(OpenClip)) return;
  Playhead& clip = player->Of(OpenClip);
  clip.SetTime(open ? 0 : clip.Length());
  clip.speed = open ? std::abs(clip.speed) : -std::abs(clip.speed);
  player->Play(OpenClip);
}

} // namespace Orbek
