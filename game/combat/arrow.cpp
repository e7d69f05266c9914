/*
 * Carries a tower's shot to its target and deals the blow. OnStart copies the tower's strength and
 * crit values into a TowerBlow, Missile does the flying, and Arrive chooses by the row's kind of
 * hit: a single blow, a blast, burning ground, slowing, or a bolt that flies on through raiders.
 * Burn2 takes over the same blow and repeats it around itself. Targets may fall while the arrow is
 * on its way, so they are looked at again before they are hit.
 */
#include "game/combat/arrow.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/combat/defense_tower.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/state/game_mgr.h"
#include "game/villagers/animal.h"

namespace Orbek {

namespace {
constexpr float Beyond = 5;   // a bolt flies so far on behind its target
constexpr float Broad = 0.6f; // and hits whoever stands so near to its way
} // namespace

COMPONENT(Arrow)
COMPONENT(Burn2)

// ---- blows ----

std::pair<int, bool> TowerBlow::Draw() const {
  // The draw starts at 1, so a CritProb of 1 or less never gives a crit. Each one who is hit gets
  // a draw of their own.
  if (CritProb <= ruleRandom.Float(1, 100)) return {atk, false};
  // With atk 100, CritMult 2 and a buff of 0.5 the blow is 300.
  return {Truncate(float(atk) * CritMult * (1 + GameMgr::GetTyBuff(TyType::IntensifyDF))), true};
}
void TowerBlow::Land(SceneObject& by, MonsterAi_Invade& on) const {
  const auto [hit, crit] = Draw();
  on.Wounded(by, hit, crit);
}
void TowerBlow::Land(Animal& on) const {
  const auto [hit, crit] = Draw();
  on.IsInjuredDT(float(hit), crit);
}
void TowerBlow::LandWithin(SceneObject& by, vec3 at, float radius) const {
  auto& all = MonsterController::Ins();
  const auto there = [&](const auto& one) {
    const vec3 way = one->Where().Position() - at;
    // Height doesn't count, so the radius is measured on the ground.
    return glm::length(vec2(way.x, way.z)) <= radius;
  };
  const auto raiders = all._monsterAiList(); // some fall
  for (const auto& raider : raiders)
    if (raider && there(raider)) Land(by, *raider);
  const auto animals = all.Animals();
  for (const auto& animal : animals)
    if (animal && there(animal)) Land(*animal);
}

// ---- the missile ----

void Arrow::OnStart(DefenseTower& tower, Ref<MonsterAi_Invade> target, Ref<Animal> target2) {
  tower_ = &tower;
  row_ = &tower.DefenseTower_Proper();
  blow_ = {tower.Atk(), row_->CritProb, row_->CritMult};
  target_ = std::move(target);
  target2_ = std::move(target2);
  arrowType = row_->arrowMoveType == 1 ? ArrowType::Straight : ArrowType::Parabola;
  speed = row_->arrowSpeed + 4;
  // For other kinds this stays 0, and OnFrame never calls Pierce.
  through_ = ArrowHit(row_->arrowType) == ArrowHit::Sniper ? row_->penetrateCount : 0;
  pierced_.clear();
  const auto at = Aim();
  if (!at) return End(); // whom it was for has just fallen
  Launch(*at, 0.5f * glm::distance(*at, Where().Position()), row_->bullerTrail);
}

std::optional<vec3> Arrow::Aim() const {
  if (target_ && target_->begin) return target_->hitPos->transform.Position();
  if (target2_ && target2_->hp > 0) return target2_->Where().Position() + vec3(0, 0.5f, 0);
  return {};
}

void Arrow::OnFrame() {
  // Taken before the move, so that Pierce sees the whole stretch of this frame and a fast bolt
  // doesn't jump over anybody.
  const vec3 from = Where().Position();
  Missile::OnFrame();
  if (through_ > 0) Pierce(from);
}
void Arrow::Pierce(vec3 from) {
  auto& all = MonsterController::Ins();
  const vec3 way = Where().Position() - from, ahead = Normalised(way);
  const auto raiders = all._monsterAiList(); // some fall
  for (const auto& raider : raiders) {
    if (!raider || !raider->begin || std::ranges::find(pierced_, raider) != pierced_.end()) continue;
    const vec3 to = raider->hitPos->transform.Position() - from;
    // Measures to the nearest point of the stretch. On a way of 2, a raider 1.5 ahead and 0.5
    // aside is hit; one 3 ahead is 1 from its end and has to wait for a later frame.
    if (glm::distance(to, ahead * std::clamp(glm::dot(to, ahead), 0.f, glm::length(way))) > Broad) continue;
    // Noted so that the next frames, in which the raider may still be near, don't hit it again.
    pierced_.push_back(raider);
    PoolMgr::Ins().Spwan("juji_jizhong", all._effParent.get(), raider->hitPos->transform.Position());
    MusicMgr::Ins().PlayMusicEff(SoundType::BeAtt_Bolt);
    blow_.Land(Object(), *raider);
    if (--through_ == 0) return End();
  }
}

void Arrow::Arrive(vec3 at) {
  auto& pool = PoolMgr::Ins();
  SceneObject* effects = MonsterController::Ins()._effParent.get();
  const auto sound = [](SoundType id) { MusicMgr::Ins().PlayMusicEff(id); };
  const bool raider = target_ && target_->begin, animal = !raider && target2_ && target2_->hp > 0;
  switch (ArrowHit(row_->arrowType)) {
  case ArrowHit::Blast:
    pool.Spwan("shitouBomb", effects, at);
    sound(SoundType::BeAtt_TouShi);
    // The table gives the width of the blast: 3 there reaches 1.5 to each side.
    blow_.LandWithin(Object(), at, row_->bomb / 2);
    break;
  case ArrowHit::Burn: {
    const vec3 ground(at.x, 0.1f, at.z);
    pool.Spwan("Burn1", effects, ground);
    sound(SoundType::BeAtt_Turret);
    if (auto* fire = pool.Spawn<Burn2>("Burn2", effects, ground))
      fire->SetBurnReoeat(blow_, row_->burn[0], row_->burn[1], row_->burn[2]);
    break;
  }
  case ArrowHit::Slow:
    if (!raider) break;
    blow_.Land(Object(), *target_);
    // The blow just dealt may have felled the raider, so `begin` is asked again.
    if (tower_ && target_->begin) target_->SlowDown(tower_->Object(), row_->slowDown[0], row_->slowDown[1]);
    break;
  case ArrowHit::Sniper:
    // The first arrival only sends the bolt farther; raiders get their blows from Pierce. With
    // target_ empty, the second arrival goes past this and ends the flight.
    if (target_) { // on it goes, level
      target_ = nullptr;
      return FlyOn(at + Normalised(Where().Forward() * vec3(1, 0, 1)) * Beyond);
    }
    through_ = 0;
    if (!animal) break;
    pool.Spwan("juji_jizhong", effects, at);
    sound(SoundType::BeAtt_Bolt);
    blow_.Land(*target2_);
    break;
  default:
    if (!raider && !animal) break; // whom it was for has fallen
    pool.Spwan("Arrow_jizhong", effects, at);
    sound(SoundType::BeAtt_Arrow);
    if (raider) blow_.Land(Object(), *target_);
    else blow_.Land(*target2_);
  }
  End();
}

// ---- burning ground ----

void Burn2::SetBurnReoeat(const TowerBlow& blow, float diameter, float interval, float duration) {
  blow_ = blow;
  radius_ = diameter / 2;
  if (SceneObject* ring = Object().Find("huan")) ring->transform.SetLocalScale(diameter);
  // Keeps the division below from meeting 0.
  interval = std::max(interval, 0.1f);
  // 3 seconds at 0.5 make 6 strikes. The 0.01 keeps a quotient that comes out slightly above 6
  // from giving a seventh.
  strikes_ = int(std::ceil(duration / interval - 0.01f)); // the last one before it goes out
  Every(*this, 0, interval, [this] {
    if (strikes_-- > 0) blow_.LandWithin(Object(), Where().Position(), radius_);
  });
  PoolMgr::Ins().Despawn(&Object(), duration);
}

} // namespace Orbek
