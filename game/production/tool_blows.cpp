#include "game/production/tool_blows.h"
#include "engine/core/random.h"
#include "engine/world/model.h"
#include "game/framework/music_mgr.h"

namespace Orbek {
namespace {
struct Blow {
  const char *name, *chips;
  int sound, sounds; // the first of so many rows of PZBMusic
};
constexpr Blow Blows[] = {{"thump", "stone_chips", int(SoundType::Knock01), 3},
                          {"forge", "sparks", int(SoundType::Knock01), 3},
                          {"saw", "chips", 90, 2},
                          {"hammer", "chips", int(SoundType::Build_Chui), 1}};
} // namespace

void ToolBlows::OnClipEvent(const std::string& name) {
  const auto* model = Get<Model>();
  const auto blow = std::find_if(std::begin(Blows), std::end(Blows), [&](auto& one) { return name == one.name; });
  if (blow == std::end(Blows) || !model || !model->Seen()) return;
  MusicMgr::Ins().PlayMusicEff3D(blow->sound + lookRandom.Int(0, blow->sounds), Object());
  if (!chips_) {
    SceneObject& object = Object().AddChild("Chips");
    object.transform.SetLocalPosition({0, 0.25f, 0.75f}); // in front of his feet
    chips_ = &object.Add<Particles>();
    chips_->SetEffect(blow->chips);
  }
  chips_->Restart();
}

} // namespace Orbek
