// Brings the poses of clips on to a model's parts and on to the objects below.
#pragma once
#include "engine/core/object.h"
#include "engine/motion/playhead.h"

namespace ember {

// What a clip can change on an object beside its place.
void SetChannel(SceneObject& object, Channel channel, const Key& value, const std::string& parameter);

class Rig {
public:
  // The parts are those of the posers on `root` and below, then the objects below it by path. The clips are `own` and
  // then those of the posers.
  void Attach(SceneObject& root, std::shared_ptr<const Clips> own = nullptr);
  // Only the parts and clips of this one.
  void Attach(Component& component, Poser& poser);
  // Looks whether the posers or their clips have changed. True if so: playheads must be asked for anew.
  bool Refresh();
  Playhead Find(std::string_view clip) const; // empty when there is none
  Playhead Like(const Playhead& old) const;   // the clip of the same name, as far on as this one

  // ---- a pose ----
  // Whether anyone would see it.
  bool Seen() const;
  void Rest();
  void Lay(const Playhead& clip); // over what is there
  void Show(float seconds);       // since the last time
  // What shows now gives way to what comes over this time.
  void Fade(float seconds);

private:
  struct Pose {
    vec3 move{0};
    quat turn = NoRotation;
    vec3 scale{1};
    void GiveWay(const Pose& to, float share);
  };
  struct Source {
    Ref<Component> component;
    Poser* poser; // the same one
    std::shared_ptr<const Clips> clips;
  };
  struct Target {
    std::string name;
    int source = -1, part = -1; // of a poser
    Ref<SceneObject> object;    // or an object,
    Pose rest;                  // whose clips start from where it was
    Pose now, shown, before;    // being laid; on show; at the beginning of a fade
    unsigned moved = 0;         // an object: the channels that this pose is about, one bit each
  };
  struct Binding {
    const Clip* clip;
    std::vector<int> targets; // one for each track, -1: nothing has that name
  };
  const Binding& Bind(const Clip& clip);
  int FindTarget(const std::string& name);

  Ref<SceneObject> root_;
  std::shared_ptr<const Clips> own_;
  std::vector<Source> sources_;
  std::vector<Target> targets_;
  std::vector<Binding> bindings_;
  float fade_ = 0, faded_ = 0;
};

} // namespace ember
