// The running whole: the objects, the clocks, and the order of a frame.
#pragma once
#include "engine/core/clock.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
#include <deque>
#include <typeinfo>

namespace ember {

// A frame goes through these steps in this order.
enum class Step {
  Input,  // clocks, pointers, clicks
  Fixed,  // starts, then none to several fixed steps; systems are called once for each
  Agents, // walkers move
  Frame,  // components' OnFrame
  Timers,
  Routines,
  Tweens,
  Clips,      // animation and its events
  Late,       // components' OnLate
  EndOfFrame, // routines that wait for it
  Removal,    // ended objects go; a scene change that is due happens
  Layout,
  Draw,
};

// A part of the engine that lives as long as the world and works in some steps of the frame.
class System : public Owner {
public:
  virtual void OnStep(Step) = 0;
};

// A scene on its way in.
class SceneLoad : public Owner {
public:
  // 0 to 0.9 while loading; stays there until activation is allowed.
  float Progress() const { return progress_; }
  bool Done() const { return done_; }
  // The old scene gets no more callbacks from here on; the change happens at the end of the frame.
  void Activate();

private:
  friend class World;
  std::function<std::unique_ptr<SceneObject>()> build_;
  float progress_ = 0;
  bool activate_ = false, done_ = false;
};

class World {
public:
  World();
  ~World();
  World(const World&) = delete;
  // The one that runs; there is never more than one.
  static World& Get();
  // A class's name without its namespace, for messages.
  static std::string NameOf(const std::type_info& type);

  Clock clock;

  // One frame that took this long in real time.
  void Frame(double realSeconds);

  // ---- scenes ----
  SceneObject& Scene() { return *scene_; }
  SceneObject& Persistent() { return *persistent_; } // what survives scene changes
  // Builds the scene at the end of a frame, when `activate` is set or Activate was called.
  Ref<SceneLoad> LoadScene(std::function<std::unique_ptr<SceneObject>()> build, bool activate = true);
  Event<SceneObject&> sceneLoaded; // after creation, before any start

  // ---- managers ----
  // The one T among all objects, inactive ones and those not yet created included; made when there is none.
  // Null only while the world or a scene is being torn down.
  template <class T> T* Manager() {
    const auto is = [](Component& component) { return dynamic_cast<T*>(&component) != nullptr; };
    if (Component* present = FindManager(is, typeid(T))) return static_cast<T*>(present);
    return tearingDown_ ? nullptr : &scene_->AddChild(NameOf(typeid(T))).template Add<T>();
  }

  // ---- systems ----
  // Made on first use. T::Steps lists the steps in which it is called.
  template <class T> T& Use() {
    static const size_t number = systemKinds_++;
    if (number < systems_.size() && systems_[number]) return static_cast<T&>(*systems_[number]);
    auto made = std::make_unique<T>(); // which may make others
    T& result = *made;
    if (systems_.size() <= number) systems_.resize(number + 1);
    systems_[number] = std::move(made);
    for (Step step : T::Steps) inStep_[int(step)].push_back(&result);
    return result;
  }

  // ---- the application ----
  void SetFocus(bool focus);
  void SetPaused(bool paused);
  void Quit() { quit_ = true; }
  bool Quitting() const { return quit_; }

private:
  friend class SceneObject;
  friend class Component;
  friend class SceneLoad;
  Component* FindManager(bool (*is)(Component&), const std::type_info& type);
  void RunStep(Step step);
  void RunStarts();
  void RunSlot(Slot slot);
  void RemoveEnded();
  void ChangeScene();
  void SilenceScene();
  void Join(SceneObject& object, unsigned slots);
  void Leave(SceneObject& object);
  template <class Call> void Tell(const char* callback, const Call& call);

  static inline size_t systemKinds_ = 0;
  std::vector<std::unique_ptr<System>> systems_; // each kind has its place
  std::vector<System*> inStep_[int(Step::Draw) + 1];
  std::unique_ptr<SceneObject> persistent_, scene_;
  std::unique_ptr<SceneLoad> load_;
  std::vector<Ref<Component>> starts_;
  std::vector<SceneObject*> slots_[SlotCount];
  std::vector<std::unique_ptr<SceneObject>> ended_;
  std::vector<std::pair<SceneObject*, Component*>> removed_; // single components taken off living objects
  std::unique_ptr<SceneLoad> doneLoad_;
  bool tearingDown_ = false, quit_ = false;
};

// The running world's system of this type.
template <class T> T& Use() { return World::Get().Use<T>(); }

} // namespace ember
