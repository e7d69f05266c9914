/*
 * Runs one state machine for each layer and lays their clips over one another. Conditions set from
 * outside are read in Advance, which chooses transitions, moves the playheads, shows the pose and
 * only then tells events and follows `then`. Prepare goes ahead of work on the layers: it attaches
 * the rig once and builds the layers anew when controller is no longer the one in entered_. Layer
 * 0 is the controller's own states; layer i is its layers[i - 1].
 */
#include "engine/motion/animator.h"

namespace ember {

COMPONENT(Animator)

namespace {
// Calls `visit` for each word of "moving !armed" until it returns false.
template <class Visit> bool EachWord(std::string_view words, const Visit& visit) {
  while (!words.empty()) {
    // Without another space find gives npos, which becomes the rest of the text. In "moving
    // !armed" the end is 6 and 7 characters go; a doubled space gives 0 and is skipped.
    const size_t end = std::min(words.find(' '), words.size());
    if (end > 0 && !visit(words.substr(0, end))) return false;
    words.remove_prefix(std::min(end + 1, words.size()));
  }
  return true;
}
} // namespace

// ---- conditions ----

void Animator::Set(std::string_view condition, bool holds) {
  for (Condition& known : conditions_)
    if (known.name == condition) {
      known.holds = holds;
      return;
    }
  conditions_.push_back({std::string(condition), holds, false});
}
void Animator::Trigger(std::string_view condition) {
  // First, so that there is an entry to mark. The mark stays when a transition uses the condition
  // up; only holds falls back.
  Set(condition, true);
  for (Condition& known : conditions_)
    if (known.name == condition) known.trigger = true;
}
bool Animator::Is(std::string_view condition) const {
  // A condition that was never set doesn't hold, so "!armed" is true from the start.
  return std::any_of(conditions_.begin(), conditions_.end(),
                     [&](const Condition& known) { return known.holds && known.name == condition; });
}
bool Animator::Holds(std::string_view conditions) const {
  // All words must hold; an empty text has none, so its transition is always open.
  return EachWord(conditions, [&](std::string_view word) { return word[0] == '!' ? !Is(word.substr(1)) : Is(word); });
}
bool Animator::UseUp(std::string_view conditions) {
  bool triggered = false;
  EachWord(conditions, [&](std::string_view word) {
    for (Condition& known : conditions_)
      if (known.trigger && known.holds && known.name == word) {
        known.holds = false;
        triggered = true;
      }
    return true;
  });
  return triggered;
}

void Animator::Check(ContentCheck& check) {
  Prepare();
  for (int i = 0; i < int(layers_.size()); ++i) {
    const auto known = [&](const std::string& state) {
      if (!state.empty() && !States(i).Find(state)) check.Complain("there is no state \"" + state + "\" to go to");
    };
    for (auto& [to, condition] : i == 0 ? controller->any : controller->layers[i - 1].any) known(to);
    for (auto& [name, state] : States(i)) {
      const std::string& clip = state.clip.empty() ? name : state.clip;
      if (!rig_.Find(clip)) check.Complain("there is no clip \"" + clip + "\" here; name another");
      known(state.then);
      for (auto& [to, condition] : state.next) known(to);
    }
  }
}

// ---- states ----

void Animator::SetController(Controller next) {
  controller = std::move(next);
  Prepare();
}

void Animator::Prepare() {
  const bool first = !std::exchange(attached_, true);
  if (first) rig_.Attach(Object());
  // Compares pointers: another controller with equal contents still starts everything afresh.
  if (entered_ == controller) return;
  entered_ = controller;
  layers_.clear();
  if (!first) conditions_.clear(); // those before the first controller were meant for it
  if (!controller) return;
  layers_.resize(controller->layers.size() + 1);
  for (int i = 0; i < int(layers_.size()); ++i) {
    if (i > 0) layers_[i].weight = controller->layers[i - 1].weight;
    // A layer begins with its first state in order. Only a later controller fades in; at the first
    // one there is no earlier clip to come from.
    if (States(i).size()) Enter(i, States(i).begin()->first, !first);
  }
}

const OrderedMap<std::string, AnimatorState>& Animator::States(int layer) const {
  return layer == 0 ? controller->states : controller->layers[layer - 1].states;
}

void Animator::Enter(int layer, std::string name, bool fade) {
  const AnimatorState* state = States(layer).Find(name);
  if (!state) return;
  Playing& playing = layers_[layer];
  playing.at = rig_.Find(state->clip.empty() ? name : state->clip);
  playing.state = std::move(name);
  // A looping clip would never end, and `then` would never be reached.
  if (!state->then.empty()) playing.at.loop = false;
  // Counts entering the same state again too, which the name alone wouldn't show to Advance.
  ++playing.entries;
  if (fade) rig_.Fade(state->fade);
}

void Animator::Play(std::string_view state, int layer) {
  Prepare();
  if (layer >= 0 && layer < int(layers_.size())) Enter(layer, std::string(state));
}
const std::string& Animator::State(int layer) const {
  static const std::string none;
  return layer >= 0 && layer < int(layers_.size()) ? layers_[layer].state : none;
}
int Animator::Layer(std::string_view name) const {
  if (controller)
    for (size_t i = 0; i < controller->layers.size(); ++i)
      if (controller->layers[i].name == name) return int(i) + 1;
  return -1;
}
void Animator::SetWeight(int layer, float weight) {
  Prepare();
  if (layer >= 0 && layer < int(layers_.size())) layers_[layer].weight = weight;
}
float Animator::Weight(int layer) const {
  return layer >= 0 && layer < int(layers_.size()) ? layers_[layer].weight : 0;
}
float Animator::Length(std::string_view clip) {
  Prepare();
  return rig_.Find(clip).Length();
}

// Takes the first transition whose conditions hold. A trigger starts even the present state anew.
void Animator::Choose(int layer) {
  const std::string& now = layers_[layer].state;
  const auto take = [&](const OrderedMap<std::string, std::string>& ways) {
    for (auto& [to, conditions] : ways) {
      if (!Holds(conditions)) continue;
      // UseUp runs before the comparison, so a trigger restarts the present state. Without one, a
      // way back to the present state is passed over; otherwise an `any` whose condition goes on
      // holding would restart it each frame.
      if (!UseUp(conditions) && to == now) continue;
      Enter(layer, to);
      return true;
    }
    return false;
  };
  const AnimatorState* state = States(layer).Find(now);
  // Ways out of every state come before the state's own, and a layer takes one at most in a frame.
  if (!take(layer == 0 ? controller->any : controller->layers[layer - 1].any) && state) take(state->next);
}

void Animator::Advance(float seconds) {
  Prepare();
  if (!controller) return;
  if (rig_.Refresh()) // another model: its clips go on where those of the last one were
    for (Playing& playing : layers_) playing.at = playing.at ? rig_.Like(playing.at) : Playhead();
  struct Passed {
    Playhead kept; // with the names of its events
    std::vector<std::string_view> events;
    unsigned entry;
    bool ended;
  };
  std::vector<Passed> passed(layers_.size());
  for (int i = 0; i < int(layers_.size()); ++i) {
    // Layers choose in order: a trigger used by layer 0 no longer holds when layer 1 looks.
    Choose(i);
    Playing& playing = layers_[i];
    const AnimatorState* state = States(i).Find(playing.state);
    if (!state) continue;
    playing.at.speed = state->speed * speed;
    // A playhead without a clip reports its end at once, so a state whose clip is missing still
    // passes on to its `then`.
    passed[i].ended = !playing.at.Advance(seconds, passed[i].events);
    passed[i].entry = playing.entries;
    passed[i].kept = playing.at;
    // A layer without weight keeps its time and transitions but stays silent.
    if (playing.weight <= 0) passed[i].events.clear();
  }
  // Only the posing is left out when nobody looks; time, transitions and events go on.
  if (rig_.Seen()) {
    rig_.Rest();
    for (size_t i = 0; i < layers_.size(); ++i) {
      const auto* parts = i > 0 ? &controller->layers[i - 1].parts : nullptr;
      rig_.Lay(layers_[i].at, layers_[i].weight, parts && !parts->empty() ? parts : nullptr);
    }
    rig_.Show(seconds);
  }
  // Handlers of events may exchange the controller or enter states. Holding the old one keeps its
  // address from being used again, so comparing pointers is enough.
  const Controller present = controller;
  for (size_t i = 0; i < passed.size(); ++i) {
    // The controller is compared first, because another one may have fewer layers than the index.
    const auto same = [&] { return controller == present && layers_[i].entries == passed[i].entry; };
    Motions::Tell(Object(), passed[i].events, same);
    // A state entered by a handler wins over `then`.
    if (!passed[i].ended || !same()) continue;
    const AnimatorState* state = States(int(i)).Find(layers_[i].state);
    if (state && !state->then.empty()) Enter(int(i), state->then);
  }
}

} // namespace ember
