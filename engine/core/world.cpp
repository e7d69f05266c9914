/*
 * Runs the world frame by frame: Frame advances the clock, then calls the systems step by step
 * and, between them, the components' callbacks from one list of objects per slot. A component gets
 * slot callbacks only once it has started. Ended objects and removed components wait in lists
 * until RemoveEnded, so memory stays valid while callbacks run. A scene change comes after that,
 * near the end of the frame.
 */
#include "engine/core/world.h"
#include "engine/core/guard.h"
#include "engine/core/routine.h"
#include "engine/core/timed.h"
#include "engine/core/type_name.h"
#include <cassert>

namespace ember {
namespace {
World* running = nullptr;
} // namespace

EmptyReference::EmptyReference(const std::type_info& type)
    : std::runtime_error("an empty reference to " + World::NameOf(type) + " was used") {}

World::World() {
  assert(!running);
  running = this;
  persistent_ = std::make_unique<SceneObject>(*this, "Persistent");
  scene_ = std::make_unique<SceneObject>(*this, "Scene");
  persistent_->UpdateActive();
  scene_->UpdateActive();
}

World::~World() {
  // From here on Manager gives null instead of making a new object for a callback that asks during
  // the teardown.
  tearingDown_ = true;
  for (auto* root : {&scene_, &persistent_}) {
    (*root)->MarkSilent(true);
    (*root)->SetActive(false);
    (*root)->EndAll();
  }
  // Runs the last OnDestroy callbacks while both roots and the systems still exist.
  RemoveEnded();
  scene_.reset();
  persistent_.reset();
  while (!systems_.empty()) systems_.pop_back(); // the last may still need the first
  DeliverLog();                                  // what its threads said last is not for the next world
  running = nullptr;
}

World& World::Get() {
  assert(running);
  return *running;
}

std::string World::NameOf(const std::type_info& type) {
  const std::string name = TypeName(type);
  // Without a colon rfind gives npos, and npos + 1 is 0, so the whole name stays.
  return name.substr(name.rfind(':') + 1);
}

Component* World::FindManager(bool (*is)(Component&), const std::type_info& type) {
  std::vector<Component*> all;
  // The persistent root is searched first, so a manager that survives scene changes wins over one
  // in the scene. A root is null while it is being destroyed.
  for (SceneObject* root : {persistent_.get(), scene_.get()})
    if (root)
      root->Walk(true, [&](const SceneObject& object) {
        for (auto& component : object.Components())
          if (is(*component) && !component->Ended()) all.push_back(component.get());
        return true;
      });
  if (all.empty()) return nullptr;
  if (all.size() > 1) LogError("场景出现多个单例实例：" + NameOf(type) + "，请修复该问题，否则会造成不可预估的后果");
  for (size_t i = all.size() - 1; i > 0; --i) {
    SceneObject& object = all[i]->Object();
    if (all[0]->Object().IsBelow(object)) object.Remove(*all[i]); // the first must stay
    else object.Destroy();
  }
  return all[0];
}

// ---- a frame ----

void World::Frame(double realSeconds) {
  const int fixedSteps = clock.Advance(realSeconds);
  DeliverLog();
  RunStep(Step::Input);
  RunStarts();
  for (int i = 0; i < fixedSteps; ++i) {
    RunSlot(Slot::Fixed);
    RunStep(Step::Fixed);
  }
  RunStep(Step::Agents);
  RunSlot(Slot::Frame);
  RunStep(Step::Frame);
  RunStep(Step::Timers);
  RunStep(Step::Routines);
  RunStep(Step::Tweens);
  RunStep(Step::Clips);
  RunSlot(Slot::Late);
  RunStep(Step::Late);
  RunStep(Step::EndOfFrame);
  RemoveEnded();
  // A scene that comes in here is laid out and drawn once before RunStarts reaches its components
  // in the next frame.
  ChangeScene();
  RunStep(Step::Removal);
  RunStep(Step::Layout);
  RunStep(Step::Draw);
}

void World::RunStep(Step step) {
  auto& systems = inStep_[int(step)];
  // By index, because a step may make a system that joins this same list; it is then called in
  // this step too.
  for (size_t i = 0; i < systems.size(); ++i) {
    System& system = *systems[i];
    const Timed timed(typeid(system));
    try {
      system.OnStep(step);
    } catch (...) { LogException(NameOf(typeid(system))); }
  }
}

void World::RunStarts() {
  for (size_t i = 0; i < starts_.size(); ++i) { // starting one may bring others
    // A copy, since OnStart may add to starts_ and move its elements.
    Ref<Component> component = starts_[i];
    if (!component.Hears() || !component->running_ || component->started_) continue;
    Component& starting = *component; // it may end itself, but stays until the end of the frame
    starting.started_ = true;
    Join(starting.Object(), starting.type_->slots);
    const Timed timed(typeid(starting));
    Guard(starting, "OnStart", [&] { starting.OnStart(); });
  }
  // What hangs below something that has ended may still be taken out; it starts then.
  std::erase_if(starts_, [](auto& component) { return !component || !component->running_ || component->started_; });
}

// Enters the object once in the list of each slot whose bit is set: slots 5 means lists 0 and 2.
// slotPlaces_ remembers the index there, and a negative one means it isn't in that list.
void World::Join(SceneObject& object, unsigned slots) {
  for (int slot = 0; slot < SlotCount; ++slot)
    if (slots >> slot & 1 && object.slotPlaces_[slot] < 0) {
      object.slotPlaces_[slot] = int(slots_[slot].size());
      slots_[slot].push_back(&object);
    }
}
void World::Leave(SceneObject& object) {
  for (int slot = 0; slot < SlotCount; ++slot)
    if (int& place = object.slotPlaces_[slot]; place >= 0) {
      // Emptied, not erased: the other objects' places stay right, and a RunSlot under way doesn't
      // skip anyone.
      slots_[slot][place] = nullptr;
      place = -1;
    }
}

void World::RunSlot(Slot slot) {
  static constexpr void (Component::*Callbacks[])() = {&Component::OnFixed, &Component::OnFrame, &Component::OnLate};
  static constexpr const char* Names[] = {"OnFixed", "OnFrame", "OnLate"};
  auto& objects = slots_[int(slot)];
  const unsigned bit = 1u << int(slot);
  // The count is taken beforehand, so objects that join during the run wait for the next one. The
  // list may grow meanwhile, hence the index.
  for (size_t i = 0, count = objects.size(); i < count; ++i) {
    SceneObject* object = objects[i];
    if (!object) continue;
    // Size and silence are asked anew each time, since a callback may add components or silence
    // the object.
    for (size_t c = 0; c < object->components_.size() && !object->Silent(); ++c) {
      Component& component = *object->components_[c];
      if (!(component.type_->slots & bit) || !component.running_ || !component.started_) continue;
      const Timed timed(typeid(component));
      Guard(component, Names[int(slot)], [&] { (component.*Callbacks[int(slot)])(); });
    }
  }
  // Close the gaps that objects left.
  size_t kept = 0;
  for (SceneObject* object : objects)
    if (object) {
      // Whoever moves up must learn its new place, or Leave would empty another's. From A, gap, C
      // the object C goes from place 2 to 1.
      object->slotPlaces_[int(slot)] = int(kept);
      objects[kept++] = object;
    }
  objects.resize(kept);
}

void World::RemoveEnded() {
  const Timed timed("removal");
  std::vector<std::unique_ptr<SceneObject>> gone; // all memory stays until the last callback has run
  while (!ended_.empty() || !removed_.empty()) {  // which may end more
    // Takes the whole list out first, so that callbacks can add to removed_ without disturbing
    // this loop; the outer loop picks up what they add.
    for (auto& [object, component] : std::exchange(removed_, {})) {
      // Whoever was never created gets no OnDestroy.
      if (component->created_) Guard(*component, "OnDestroy", [&, gone = component] { gone->OnDestroy(); });
      std::erase_if(object->components_, [&, gone = component](auto& c) { return c.get() == gone; });
    }
    for (auto& object : std::exchange(ended_, {})) {
      object->EndAll();
      gone.push_back(std::move(object));
    }
  }
}

// ---- scenes ----

void SceneLoad::Activate() {
  if (activate_) return;
  activate_ = true;
  World::Get().SilenceScene();
}
void World::SilenceScene() { scene_->MarkSilent(true); }

Ref<SceneLoad> World::LoadScene(std::function<std::unique_ptr<SceneObject>()> build, bool activate) {
  activate |= load_ && load_->activate_; // the present scene is silent already and can't go on
  // Replaces a load that is still waiting; its scene is then never built.
  load_ = std::make_unique<SceneLoad>();
  load_->build_ = std::move(build);
  if (activate) load_->Activate();
  return load_.get();
}

void World::ChangeScene() {
  if (!load_) return;
  // Only counts frames, a tenth each up to 0.9. The real building is done in one go below, and an
  // activated load doesn't wait for the count.
  load_->progress_ = std::min(0.9f, load_->progress_ + 0.1f);
  if (!load_->activate_) return;
  // Taken out of load_ first, so that a LoadScene called from the callbacks below is kept for a
  // later frame.
  auto load = std::move(load_);
  std::unique_ptr<SceneObject> next;
  try {
    next = load->build_();
  } catch (...) { LogException("loading a scene"); }
  // If building failed an empty scene takes its place, so there is a scene in any case and the
  // load still gets done.
  if (!next) next = std::make_unique<SceneObject>(*this, "Scene");

  tearingDown_ = true;
  scene_->SetActive(false);
  scene_->EndAll();
  RemoveEnded();
  scene_.reset();
  tearingDown_ = false;

  // The new scene is in place and tearingDown_ is off before it becomes active, so its callbacks
  // can have managers made in it.
  scene_ = std::move(next);
  scene_->UpdateActive();
  sceneLoaded(*scene_);
  load->progress_ = 1;
  load->done_ = true;
  doneLoad_ = std::move(load); // so that whoever watches it can see the end
}

// ---- the application ----

template <class Call> void World::Tell(const char* callback, const Call& call) {
  // Gathered before the first call, because callbacks may change the tree. Each is checked again
  // just before its turn, as an earlier one may have ended it.
  std::vector<Ref<Component>> all;
  for (SceneObject* root : {persistent_.get(), scene_.get()})
    for (Component* component : root->GetAllBelow<Component>()) all.push_back(component);
  for (auto& reference : all) {
    if (!reference.Hears() || !reference->running_) continue;
    Guard(*reference, callback, [&] { call(*reference); });
  }
}
void World::SetFocus(bool focus) {
  Tell("OnFocus", [=](Component& component) { component.OnFocus(focus); });
}
void World::SetPaused(bool paused) {
  Tell("OnPause", [=](Component& component) { component.OnPause(paused); });
}

} // namespace ember
