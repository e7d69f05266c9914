#include "game/production/worker.h"
#include "engine/core/random.h"
#include "engine/world/model.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/ai_mode.h"

namespace Orbek {
void WorkerBase::OnAttach() { figure_ = GetBelow<ClipPlayer>(true); }

void WorkerBase::Dress(const AIFSMControl& villager, int building) {
  auto* look = Get<AIMode>();
  if (!look) return;
  look->OnStart(villager.aIData->_AIModeId, building);
  look->SetHildItemMT();
}

void WorkerBase::ShowSelf(bool show) { Object().SetActive(show); }

void WorkerBase::Do(const std::string& clip, const std::string& tool, float speed) {
  if (!figure_) return;
  if (SceneObject* held = figure_->Object().Child("Tool")) {
    held->Get<Model>()->SetModel(tool);
    for (const auto& effect : held->Children()) effect->SetActive(effect->name == clip); // such as the can's water
  }
  figure_->Of(clip).speed = speed;
  if (figure_->Playing(clip)) return;
  figure_->CrossFade(clip);
  figure_->Of(clip).SetNormalisedTime(lookRandom.Float(0, 1)); // a crew doesn't move as one
}
void WorkerBase::Walk(std::vector<vec3> way, std::function<void()> then) {
  std::reverse(way.begin(), way.end());
  way_ = std::move(way);
  then_ = std::move(then);
  if (Running() && !way_.empty()) return Do("walk");
  if (!way_.empty()) Where().SetPosition(way_.front());
  way_.clear();
  if (auto next = std::exchange(then_, {})) next();
}

void WorkerBase::Redirect(vec3 way) {
  for (vec3& point : way_) point += way;
}

void WorkerBase::OnFrame() {
  if (way_.empty()) return;
  const vec3 from = Where().Position(), to = way_.back();
  const float left = glm::distance(from, to), step = Steps * InWorld().clock.Delta();
  if (left > 1e-3f) Where().LookAtLevel(to);
  Where().SetPosition(step >= left ? to : from + (to - from) * (step / left));
  if (step < left) return;
  way_.pop_back();
  if (!way_.empty()) return;
  if (auto next = std::exchange(then_, {})) next();
}

} // namespace Orbek
