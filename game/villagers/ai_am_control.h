// Turns what a villager does into clips of his model, with the tool that belongs to it.
#pragma once
#include "engine/motion/clip_player.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/villager_types.h"

namespace Orbek {

class AIAmControl : public Component {
public:
  Ref<ClipPlayer> animation;
  Ref<AIMode> _AIMode;                     // the look of the same model
  Ref<SceneObject> HZ_dianjufamu;          // sparks of his tool; while they are on, they fly with each of his Blows
  Maybe<SceneObject> StunnedCirclingStars; // round his head
  FIELDS(animation, _AIMode, HZ_dianjufamu, StunnedCirclingStars)

  AAnimeType curAnime = AAnimeType::_null;
  std::string type_str;  // the clip that was asked for by its name
  float _AnimeSpeed = 1; // of walking and running
  int gathers = 0;       // kind of wild node: each is worked in its own way

  // Asking again for what plays changes nothing, so states may do so in every frame.
  void PlayAnimation(AAnimeType type);
  void PlayAnimation(const std::string& clip); // one that he hasn't becomes a walk

  void SetNPCEffPlay() { Show(HZ_dianjufamu.get(), true); }
  void SetNPCEffPause() { Show(HZ_dianjufamu.get(), false); }
  void SetNPCEffSw() { SetNPCEffPlay(), Show(StunnedCirclingStars.get(), true); }
  void SetNPCEffHd() { SetNPCEffPause(), Show(StunnedCirclingStars.get(), false); }

  void OnFrame() override;
  void OnDisable() override { curAnime = AAnimeType::_null, type_str.clear(); } // it begins anew when he comes out

private:
  void Play(std::string_view clip, float speed = 1, bool backwards = false);
  static void Show(SceneObject* effect, bool show);
  float standing_ = 0; // seconds until he scratches himself
};

} // namespace Orbek
