#include "game/villagers/ai_am_control.h"
#include "engine/core/random.h"
#include "game/map/wild_mine.h"
#include "game/state/adv_buff.h"
#include "game/villagers/ai_mode.h"

namespace Orbek {
COMPONENT(AIAmControl)

namespace {
constexpr float Blend = 0.18f;
// What one does while nothing happens.
constexpr const char* Pastimes[] = {"idle_scratch", "idle_stretch", "idle_tail", "idle_sneeze", "look_up"};

std::string_view ClipOf(AAnimeType type) {
  switch (type) {
  case AAnimeType::_null:
    return "";
  case AAnimeType::_idle:
    return "idle";
  case AAnimeType::_s_idle:
    return "s_idle";
  case AAnimeType::_build:
    return "build";
  case AAnimeType::_run:
    return "run";
  case AAnimeType::_collec:
    return "fell";
  case AAnimeType::_walk:
    return "walk";
  case AAnimeType::_stand_eat:
    return "stand_eat";
  case AAnimeType::_injured:
  case AAnimeType::_death:
    return "die";
  case AAnimeType::_stab:
    return "stab";
  case AAnimeType::_running:
    return "running";
  case AAnimeType::release:
  case AAnimeType::inversion_reverse:
    return "release";
  case AAnimeType::_cure:
    return "cure";
  case AAnimeType::_walk_ks:
    return "walk_ks";
  case AAnimeType::_walk_mt:
    return "walk_mt";
  }
  return "";
}
} // namespace

void AIAmControl::PlayAnimation(AAnimeType type) {
  if (type == AAnimeType::_null || type == curAnime) return;
  curAnime = type;
  type_str.clear();
  const float eager = AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork);
  switch (type) {
  case AAnimeType::_build:
    if (_AIMode) _AIMode->SetTool(ModeComToolType::chuizi01);
    return Play("build", eager);
  case AAnimeType::_stab:
    if (_AIMode) _AIMode->SetTool(ModeComToolType::spear);
    return Play("stab");
  case AAnimeType::_collec:
    if (gathers == int(WildMinesType::_fruit)) {
      if (_AIMode) _AIMode->SetHildTool();
      return Play("gain", eager); // with bare hands
    }
    if (_AIMode) _AIMode->SetTool(gathers == int(WildMinesType::_wood) ? ModeComToolType::futou : ModeComToolType::gao);
    return Play(gathers == int(WildMinesType::_wood) ? "fell" : "thump", eager);
  case AAnimeType::_walk:
  case AAnimeType::_run:
  case AAnimeType::_running:
  case AAnimeType::_walk_ks:
  case AAnimeType::_walk_mt:
    return Play(ClipOf(type), _AnimeSpeed);
  case AAnimeType::inversion_reverse:
    return Play("release", 1, true);
  case AAnimeType::_idle:
    standing_ = lookRandom.Float(2, 9);
    [[fallthrough]];
  default:
    return Play(ClipOf(type));
  }
}

void AIAmControl::PlayAnimation(const std::string& clip) {
  if (clip.empty() || clip == type_str) return;
  type_str = clip;
  curAnime = AAnimeType::_null;
  Play(animation && animation->Has(clip) ? std::string_view(type_str) : "walk", _AnimeSpeed);
}

void AIAmControl::Play(std::string_view clip, float speed, bool backwards) {
  if (!animation || !animation->Has(clip)) return;
  Playhead& head = animation->Of(clip);
  head.speed = backwards ? -speed : speed;
  // A crowd that starts together must not move as one.
  head.SetTime(backwards ? head.Length() : head.loop ? lookRandom.Float(0, head.Length()) : 0);
  animation->CrossFade(clip, Blend);
}

void AIAmControl::OnFrame() {
  if (curAnime != AAnimeType::_idle || !animation) return;
  if ((standing_ -= InWorld().clock.Delta()) > 0) return;
  if (animation->Playing("idle")) {
    const char* pastime = Pastimes[lookRandom.Int(0, int(std::size(Pastimes)))];
    Play(pastime);
    standing_ = animation->Of(pastime).Length();
  } else {
    Play("idle");
    standing_ = lookRandom.Float(4, 14);
  }
}

void AIAmControl::Show(SceneObject* effect, bool show) {
  if (effect) effect->SetActive(show);
}

} // namespace Orbek
