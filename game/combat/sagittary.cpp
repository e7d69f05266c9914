/*
 * Lets the guards of a tower shoot at raiders and wild animals. In each frame a shooter rests if
 * nobody is near, else keeps or chooses a target, turns to it and, once the cooldown is over,
 * starts the attack animation. The shot itself comes later, through OnAttack: an archer's clip
 * calls for it by an event, a FortBarbette uses a timer. The tower supplies the known targets,
 * range and cooldown, and its list of shooters lets them share out the targets.
 */
#include "game/combat/sagittary.h"
#include "engine/core/timers.h"
#include "game/buildings/build_info_base.h"
#include "game/combat/arrow.h"
#include "game/combat/defense_tower.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/animal.h"

namespace Orbek {
COMPONENT(Sagittary)

void Sagittary::OnInit(DefenseTower& _tower, AIFSMControl& guard) {
  tower = &_tower;
  thisAi = &guard;
}
void Sagittary::End() { PoolMgr::Ins().Despawn(&Object()); }

// ---- whom to shoot ----

bool Sagittary::Engaged() const {
  return (PlayerDataMgr::IsInvade() && !tower->_AllMonsterList().Known().empty()) ||
         !tower->_AllMonsterList2().Known().empty();
}

// Each archer takes one whom no other on his tower has. Only when animals come as well do two share a raider.
void Sagittary::Choose() {
  // The first known one whom no other shooter of this tower has, or an empty reference. Raiders go
  // first, and an animal is taken only when no raider is free. With one raider and one animal, the
  // first archer takes the raider, the second the animal, and a third joins in on the raider.
  const auto free = [&](const auto& known, const auto& of) {
    for (auto& one : known)
      if (one && std::ranges::none_of(tower->_sagittary(),
                                      [&](auto& other) { return other && other != this && of(*other) == one; }))
        return one;
    return std::decay_t<decltype(known[0])>();
  };
  const auto& raiders = tower->_AllMonsterList().Known();
  const auto& animals = tower->_AllMonsterList2().Known();
  target = free(raiders, [](auto& other) { return other.target; });
  target2 = nullptr;
  if (!target) target2 = free(animals, [](auto& other) { return other.target2; });
  if (!target && !target2 && !raiders.empty() && !animals.empty()) target = raiders[0];
}

std::optional<vec3> Sagittary::Aim() const {
  if (target) return target->hitPos->transform.Position();
  if (target2) return target2->Where().Position() + vec3(0, 0.5f, 0);
  return {};
}

void Sagittary::OnFrame() {
  curCD_ += InWorld().clock.Delta();
  if (!Engaged()) {
    target = nullptr;
    target2 = nullptr;
    return Rest();
  }
  // A target is kept for as long as the tower knows it, so an archer busy with an animal does not
  // turn to a raider who comes later. Past this point one of the two is set, which is why Aim can
  // be read unchecked.
  if (!(target && tower->_AllMonsterList().Knows(*target)) && !(target2 && tower->_AllMonsterList2().Knows(*target2)))
    return Choose();
  const vec3 aim = *Aim();
  if (glm::distance(aim, tower->Where().Position()) > tower->radius() + 1) return;
  LookAt(aim);
  // curCD_ also grows while nobody is near, so the first shot need not wait. Frost doubles the
  // pause: 2 seconds become 4.
  if (curCD_ <= tower->cd() * (tower->Info().g_isFrozen() ? 2.f : 1.f)) return;
  curCD_ = 0;
  PlayAttackAnima();
}

// ---- the shot ----

void Sagittary::Rest() { Get<ClipPlayer>()->CrossFade(MonsterController::Ins().Cheers() ? "hail" : "idle"); }
void Sagittary::LookAt(vec3 at) {
  Where().LookAtLevel(at);
  auto& clips = *Get<ClipPlayer>();
  // A running shot is not broken off for aiming, because its clip still has to send "FiringArrow".
  if (!clips.Playing("firing")) clips.CrossFade("aim");
}
void Sagittary::PlayAttackAnima() {
  auto& clips = *Get<ClipPlayer>();
  // The clip runs faster with the level, 1.5 times at level 1 and 4.5 times at level 3, so the
  // arrow also leaves sooner. The pause between shots is not touched.
  clips.Of("firing").speed = 1.5f * float(tower->Info().g_BuildingBase().g_BuildLevel());
  clips.Play("firing");
  MusicMgr::Ins().PlayMusicEff(SoundType::Att_Arrow);
}
void Sagittary::OnClipEvent(const std::string& event) {
  if (event == "FiringArrow") OnAttack();
  if (event == "AttackOver") Get<ClipPlayer>()->CrossFade("aim");
}

void Sagittary::OnAttack() {
  // Between the start of the clip and this moment OnFrame may have dropped both targets; then
  // nothing flies.
  if (!target && !target2) return;
  const auto& row = tower->DefenseTower_Proper();
  if (auto* arrow = PoolMgr::Ins().Spawn<Arrow>(row.bulletName, MonsterController::Ins()._effParent.get(), Muzzle()))
    arrow->OnStart(*tower, target, target2);
}

// ---- weapons ----

SceneObject& FortBarbette::Weapon() const {
  // Levels count from 1. A tower above the last weapon keeps that one: with three weapons, level 4
  // still uses the third.
  const int level = std::min(tower->Info().g_BuildingBase().g_BuildLevel(), int(tower->rotaTran.size()));
  return *tower->rotaTran[size_t(level) - 1];
}
vec3 FortBarbette::Muzzle() const { return Weapon().Child(0)->transform.Position(); }
void FortBarbette::LookAt(vec3 at) { Weapon().transform.LookAtLevel(at); }

void FortBarbette::PlayAttackAnima() {
  auto& clips = *Weapon().Get<ClipPlayer>();
  clips.Stop();
  clips.Play("shoot");
  const int kind = tower->DefenseTower_Proper().arrowType;
  auto& music = MusicMgr::Ins();
  if (kind == int(ArrowHit::Blast)) {
    music.PlayMusicEff(SoundType::Att_Turret);
    PoolMgr::Ins().Spwan("PaoKou1", MonsterController::Ins()._effParent.get(), Muzzle(), Weapon().transform.Rotation());
  } else music.PlayMusicEff(kind == int(ArrowHit::Sniper) ? SoundType::Att_Bolt : SoundType::Att_Arrow);
  // The shot follows by timer here, so it does not depend on an event in the weapon's clip.
  After(*this, 0.1, [this] { OnAttack(); });
}

} // namespace Orbek
