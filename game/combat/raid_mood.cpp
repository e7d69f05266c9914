/*
 * Turns the news of a raid into sky, music, fire and things on the beach. SeaRover::OnNews drives
 * it through Hear, which picks the effects for each stage and shares one ending for a raid that is
 * won, lost or cut short by the day. What it spawns is kept in shore_, fire_ and after_, so that a
 * later stage can replace or remove it. Two more listeners follow the clock: one changes the music
 * outside raids, the other clears up after a lost night.
 */
#include "game/combat/raid_mood.h"
#include "engine/core/random.h"
#include "engine/core/timers.h"
#include "engine/motion/tween.h"
#include "engine/world/light.h"
#include "engine/world/model.h"
#include "engine/world/particles.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_controller.h"
#include "game/framework/game_event_system.h"
#include "game/framework/main_camera.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/day_light.h"
#include "game/scene/gm_wall.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/state/usual_music.h"

namespace Orbek {
COMPONENT(RaidMood)
namespace {
constexpr int Sails = 79; // the piece for a ship in sight
}

void RaidMood::OnCreate() {
  SeaRover::OnNews.Listen(*this, [this](RaidNews news) { Hear(news); });
  GameEventSystem::OnDayOrRightChanage.Listen(*this, [this] {
    // During a raid its own piece plays on through dusk and dawn; raid_ is false again before the
    // usual music returns.
    if (!raid_) Music(UsualMusic());
  });
  DayClock::turned.Listen(*this, [this](bool day) {
    // Only the remains of a defeat change in the morning. They are known by the name they were
    // spawned under, and once "RaidMorning" has replaced them this no longer applies.
    if (day && after_ && after_->name == "RaidLost") MorningAfter();
  });
}

void RaidMood::Put(Ref<SceneObject>& place, const char* name) {
  auto& pool = PoolMgr::Ins();
  pool.Despawn(place.get());
  place = name ? pool.Spwan(name, &Object(), GMWall::Ins().Gate->transform.Position()) : nullptr;
}

void RaidMood::RowHome() {
  if (!shore_) return;
  constexpr float Time = 14;
  SceneObject& boats = *shore_->Find("Boats");
  shore_->Find("Torches")->SetActive(false);
  Tween(boats).MoveBy(boats, {0, 0, 17}, Time).Ease(Ease::InQuad);
  // shore_ is emptied at once, so a new landing can fill it while the old boats still row. They go
  // back to the pool after the same 14 seconds that the movement takes.
  PoolMgr::Ins().Despawn(std::exchange(shore_, nullptr).get(), Time);
}

void RaidMood::MorningAfter() {
  Put(after_, "RaidMorning");
  Fire(nullptr);
}

void RaidMood::Hear(RaidNews news) {
  auto& music = MusicMgr::Ins();
  switch (news) {
  case RaidNews::Sighted:
    music.PlayMusicEff(SoundType::HDRQ_Start);
    raid_ = true;
    Music(Sails);
    Light("redsky", 6);
    Peace->SetActive(false);
    Put(after_, nullptr);
    break;
  case RaidNews::Soon:
    break;
  case RaidNews::Landing:
    music.PlayMusicEff(SoundType::HDRQ_Start);
    Music(int(SoundType::HDRQ_BGM));
    Light(nullptr, 4);
    Fire("beacon_high");
    Put(shore_, "RaidShore");
    for (Model* boat : shore_->Find("Boats")->GetAllBelow<Model>())
      boat->SetModel("longboat_" + std::to_string(PlayerDataMgr::CurChapterID()));
    break;
  case RaidNews::Repelled:
    music.PlayMusicEff(SoundType::HDRQ_Win);
    Light("won", 2);
    Put(after_, "RaidWon");
    Every(*after_, 1.5, 1.5, [this] { // one burst after the other
      const auto all = after_->GetAllBelow<Particles>();
      for (int i = 0; i < 3; ++i) lookRandom.Pick(all)->Restart();
    });
    After(*this, 20, [this] { Light(nullptr, 6), Fire(nullptr); });
    break;
  case RaidNews::Lost:
    music.PlayMusicEff(SoundType::HDRQ_Loser);
    Light("lost", 3);
    Fire("beacon_low");
    Put(after_, "RaidLost");
    break;
  case RaidNews::Dawn:
    Light(nullptr, 4);
    Fire(nullptr);
    // With the gate standing, only light and fire go back to normal. If it has fallen, the night
    // counts as lost, and the morning's remains are put down directly, since "RaidLost" never lay
    // there.
    if (MonsterController::Ins().doorIsHaveHp) break;
    music.PlayMusicEff(SoundType::HDRQ_Loser);
    MorningAfter();
    break;
  }
  // Relies on the order of RaidNews: what comes before Repelled leaves the raid running, the rest
  // ends it.
  if (news < RaidNews::Repelled) return;
  raid_ = false;
  Music(UsualMusic());
  RowHome();
  Peace->SetActive(true);
}

void RaidMood::Light(const char* time, float seconds) {
  const auto& light = MainCamera::Ins()._mainLight;
  if (!light) return;
  if (time) light->Turn(time, seconds);
  else if (auto* clock = light->Get<DayLight>()) clock->Show(seconds);
}

void RaidMood::Fire(const char* effect) {
  PoolMgr::Ins().Despawn(fire_.get());
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuildInfo;
  if (!effect || !lighthouse || lighthouse->m_BigFire.empty()) return;
  const int level = BuildingMgr::Ins().m_LightHouseBuild->g_BuildLevel();
  // Levels count from 1 and fires from 0, and a level beyond the list takes the last fire: with
  // three fires, level 2 gives index 1 and level 5 gives index 2.
  const auto& fire = lighthouse->m_BigFire[std::min(size_t(level), lighthouse->m_BigFire.size()) - 1];
  fire_ = PoolMgr::Ins().Spwan("RaidBeacon", &Object(), fire->transform.Position());
  if (fire_) fire_->Get<Particles>()->SetEffect(effect);
}

void RaidMood::Music(int piece) { MusicMgr::Ins().PlayMusicBG(piece); }

} // namespace Orbek
