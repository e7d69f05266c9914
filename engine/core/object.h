// A thing in a scene: a name, a place, components, and objects below it.
#pragma once
#include "engine/core/component.h"
#include <span>

namespace ember {

class SceneObject final : public Owner {
public:
  explicit SceneObject(World& world, std::string name = "");
  ~SceneObject() override;

  std::string name;
  std::string tag;
  int layer = 0; // 0 to 31

  Transform transform;
  World& InWorld() const { return world_; }

  bool ActiveSelf() const { return activeSelf_; }
  bool Active() const { return active_; } // itself and everything above it
  void SetActive(bool active);

  // ---- the tree ----
  SceneObject* Parent() const { return parent_; }
  int ChildCount() const { return int(children_.size()); }
  SceneObject* Child(int place) const;
  // Safe to walk whatever happens to the children meanwhile.
  std::vector<Ref<SceneObject>> Children() const;
  SceneObject& AddChild(std::string name);
  // Takes over an object that was built outside the tree, and brings it to life.
  SceneObject& Adopt(std::unique_ptr<SceneObject> child);
  // Either keeps its place in the world, or sits at the new parent's origin with scale 1.
  void SetParent(SceneObject& parent, bool keepWorld = true);
  int Place() const; // among its siblings
  void SetPlace(int place);
  void MoveFirst() { SetPlace(0); }
  void MoveLast();
  bool IsBelow(const SceneObject& other) const; // or the same
  std::string Path() const;                     // "A/B/C" from the root
  // Lives on when the scene changes.
  void Survive();

  // By name or path "A/B", direct children only.
  SceneObject* Child(std::string_view path) const;
  // By name or path, trying each level before going deeper.
  SceneObject* Find(std::string_view path) const;

  // ---- components ----
  template <class T> T& Add() { return static_cast<T&>(Add(ComponentTypeOf<T>())); }
  Component& Add(const ComponentType& type);
  template <class T> T& GetOrAdd() {
    T* present = Get<T>();
    return present ? *present : Add<T>();
  }
  void Remove(Component& component);
  // T may also be an interface that components implement.
  template <class T> T* Get() const {
    for (auto& component : components_)
      if (T* found = dynamic_cast<T*>(component.get()); found && !component->Ended()) return found;
    return nullptr;
  }
  // The first on this object or below, depth-first in the order of the children.
  template <class T> T* GetBelow(bool inactiveToo = false) const {
    T* found = nullptr;
    Walk(inactiveToo, [&](const SceneObject& object) { return (found = object.Get<T>()) == nullptr; });
    return found;
  }
  template <class T> std::vector<T*> GetAllBelow(bool inactiveToo = false) const {
    std::vector<T*> all;
    Walk(inactiveToo, [&](const SceneObject& object) {
      for (auto& component : object.components_)
        if (T* found = dynamic_cast<T*>(component.get()); found && !component->Ended()) all.push_back(found);
      return true;
    });
    return all;
  }
  template <class T> T* GetAbove() const { // on this object or above
    for (const SceneObject* object = this; object; object = object->parent_)
      if (T* found = object->Get<T>()) return found;
    return nullptr;
  }
  const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

  // Ends it and everything below. References read as empty at once; the memory goes at the end of the frame.
  void Destroy();

  // A copy of everything below as it is now, next to the original. References inside lead into the copy; listeners,
  // timers and tweens stay behind.
  SceneObject& Copy(SceneObject* under = nullptr) const;

  // Depth-first, this object first, until `visit` returns false.
  template <class Visit> bool Walk(bool inactiveToo, const Visit& visit) const {
    if (!inactiveToo && !activeSelf_) return true;
    if (!visit(*this)) return false;
    for (auto& child : children_)
      if (!child->Walk(inactiveToo, visit)) return false;
    return true;
  }

private:
  friend class World;
  friend class Component;
  std::unique_ptr<SceneObject> Detach();
  void UpdateActive();
  void TellPlacement() const;
  void MarkActive(bool above, std::vector<Ref<SceneObject>>& changed);
  void MarkSilent(bool silent);
  void EndAll(); // life's end for everything below, with the last callbacks
  void Create(Component& component);
  void Switch(Component& component, bool on);

  World& world_;
  SceneObject* parent_ = nullptr;
  std::vector<std::unique_ptr<SceneObject>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  bool activeSelf_ = true, active_ = false;
  int slotPlaces_[SlotCount] = {-1, -1, -1};
};

inline Transform& Component::Where() const { return object_->transform; }
template <class T> T* Component::Get() const { return object_->Get<T>(); }
template <class T> T* Component::GetBelow(bool inactiveToo) const { return object_->GetBelow<T>(inactiveToo); }

namespace fields {
template <class T> T* BindTo(SceneObject& object) {
  if constexpr (std::is_same_v<T, SceneObject>) return &object;
  else return object.Get<T>();
}
template <class T> SceneObject* ObjectOf(T& bound) {
  if constexpr (std::is_same_v<T, SceneObject>) return &bound;
  else return &bound.Object();
}
} // namespace fields

} // namespace ember
