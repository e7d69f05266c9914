/*
 * Keeps the tree of scene objects and the life of the components on them, from OnAttach to
 * OnDestroy. Parents own their children; Adopt, SetParent and Detach move that ownership about. A
 * change of what is active goes through UpdateActive, which collects the objects concerned and
 * then has Create and Switch tell their components. Callbacks may change the tree at will, so the
 * code holds Refs across them, sets its state before calling and checks again afterwards. Ended
 * things are handed to the world's rows instead of being freed on the spot.
 */
#include "engine/core/object.h"
#include "engine/core/guard.h"
#include "engine/core/routine.h"
#include "engine/core/timed.h"
#include "engine/core/type_name.h"
#include <cstdio>
#include <cstdlib>

namespace ember {
namespace {

// Made on first use, so that components can register while the statics of other files are being
// initialised. The keys are views, so the names must last as long as the map.
std::unordered_map<std::string_view, ComponentType>& Registered() {
  static std::unordered_map<std::string_view, ComponentType> types;
  return types;
}

} // namespace

// The address stays good when more types register, as the map doesn't move its entries and none
// are erased. Components keep it in `type_`.
const ComponentType* FindComponentType(std::string_view name) {
  auto found = Registered().find(name);
  return found == Registered().end() ? nullptr : &found->second;
}
// Templates couldn't tell two of one name apart: the program doesn't even start.
void RegisterComponent(std::string_view name, const ComponentType& type) {
  const auto [present, isNew] = Registered().try_emplace(name, ComponentType{name, type.make, type.slots, type.each});
  if (isNew) return;
  const auto fullName = [](const Component& one) { return TypeName(typeid(one)); };
  // Makes one component of each type just to learn their full names. _Exit then leaves without
  // running destructors.
  std::fprintf(stderr, "Two components have one name: %s and %s.\n", fullName(*present->second.make()).c_str(),
               fullName(*type.make()).c_str());
  std::_Exit(1);
}

// ---- components ----

World& Component::InWorld() const { return object_->InWorld(); }

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  // Enabled is only a wish: Switch also looks at the object and at whether the component was
  // created, and so must run after the flag is set.
  object_->Switch(*this, enabled);
}

Component& SceneObject::Add(const ComponentType& type) {
  auto made = type.make();
  Component& component = *made;
  // Object and type must be in place before OnAttach, which may already ask for them. The
  // reference outlives the move into the row, as the row holds pointers.
  component.object_ = this;
  component.type_ = &type;
  components_.push_back(std::move(made));
  component.OnAttach();
  TellPlacement();
  // On an inactive object the component waits; UpdateActive creates and switches it on later.
  if (active_) {
    Create(component);
    Switch(component, true);
  }
  return component;
}

void SceneObject::Remove(Component& component) {
  if (component.Ended() || component.object_ != this) return;
  // OnDisable may itself remove this component or end its object; the Ref then turns empty and the
  // rest is skipped.
  const Ref<Component> ours = &component;
  Switch(component, false);
  if (!ours) return; // its last callback has done it
  component.StopRoutines();
  component.EndLife();
  TellPlacement();
  // Not erased from the row before the frame's end: someone may be walking it. What ends as a whole needs no more.
  if (!Silent()) world_.removed_.push_back({this, &component});
}

void SceneObject::Create(Component& component) {
  if (component.created_ || component.Ended()) return;
  // Set before the callback, so that OnCreate can't run twice, neither when it leads back here nor
  // after it has failed.
  component.created_ = true;
  Guard(component, "OnCreate", [&] { component.OnCreate(); });
}

// Brings `running_` in line with what it should be and tells the component.
void SceneObject::Switch(Component& component, bool on) {
  // Runs only when all of this holds, so callers may ask for `true` freely: a hidden object or a
  // disabled component simply stays off.
  on = on && active_ && component.enabled_ && component.created_ && !component.Ended();
  if (on == component.running_) return;
  // Changed before any callback, so that a call from within one compares with the new state and
  // doesn't repeat it.
  component.running_ = on;
  if (!on) return Guard(component, "OnDisable", [&] { component.OnDisable(); });
  // One that has started before joins its slots again at once; a new one is put in line for its
  // start.
  if (component.started_) world_.Join(*this, component.type_->slots);
  else world_.starts_.push_back(&component);
  Guard(component, "OnEnable", [&] { component.OnEnable(); });
}

// ---- objects ----

SceneObject::SceneObject(World& world, std::string name) : name(std::move(name)), world_(world) {}
SceneObject::~SceneObject() = default;

void SceneObject::SetActive(bool active) {
  if (activeSelf_ == active) return;
  activeSelf_ = active;
  if (parent_) parent_->TellPlacement();
  UpdateActive();
}

void SceneObject::TellPlacement() const {
  if (transform.GetPlacement()) transform.GetPlacement()->Rearranged();
}

// Stops where nothing changes, since a child's state depends only on its own flag and on its
// parent's. If a hidden branch lies below an object that is switched on, the branch stays as it
// is. Parents enter `changed` before their children.
void SceneObject::MarkActive(bool above, std::vector<Ref<SceneObject>>& changed) {
  const bool active = above && activeSelf_;
  if (active == active_) return;
  active_ = active;
  changed.push_back(this);
  for (auto& child : children_) child->MarkActive(active, changed);
}

void SceneObject::UpdateActive() {
  std::vector<Ref<SceneObject>> changed;
  // Without a parent, just the two roots of the world count as active. A tree that is still being
  // built, or has been detached, is therefore off.
  MarkActive(parent_ ? parent_->active_ : this == world_.persistent_.get() || this == world_.scene_.get(), changed);
  // All that changed went the same way as this object, so its own state tells whether routines
  // have to stop.
  if (!changed.empty() && !active_) Use<Routines>().StopInactive();
  // Callbacks may add, hide or end anything, so every step walks references and asks again.
  const auto each = [&](const auto& visit) {
    // Reads the size anew each round, as a callback may add components, and tests the Ref each
    // time, as it may end the object.
    for (auto& object : changed)
      for (size_t i = 0; object && i < object->components_.size(); ++i) visit(*object, *object->components_[i]);
  };
  each([](SceneObject& object, Component& component) {
    if (!object.active_) object.Switch(component, false);
  });
  // Each pass covers all objects before the next begins, so in OnEnable a component can count on
  // the others that appear with it having had their OnCreate.
  each([](SceneObject& object, Component& component) { object.Create(component); });
  each([](SceneObject& object, Component& component) { object.Switch(component, true); });
  // Last, so that objects leave the world after their components have heard OnDisable. One that a
  // callback has made active again stays.
  for (auto& object : changed)
    if (object && !object->active_) world_.Leave(*object);
}

SceneObject* SceneObject::Child(int place) const {
  return place >= 0 && place < ChildCount() ? children_[place].get() : nullptr;
}
// Returns Refs rather than the row itself, so that a caller can go on walking while children are
// added, moved or ended.
std::vector<Ref<SceneObject>> SceneObject::Children() const {
  std::vector<Ref<SceneObject>> all;
  for (auto& child : children_) all.push_back(child.get());
  return all;
}

SceneObject& SceneObject::AddChild(std::string name) {
  return Adopt(std::make_unique<SceneObject>(world_, std::move(name)));
}
SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> child) {
  SceneObject& object = *child;
  object.parent_ = this;
  object.transform.Hang(&transform);
  object.transform.SetPlaced();
  object.transform.Moved();
  children_.push_back(std::move(child));
  // Silence belongs to a whole tree; one that joins takes over that of its new parent.
  if (object.Silent() != Silent()) object.MarkSilent(Silent());
  object.TellPlacement();
  TellPlacement();
  // Must come last: it runs callbacks, and they should find parent, transform and place in the row
  // settled.
  object.UpdateActive();
  return object;
}

// Hands ownership to the caller. It leaves the active state and the transform alone, so whoever
// calls it must settle those.
std::unique_ptr<SceneObject> SceneObject::Detach() {
  if (!parent_) return nullptr;
  auto& siblings = parent_->children_;
  auto place = std::find_if(siblings.begin(), siblings.end(), [&](auto& child) { return child.get() == this; });
  // Taken out before the erase, which would otherwise destroy the object.
  auto self = std::move(*place);
  siblings.erase(place);
  parent_->TellPlacement();
  parent_ = nullptr;
  return self;
}

void SceneObject::SetParent(SceneObject& parent, bool keepWorld) {
  if (parent_ == &parent) {
    // Under the same parent nothing moves; without `keepWorld` the local pose is still reset, just
    // as with a new parent.
    if (!keepWorld) transform.Reset();
    return;
  }
  if (!parent_ || parent.IsBelow(*this)) // it has ended, is a root, or would hang on itself
    return LogError(Path() + " can't move below " + parent.Path());
  // Must be taken before the move, while the old parent still has its part in it.
  const Transform::Pose pose = transform.InWorld();
  auto self = Detach();
  parent_ = &parent;
  parent.children_.push_back(std::move(self));
  transform.SetParent(&parent.transform, keepWorld ? &pose : nullptr);
  if (Silent() != parent.Silent()) MarkSilent(parent.Silent());
  TellPlacement();
  parent.TellPlacement();
  UpdateActive();
}

int SceneObject::Place() const {
  if (!parent_) return 0;
  const auto& siblings = parent_->children_;
  return int(std::find_if(siblings.begin(), siblings.end(), [&](auto& child) { return child.get() == this; }) -
             siblings.begin());
}
void SceneObject::SetPlace(int place) {
  if (!parent_) return;
  auto& siblings = parent_->children_;
  const auto from = siblings.begin() + Place();
  const auto to = siblings.begin() + std::clamp(place, 0, int(siblings.size()) - 1);
  // Shifts those in between by one: in a b c d, moving a to 2 gives b c a d, and moving d to 1
  // gives a d b c. The place is clamped, so too large a number means the end.
  if (from < to) std::rotate(from, from + 1, to + 1);
  else std::rotate(to, from, from + 1);
  parent_->TellPlacement();
}
void SceneObject::MoveLast() { SetPlace(parent_ ? parent_->ChildCount() - 1 : 0); }

// An object counts as below itself, which keeps SetParent from hanging it on itself.
bool SceneObject::IsBelow(const SceneObject& other) const {
  for (const SceneObject* object = this; object; object = object->parent_)
    if (object == &other) return true;
  return false;
}
// Leaves out the root: Deck below Ship below the scene is "Ship/Deck".
std::string SceneObject::Path() const { return parent_ && parent_->parent_ ? parent_->Path() + "/" + name : name; }
void SceneObject::Survive() { SetParent(world_.Persistent()); }

// Tries each child of a fitting name, so for "a/b" a first a without a b doesn't hide a second one
// that has it.
SceneObject* SceneObject::Child(std::string_view path) const {
  const size_t slash = path.find('/');
  for (auto& child : children_)
    if (child->name == path.substr(0, slash))
      if (SceneObject* found = slash == path.npos ? child.get() : child->Child(path.substr(slash + 1))) return found;
  return nullptr;
}
// A path that starts right here wins over one deeper down; after that the children are searched in
// order, each with all that is below it.
SceneObject* SceneObject::Find(std::string_view path) const {
  if (SceneObject* found = Child(path)) return found;
  for (auto& child : children_)
    if (SceneObject* found = child->Find(path)) return found;
  return nullptr;
}

void SceneObject::MarkSilent(bool silent) {
  SetSilent(silent);
  for (auto& component : components_) component->SetSilent(silent);
  for (auto& child : children_) child->MarkSilent(silent);
}

void SceneObject::Destroy() {
  if (Ended() || !parent_) return;
  Ref<SceneObject> self = this;
  // Runs OnDisable while the object still hangs in the tree, so that callbacks can look around.
  SetActive(false);
  if (!self) return; // a callback ended it already
  MarkSilent(true);
  for (auto& component : components_) component->EndLife();
  EndLife();
  // The world takes over ownership, so the object isn't freed while its own methods may still be
  // running. OnDestroy is left to EndAll.
  world_.ended_.push_back(Detach());
}

void SceneObject::EndAll() {
  for (size_t i = 0; i < components_.size(); ++i) {
    Component& component = *components_[i];
    component.EndLife();
    // A component on an object that was never active had no OnCreate, and so gets no OnDestroy
    // either.
    if (component.created_) Guard(component, "OnDestroy", [&] { component.OnDestroy(); });
  }
  EndLife();
  world_.Leave(*this);
  for (auto& child : Children()) // last callbacks may end others, or take them out to live on
    if (child && child->parent_ == this) child->EndAll();
}

// ---- copies ----

namespace {
using Addresses = std::vector<std::pair<const Type*, void*>>;
// Has the type list its fields to a sink that notes type and address. Two components of one type
// give the same order, which CopyInto relies on; the addresses are good while the component lives.
Addresses FieldsOf(Component& component) {
  struct : FieldSink {
    Addresses all;
    void Field(std::string_view, const Type& type, void* value) override { all.push_back({&type, value}); }
  } sink;
  component.GetType().each(component, sink);
  return std::move(sink.all);
}

using Copies = std::unordered_map<const SceneObject*, SceneObject*>;

// References into the copied tree must lead into the copy.
void Redirect(const Type& type, void* value, const Copies& copies) {
  // If a door refers to its own handle, its copy will refer to the copied handle. A target outside
  // the copied tree isn't in `copies` and stays shared.
  if (type.kind == Kind::Reference) {
    auto copy = copies.find(type.boundTo(value));
    if (copy != copies.end()) type.bind(value, *copy->second);
  } else if (type.kind == Kind::List) {
    for (size_t i = 0; i < type.count(value); ++i) Redirect(type.item(), type.at(value, i), copies);
  } else if (type.kind == Kind::Map) {
    type.walk(value, [&](const void*, void* item) { Redirect(type.item(), item, copies); });
  } else if (type.kind == Kind::Record) {
    struct Sink : FieldSink {
      const Copies& copies;
      explicit Sink(const Copies& copies) : copies(copies) {}
      void Field(std::string_view, const Type& type, void* value) override { Redirect(type, value, copies); }
    } sink(copies);
    type.each(value, sink);
  }
}

void CopyInto(const SceneObject& from, SceneObject& to, Copies& copies) {
  copies[&from] = &to;
  to.tag = from.tag;
  to.layer = from.layer;
  // `to` has no parent yet, so nothing wakes up: the components added below get OnAttach but not
  // OnCreate before their fields are filled.
  to.SetActive(from.ActiveSelf());
  to.transform.SetLocalPosition(from.transform.LocalPosition());
  to.transform.SetLocalRotation(from.transform.LocalRotation());
  to.transform.SetLocalScale(from.transform.LocalScale());
  for (auto& component : from.Components()) {
    // A removed component stays in the row until the end of the frame and must not be copied.
    if (component->Ended()) continue;
    Component& copy = to.Add(component->GetType());
    copy.SetEnabled(component->Enabled());
    const Addresses source = FieldsOf(*component), target = FieldsOf(copy);
    // Copies field by field, so references still point to the originals; Copy redirects them
    // later.
    for (size_t i = 0; i < source.size(); ++i) source[i].first->copy(target[i].second, source[i].second);
  }
  for (int i = 0; i < from.ChildCount(); ++i) {
    auto child = std::make_unique<SceneObject>(from.InWorld(), from.Child(i)->name);
    CopyInto(*from.Child(i), *child, copies);
    to.Adopt(std::move(child));
  }
}
} // namespace

SceneObject& SceneObject::Copy(SceneObject* under) const {
  const Timed timed("copies made");
  auto copy = std::make_unique<SceneObject>(world_, name);
  Copies copies;
  CopyInto(*this, *copy, copies);
  // Needs a pass of its own: a reference may lead to an object that is copied later, so all pairs
  // have to be known first.
  for (auto& [from, to] : copies)
    for (auto& component : to->components_)
      for (auto& [type, value] : FieldsOf(*component)) Redirect(*type, value, copies);
  // Hung up last, below `under`, the original's parent or the scene, in that order. Only now can
  // OnCreate run, with fields and references in place.
  return (under ? *under : parent_ ? *parent_ : world_.Scene()).Adopt(std::move(copy));
}

} // namespace ember
