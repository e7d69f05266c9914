#include "engine/physics/physics.h"
#include "engine/input/input.h"
#include "engine/nav/nav.h"
#include "engine/physics/solid.h"
#include "engine/world/camera.h"

namespace ember {

COMPONENT(Collider)
COMPONENT(Body)

namespace {
constexpr float TapLength = 500;
constexpr float LongestFlight = 5; // in a frame; farther means that it was put somewhere else

Solid SolidOf(const Collider& collider) {
  const mat4& place = collider.Where().Matrix();
  Solid solid;
  solid.center = vec3(place * vec4(collider.center, 1));
  if (collider.shape == ColliderShape::Box) {
    solid.axisCount = 3;
    for (int i = 0; i < 3; ++i) solid.axes[i] = vec3(place[i]) * (collider.size[i] * 0.5f);
    return solid;
  }
  const float wide = std::max(glm::length(vec3(place[0])), glm::length(vec3(place[2])));
  const float high = glm::length(vec3(place[1]));
  if (collider.shape == ColliderShape::Sphere) {
    solid.skin = collider.radius * std::max(wide, high);
    return solid;
  }
  solid.skin = collider.radius * wide;
  solid.axisCount = 1;
  if (high > 0) solid.axes[0] = vec3(place[1]) / high * std::max(0.f, collider.height * 0.5f * high - solid.skin);
  return solid;
}
// Calls every component on the object that implements Handler.
template <class Handler, class Call> void Tell(SceneObject& object, const char* callback, const Call& call) {
  for (size_t i = 0; i < object.Components().size(); ++i) {
    Component& component = *object.Components()[i];
    auto* handler = component.Running() ? dynamic_cast<Handler*>(&component) : nullptr;
    if (handler) try {
        call(*handler);
      } catch (...) { LogException(callback); }
  }
}
bool On(const Collider& collider, uint32_t layers) { return layers >> collider.Object().layer & 1; }
} // namespace

Physics::Physics() { Use<Input>(); } // whose step comes first

void Physics::OnStep(Step step) { step == Step::Input ? FindTaps() : FindContacts(); }

void Collider::OnEnable() {
  auto& physics = Use<Physics>();
  place_ = int(physics.colliders_.size());
  physics.colliders_.push_back(this);
  number_ = ++physics.lastNumber_;
  isNew_ = true;
}
void Collider::OnDisable() {
  auto& colliders = Use<Physics>().colliders_;
  colliders.back()->place_ = place_;
  colliders[place_] = colliders.back();
  colliders.pop_back();
}

std::vector<RayHit> Physics::HitAll(const Ray& ray, float length, uint32_t layers) const {
  std::vector<RayHit> hits;
  for (Collider* collider : colliders_)
    if (On(*collider, layers))
      if (const auto distance = Enter(SolidOf(*collider), ray.from, ray.direction); distance && *distance <= length)
        hits.push_back({collider, *distance, ray.At(*distance)});
  std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
  return hits;
}
std::optional<RayHit> Physics::Hit(const Ray& ray, float length, uint32_t layers) const {
  const auto hits = HitAll(ray, length, layers);
  return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<Ref<Collider>> Physics::Within(vec3 center, float radius, uint32_t layers) const {
  Solid ball;
  ball.center = center;
  ball.skin = radius;
  std::vector<Ref<Collider>> found;
  for (Collider* collider : colliders_)
    if (On(*collider, layers) && Meet(ball, SolidOf(*collider))) found.push_back(collider);
  return found;
}

void Physics::FindTaps() {
  const auto& input = Use<Input>();
  if (!input.Pressed() && !input.Released()) return;
  Ref<Collider> under;
  if (const auto camera = Camera::Main())
    if (const auto hit = Hit(camera->ToRay(input.Position()), TapLength)) under = hit->collider;
  if (input.Pressed()) {
    pressed_ = under;
    return;
  }
  if (under && under == pressed_)
    Tell<TapHandler>(under->Object(), "OnTap", [](TapHandler& handler) { handler.OnTap(); });
  pressed_ = nullptr;
}

void Physics::FindContacts() {
  struct Moving {
    Collider* collider;
    Solid solid; // where it was
    vec3 way;
    float reach;
  };
  std::vector<Moving> all;
  all.reserve(colliders_.size());
  for (Collider* collider : colliders_) {
    Moving moving{collider, SolidOf(*collider), vec3(0), 0};
    const vec3 now = moving.solid.center;
    if (!std::exchange(collider->isNew_, false) && glm::distance(now, collider->before_) <= LongestFlight) {
      moving.way = now - collider->before_;
      moving.solid.center = collider->before_;
    }
    collider->before_ = now;
    moving.reach = moving.solid.Reach() + glm::length(moving.way);
    if (const size_t count = collider->Object().Components().size(); count != collider->components_) {
      collider->components_ = count;
      collider->heard_ = collider->Get<ContactHandler>() != nullptr;
    }
    all.push_back(moving);
  }

  struct Meeting {
    Ref<Collider> a, b;
    float distance;
  };
  std::vector<uint64_t> meetings;
  std::vector<Meeting> news;
  for (const Moving& a : all) {
    if (!a.collider->heard_) continue;
    for (const Moving& b : all) {
      if (b.collider->heard_ && b.collider->number_ < a.collider->number_) continue; // found from its side
      const vec3 gap = b.solid.center - a.solid.center;
      const float reach = a.reach + b.reach, distance = glm::dot(gap, gap);
      if (distance > reach * reach || (!a.collider->trigger && !b.collider->trigger)) continue;
      if (&a.collider->Object() == &b.collider->Object() || !Meet(a.solid, b.solid, a.way - b.way)) continue;
      const auto [low, high] = std::minmax(a.collider->number_, b.collider->number_);
      meetings.push_back(uint64_t(low) << 32 | high);
      if (!std::binary_search(meetings_.begin(), meetings_.end(), meetings.back()))
        news.push_back({a.collider, b.collider, distance});
    }
  }
  std::sort(meetings.begin(), meetings.end());
  meetings_ = std::move(meetings);

  std::stable_sort(news.begin(), news.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
  const auto tell = [](const Ref<Collider>& to, const Ref<Collider>& of) {
    if (to && of && to->Running() && of->Running()) // an earlier contact may have ended it
      Tell<ContactHandler>(to->Object(), "OnContact", [&](ContactHandler& handler) {
        if (of) handler.OnContact(*of);
      });
  };
  for (auto& [a, b, distance] : news) {
    tell(a, b);
    tell(b, a);
  }
}

void Body::OnFixed() {
  if (glm::dot(velocity, velocity) < 1e-4f) return;
  const vec3 way = velocity * Clock::FixedStep;
  if (auto* agent = Get<Agent>()) agent->Shift(way);
  else Where().SetPosition(Where().Position() + way);
  velocity *= std::exp(-drag * Clock::FixedStep);
}

} // namespace ember
