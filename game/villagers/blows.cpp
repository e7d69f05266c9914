#include "game/villagers/blows.h"
#include "engine/core/random.h"
#include "engine/world/model.h"
#include "game/framework/music_mgr.h"

namespace Orbek {
COMPONENT(Blows)
namespace {

constexpr float Reach = 0.45f; // from the hand to what it hits
constexpr struct {
  std::string_view event;
  const char* effect;
  int sound, sounds; // the first row of its sounds, and how many there are; trees and rocks sound by themselves
} Kinds[] = {{"chop", "chips", 0, 0}, {"knock", "stone_chips", 0, 0}, {"hammer", "chips", 59, 1},
             {"saw", "chips", 90, 2}, {"forge", "sparks", 59, 1},     {"splash", "splash", 92, 1},
             {"sow", "seeds", 0, 0},  {"cut", "leaves", 0, 0},        {"stab", "", 0, 0},
             {"cure", "", 0, 0}};

} // namespace

void Blows::OnClipEvent(const std::string& event) {
  const auto kind = std::ranges::find(Kinds, event, [](auto& one) { return one.event; });
  const Model* body = Get<Model>();
  if (kind == std::end(Kinds) || !body || !body->Seen()) return;
  if (!chips_) chips_ = &Object().AddChild("Blow").Add<Particles>();
  const vec3 hand = Tool ? Tool->transform.Position() : Where().Position();
  chips_->Where().SetPosition(hand + Where().Forward() * Reach);
  chips_->SetEffect(kind->effect);
  chips_->Restart();
  if (liang && liang->Object().Active()) {
    liang->Where().SetPosition(chips_->Where().Position());
    liang->Restart();
  }
  if (kind->sounds > 0)
    MusicMgr::Ins().PlayMusicEff3D(kind->sound + lookRandom.Int(0, kind->sounds), Object(), false, false,
                                   lookRandom.Float(0.95f, 1.05f));
}

} // namespace Orbek
