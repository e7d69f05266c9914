// Flecks aren't simulated: where each one is follows from its number and the age of the effect. So an effect can be
// stopped, resumed or skipped at any moment, and costs nothing while nobody sees it.
#include "engine/world/particles.h"
#include "engine/content/content.h"
#include "engine/core/color.h"
#include "engine/core/random.h"
#include "engine/core/save_graph.h"
#include "engine/render/noise.h"
#include "engine/ui/canvas.h"
#include "engine/ui/particle_graphic.h"
#include "engine/world/stage.h"

namespace ember {
COMPONENT(Particles)

namespace {

constexpr float Forever = 1e9f;
constexpr float SizeInWindows = 100; // their unit is a pixel

std::shared_ptr<const ParticleEffect> Prepare(ParticleEffect effect) {
  const auto linear = [](const std::vector<std::string>& texts) {
    std::vector<vec4> colors;
    for (const std::string& text : texts) {
      const vec4 color = ReadColor(text);
      colors.emplace_back(vec3(color) * vec3(color), color.a);
    }
    return colors;
  };
  for (Emitter& emitter : effect.emitters) {
    emitter.linear = linear(emitter.colors.empty() ? Emitter().colors : emitter.colors);
    emitter.linearTints = linear(emitter.tints);
  }
  return std::make_shared<const ParticleEffect>(std::move(effect));
}

std::shared_ptr<const ParticleEffect> Load(const std::string& name) {
  const auto bytes = Use<Content>().Read((name.find('/') == name.npos ? "effects/" : "") + name + ".effect");
  auto effect = bytes ? GraphFromBytes<ParticleEffect>(*bytes) : nullptr;
  return effect ? Prepare(std::move(*effect)) : nullptr;
}

} // namespace

float ParticleEffect::Longest() const {
  float longest = 0;
  for (const Emitter& emitter : emitters) longest = std::max(longest, emitter.delay + emitter.life.y);
  return longest;
}

void Particles::SetEffect(const std::string& name) {
  if (name == effect && loaded_ && !name.empty()) return;
  effect = name;
  loaded_ = name.empty() ? nullptr : Load(name);
  if (playing_) Begin();
}

void Particles::SetEffect(ParticleEffect made) {
  effect.clear();
  loaded_ = Prepare(std::move(made));
  if (playing_) Begin();
}

void Particles::OnCreate() {
  flat_ = Object().GetAbove<Canvas>() != nullptr;
  if (flat_) Object().GetOrAdd<ParticleGraphic>();
  if (!loaded_ && !effect.empty()) loaded_ = Load(effect);
  seed_ = lookRandom.Float(0, 100);
}
void Particles::OnEnable() {
  if (!flat_) Use<Stage>().particles.Enter(*this);
  if (playOnStart) Begin();
}
void Particles::OnDisable() {
  if (!flat_) Use<Stage>().particles.Leave(*this);
  playing_ = paused_ = false;
}

template <class Call> void Particles::All(const Call& call) {
  for (Particles* one : Object().GetAllBelow<Particles>()) call(*one);
}
void Particles::Begin() {
  age_ = 0;
  end_ = loaded_ && loaded_->length > 0 ? loaded_->length : Forever;
  playing_ = loaded_ != nullptr;
  paused_ = false;
  way_.clear();
}
void Particles::Play() {
  All([](Particles& one) {
    if (!one.playing_ || one.age_ > one.end_) one.Begin();
    one.paused_ = false;
  });
}
void Particles::Stop() {
  All([](Particles& one) { one.end_ = std::min(one.end_, one.age_); });
}
void Particles::Clear() {
  All([](Particles& one) { one.playing_ = one.paused_ = false; });
}
void Particles::Pause() {
  All([](Particles& one) { one.paused_ = true; });
}
void Particles::Restart() {
  All([](Particles& one) { one.Begin(); });
}

void Particles::OnFrame() {
  if (!playing_ || paused_) return;
  const Clock& clock = InWorld().clock;
  age_ += (flat_ ? clock.UnscaledDelta() : clock.Delta()) * speed; // windows move on while the game stands still
  const float longest = loaded_->Longest();
  if (age_ > end_ + longest) playing_ = false;
  if (way_.empty() || way_.back().first < age_) way_.emplace_back(age_, vec3(0));
  way_.back().second = Where().Position(); // the last step while time stands still
  while (way_.size() > 1 && way_[1].first < age_ - longest) way_.pop_front();
}

vec3 Particles::Began(float age) const {
  const auto after =
      std::lower_bound(way_.begin(), way_.end(), age, [](auto& step, float t) { return step.first < t; });
  if (after == way_.begin() || after == way_.end()) return after == way_.end() ? Where().Position() : after->second;
  const auto before = std::prev(after);
  return glm::mix(before->second, after->second, (age - before->first) / (after->first - before->first));
}

void Particles::Collect(std::vector<Fleck>& flecks) const {
  if (!playing_ || !loaded_) return;
  float number = seed_;
  for (const Emitter& emitter : loaded_->emitters) Collect(emitter, ++number, flecks);
}

void Particles::Collect(const Emitter& emitter, float seed, std::vector<Fleck>& flecks) const {
  const mat4& place = Where().Matrix();
  const float whole = size.value_or(flat_ ? SizeInWindows : 1);
  const float scale = whole * glm::length(vec3(place[0]));
  const float age = age_ - emitter.delay,
              last = std::min(end_ - emitter.delay, emitter.length > 0 ? emitter.length : Forever);
  const mat3 aim = glm::mat3_cast(LookRotation(emitter.direction));
  const auto fleck = [&](int number, float born) {
    const float n = float(number) * .37f;
    const auto random = [&](float what) { return Hash(n, seed, what); };
    const auto within = [&](vec2 range, float what) { return glm::mix(range.x, range.y, random(what)); };
    const float t = age - born, life = within(emitter.life, 1);
    if (t < 0 || t >= life) return;
    const float part = t / life;
    // On a ball's cap round the direction, evenly.
    const float lean = glm::radians(emitter.spread) * std::sqrt(random(2)), round = random(3) * 6.2832f;
    const vec3 way = aim * vec3(std::sin(lean) * std::cos(round), std::sin(lean) * std::sin(round), std::cos(lean));
    const float flown = emitter.drag > 0 ? (1 - std::exp(-emitter.drag * t)) / emitter.drag : t;
    vec3 at = emitter.from + emitter.area * (vec3(random(4), random(5), random(6)) * 2.f - 1.f) +
              way * (within(emitter.speed, 7) * flown) + emitter.pull * (t * t / 2);
    at.x += emitter.sway * std::sin(t * 3 + random(8) * 6.3f);
    const float big = glm::mix(emitter.size.x, emitter.size.y, part) * (1 + emitter.vary * (random(9) * 2 - 1));
    const float color = part * float(emitter.linear.size() - 1);
    const size_t first = std::min(size_t(color), emitter.linear.size() - 1);
    vec4 tint = glm::mix(emitter.linear[first], emitter.linear[std::min(first + 1, emitter.linear.size() - 1)],
                         color - float(first));
    if (const auto& tints = emitter.linearTints; !tints.empty())
      tint *= tints[std::min(size_t(random(12) * float(tints.size())), tints.size() - 1)];
    vec3 world(place * vec4(at * whole, 1));
    if (emitter.trail) world += Began(born + emitter.delay) - vec3(place[3]);
    flecks.push_back({.place = world,
                      .size = big * scale,
                      .color = tint,
                      .turn = glm::radians(within(emitter.turn, 10) + within(emitter.spin, 11) * t),
                      .shape = float(emitter.shape),
                      .glow = emitter.glow,
                      .lying = float(emitter.lying)});
  };
  if (last >= 0)
    for (int i = 0; i < emitter.burst; ++i) fleck(-1 - i, 0);
  if (emitter.rate <= 0) return;
  const int from = std::max(0, int(std::ceil((age - emitter.life.y) * emitter.rate)));
  const int to = int(std::floor(std::min(age, last) * emitter.rate));
  for (int i = from; i <= to; ++i) fleck(i, float(i) / emitter.rate);
}

} // namespace ember
