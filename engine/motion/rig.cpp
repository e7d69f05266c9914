/*
 * Lays clips over one another and writes the result to the parts of posers or to objects. Attach
 * collects the sources; names are resolved when a clip is first laid, and Bind remembers the
 * result. For a frame, Rest sets the pose to begin from, Lay puts one or more clips over it, and
 * Show blends it with a running fade and writes it out. Sprites, colours and other such channels
 * skip this and are written in Lay at once.
 */
#include "engine/motion/rig.h"

namespace ember {

void Rig::Pose::GiveWay(const Pose& to, float share) {
  move += (to.move - move) * share;
  turn = glm::slerp(turn, to.turn, share);
  scale += (to.scale - scale) * share;
}

void Rig::Attach(SceneObject& root, std::shared_ptr<const Clips> own) {
  root_ = &root;
  own_ = std::move(own);
  sources_.clear();
  // Poser parts go as well, since their source numbers are about to change. Taking the rest anew
  // from an object that a clip has already moved would add that move twice.
  std::erase_if(targets_, [](const Target& target) { return !target.object; }); // objects keep their resting place
  bindings_.clear();
  for (Component* component : root.GetAllBelow<Component>(true))
    if (auto* poser = dynamic_cast<Poser*>(component)) sources_.push_back({component, poser, poser->OwnClips()});
}

void Rig::Attach(Component& component, Poser& poser) {
  root_ = &component.Object();
  targets_.clear();
  bindings_.clear();
  sources_ = {{&component, &poser, poser.OwnClips()}};
}

// Compares pointers, so a poser that hands out a new set of clips counts as changed even if the
// names are the same. Attach then drops the bindings, which are kept by the address of a clip.
bool Rig::Refresh() {
  for (Source& source : sources_)
    if (!source.component || source.poser->OwnClips() != source.clips) {
      Attach(*root_, own_);
      return true;
    }
  return false;
}

Playhead Rig::Find(std::string_view name) const {
  const auto in = [&](const std::shared_ptr<const Clips>& clips) -> Playhead {
    if (clips)
      for (const Clip& clip : *clips)
        if (clip.name == name) return {clips, clip};
    return {};
  };
  Playhead found = in(own_);
  for (size_t i = 0; !found && i < sources_.size(); ++i) found = in(sources_[i].clips);
  return found;
}

// The old playhead must not be empty, as its name is read. If no clip has that name now, the
// result is empty.
Playhead Rig::Like(const Playhead& old) const {
  Playhead found = Find(old->name);
  found.loop = old.loop;
  found.speed = old.speed;
  found.SetTime(old.Time());
  return found;
}

// The first poser that knows the name wins, then an object by its path; an empty name is the root
// itself. The rest is taken here, at the first use, and clips move the object relative to it.
int Rig::FindTarget(const std::string& name) {
  for (size_t i = 0; i < targets_.size(); ++i)
    if (targets_[i].name == name) return int(i);
  Target target;
  target.name = name;
  for (size_t i = 0; i < sources_.size() && target.part < 0; ++i) {
    target.part = sources_[i].component ? sources_[i].poser->FindPart(name) : -1;
    target.source = int(i);
  }
  if (target.part < 0) {
    SceneObject* object = name.empty() ? root_.get() : root_->Find(name);
    if (!object) return -1;
    target.object = object;
    const Transform& place = object->transform;
    target.rest = {place.LocalPosition(), place.LocalRotation(), place.LocalScale()};
  }
  targets_.push_back(std::move(target));
  return int(targets_.size()) - 1;
}

const Rig::Binding& Rig::Bind(const Clip& clip) {
  for (const Binding& binding : bindings_)
    if (binding.clip == &clip) return binding;
  Binding binding{&clip, {}};
  // A track without keys gets -1, so Lay passes over it.
  for (const Track& track : clip.tracks) binding.targets.push_back(track.keys.empty() ? -1 : FindTarget(track.part));
  return bindings_.emplace_back(std::move(binding));
}

// Objects count as seen, since nothing here can tell, and so does a rig without posers.
bool Rig::Seen() const {
  for (const Source& source : sources_)
    if (source.component && source.poser->Seen()) return true;
  return sources_.empty() || std::any_of(targets_.begin(), targets_.end(), [](auto& t) { return t.part < 0; });
}

void Rig::Rest() {
  for (Target& target : targets_)
    if (target.part >= 0) target.now = {};
    else target.now = target.shown; // objects keep what a clip says nothing about
}

void Rig::Lay(const Playhead& playing) {
  if (!playing) return;
  const Clip& clip = *playing;
  const Binding& binding = Bind(clip);
  const auto length = double(clip.length);
  double time = playing.Time();
  // Wraps backwards too: with a length of 1.2, a time of 3 becomes 0.6 and -0.3 becomes 0.9.
  if (playing.loop) time -= std::floor(time / length) * length;
  for (size_t i = 0; i < clip.tracks.size(); ++i) {
    const int place = binding.targets[i];
    const Track& track = clip.tracks[i];
    if (place < 0) continue;
    Target& target = targets_[place];
    // There is nothing between two sprites, or between on and off, so these take a key as it is.
    const bool jumps = track.channel == Channel::Active || track.channel == Channel::Sprite;
    const Key key = jumps ? KeyAt(track, float(time)) : Key{0, ValueAt(track, clip, float(time))};
    if (track.channel == Channel::Move) target.now.move = key.value;
    else if (track.channel == Channel::Turn) target.now.turn = FromEuler(key.value);
    else if (track.channel == Channel::Scale) target.now.scale = key.value;
    else if (target.part >= 0) sources_[target.source].poser->Set(target.part, track.channel, key, track.parameter);
    else if (target.object) SetChannel(*target.object, track.channel, key, track.parameter);
    target.moved |= 1u << int(track.channel);
  }
}

void Rig::Fade(float seconds) {
  fade_ = seconds;
  faded_ = 0;
  // Starts from what shows, not from the clip, so a fade that interrupts another one doesn't jump.
  for (Target& target : targets_) target.before = target.shown;
}

void Rig::Show(float seconds) {
  faded_ += seconds;
  const bool fading = faded_ < fade_;
  for (Target& target : targets_) {
    target.shown = target.now;
    if (fading) {
      // Blends from the pose at the fade's beginning, not from the last frame, so the share grows
      // evenly: 0.1 s into a fade of 0.3 s it is a third.
      target.shown = target.before;
      target.shown.GiveWay(target.now, faded_ / fade_);
    }
    const Pose& pose = target.shown;
    if (target.part >= 0) {
      const Source& source = sources_[target.source];
      if (source.component) source.poser->Pose(target.part, pose.move, pose.turn, pose.scale);
    } else if (target.object && target.moved) {
      Transform& place = target.object->transform;
      const auto moved = [&](Channel channel) { return target.moved >> int(channel) & 1; };
      // The pose is relative to the rest: an object resting at x 5 with a move of 2 goes to 7, and
      // a scale of 1 leaves its own. Channels that no clip has laid are left to other code.
      if (moved(Channel::Move)) place.SetLocalPosition(target.rest.move + pose.move);
      if (moved(Channel::Turn)) place.SetLocalRotation(target.rest.turn * pose.turn);
      if (moved(Channel::Scale)) place.SetLocalScale(target.rest.scale * pose.scale);
      // Without this, an object would still be written after clips have stopped touching it.
      target.moved = 0;
    }
  }
}

} // namespace ember
