// What makes an object do something. Components are created with their object and end with it.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/transform.h"
#include <memory>
#include <string>
#include <string_view>

namespace ember {

class Component;
class ContentCheck;
struct Node;
struct ReadOptions;
class Routine;
class RoutineHandle;
class SceneObject;
class World;

// The steps of a frame in which components are called.
enum class Slot : int { Fixed, Frame, Late };
inline constexpr int SlotCount = 3;

struct ComponentType {
  std::string_view name; // as templates write it; empty for types that only code adds
  std::unique_ptr<Component> (*make)();
  unsigned slots; // a bit for each slot whose callback the class overrides
  void (*each)(Component&, FieldSink&);
};

class Component : public Owner {
public:
  // Callbacks. Once in a life:
  virtual void OnAttach() {}  // at once when it is put on its object, which may be inactive or still being built
  virtual void OnCreate() {}  // with the first activation, before anything is enabled
  virtual void OnStart() {}   // before the first step in which it takes part
  virtual void OnDestroy() {} // at the end of the frame in which it ended
  // With each change between active and inactive:
  virtual void OnEnable() {}
  virtual void OnDisable() {}
  // While active, in every frame; fixed steps come none to several times a frame.
  virtual void OnFixed() {}
  virtual void OnFrame() {}
  virtual void OnLate() {}
  // The application goes to the background (first focus, then pause) and comes back (first resume, then focus).
  virtual void OnPause(bool) {}
  virtual void OnFocus(bool) {}
  // A named event of a clip that plays on this object.
  virtual void OnClipEvent(const std::string&) {}

  // Classes list the fields that templates may set with FIELDS.
  void Each(FieldSink&) {}
  // Takes its values from a template. Override it for components with a short form of their own.
  virtual void Read(const Node& node, const ReadOptions& options);
  // Tells the check of the content which assets it needs; see engine/content/check.h.
  virtual void Check(ContentCheck&) {}

  SceneObject& Object() const { return *object_; }
  Transform& Where() const;
  World& InWorld() const;
  const ComponentType& GetType() const { return *type_; }

  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  // Enabled, on an object that is active in the hierarchy.
  bool Running() const { return running_; }

  // Runs a routine that ends with this component, or when its object becomes inactive.
  RoutineHandle Run(Routine routine);
  void StopRoutines();

  // Shortcuts to the object's look-ups.
  template <class T> T* Get() const;
  template <class T> T* GetBelow(bool inactiveToo = false) const;

private:
  friend class SceneObject;
  friend class World;
  SceneObject* object_ = nullptr;
  const ComponentType* type_ = nullptr;
  bool enabled_ = true, created_ = false, running_ = false, started_ = false;
};

template <class T> constexpr unsigned SlotsOf() {
  constexpr bool fixed = !std::is_same_v<decltype(&T::OnFixed), void (Component::*)()>;
  constexpr bool frame = !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>;
  constexpr bool late = !std::is_same_v<decltype(&T::OnLate), void (Component::*)()>;
  return fixed << int(Slot::Fixed) | frame << int(Slot::Frame) | late << int(Slot::Late);
}

template <class T> const ComponentType& ComponentTypeOf() {
  static const ComponentType type{"", [] { return std::unique_ptr<Component>(std::make_unique<T>()); }, SlotsOf<T>(),
                                  [](Component& component, FieldSink& sink) { static_cast<T&>(component).Each(sink); }};
  return type;
}

// The component type that templates write under this name, or null.
const ComponentType* FindComponentType(std::string_view name);
void RegisterComponent(std::string_view name, const ComponentType& type);

// COMPONENT(Name) in a source file lets templates use the class.
#define COMPONENT(Class)                                                                                               \
  [[maybe_unused]] static const bool registered##Class =                                                               \
      (::ember::RegisterComponent(#Class, ::ember::ComponentTypeOf<Class>()), true);

} // namespace ember
