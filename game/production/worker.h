// The figure that acts for a villager who works inside a building: it walks in and out, and works at its place.
#pragma once
#include "engine/motion/clip_player.h"
#include "game/tables/orbek.h"

namespace Orbek {

class AIFSMControl;

class WorkerBase : public Component {
public:
  static constexpr float Steps = 1.3f; // cells a second

  void Dress(const AIFSMControl& villager, int building); // like the one for whom it works

  void ShowSelf(bool show);
  void Do(const std::string& clip, const std::string& tool = "", float speed = 1); // until told otherwise
  // Goes straight from point to point; `then` replaces what an earlier walk would have led to. Nobody waits for one who
  // isn't seen: he is there at once.
  void Walk(std::vector<vec3> way, std::function<void()> then = {});
  void Stop() { Walk({}); }
  void Redirect(vec3 way); // where he goes lies so far away now

  void OnAttach() override;
  void OnFrame() override;

private:
  Ref<ClipPlayer> figure_;
  std::vector<vec3> way_; // the next point last
  std::function<void()> then_;
};

} // namespace Orbek
