/*
 * Plays one clip at a time on a rig. Place turns a name into an index in heads_, attaching the rig
 * on first use and keeping a playhead for each name found. Start switches to such an index, or to
 * -1 for none, and raises run_; Advance compares run_ to notice that a handler of events has
 * switched meanwhile.
 */
#include "engine/motion/clip_player.h"
#include "engine/core/node.h"
#include "engine/core/read_fields.h"
#include "engine/motion/clip_text.h"

namespace ember {

COMPONENT(ClipPlayer)

namespace {
// Equal texts, such as those of a template's many lives, are read once.
std::shared_ptr<const Clips> ClipsOf(const std::string& text) {
  static std::unordered_map<std::string, std::shared_ptr<const Clips>> known;
  auto& clips = known[text];
  // Kept even if the text has mistakes, so they are logged once.
  if (!clips) clips = std::make_shared<Clips>(ReadClips(text, [](int, const std::string& what) { LogError(what); }));
  return clips;
}
} // namespace

void ClipPlayer::Read(const Node& node, const ReadOptions& options) {
  Component::Read(node, options);
  // Read here just for its complaints, which get their line in the surrounding text; the result is
  // dropped.
  if (const Node* text = node.Find("clips"))
    ReadClips(text->text, [&](int line, const std::string& what) {
      Node where = *text;
      where.line += line + 1; // it begins below its key
      options.error(where, what);
    });
}

int ClipPlayer::Place(std::string_view name) {
  if (!std::exchange(attached_, true)) rig_.Attach(Object(), clips.empty() ? nullptr : ClipsOf(clips));
  for (size_t i = 0; i < heads_.size(); ++i)
    if (heads_[i].name == name) return heads_[i].at ? int(i) : -1;
  Playhead found = Find(name);
  if (!found) return -1;
  heads_.push_back({std::string(name), std::move(found)});
  return int(heads_.size()) - 1;
}
Playhead ClipPlayer::Find(std::string_view name) const {
  Playhead found = rig_.Find(name);
  if (wrap != Wrap::AsAuthored) found.loop = wrap == Wrap::Loop;
  return found;
}

bool ClipPlayer::Has(std::string_view name) { return Place(name) >= 0; }
bool ClipPlayer::Playing(std::string_view name) const { return playing_ >= 0 && heads_[playing_].name == name; }
Playhead& ClipPlayer::Of(std::string_view name) {
  const int place = Place(name);
  // Emptied at each miss, so that what a caller changed on it doesn't linger.
  return place < 0 ? none_ = {} : heads_[place].at;
}

void ClipPlayer::Start(int place) {
  // Playing the present clip again doesn't restart it.
  if (place == playing_) return;
  if (playing_ >= 0) heads_[playing_].at.SetTime(0); // the next time it starts from its beginning
  playing_ = place;
  ++run_;
}
void ClipPlayer::Play(std::string_view name) {
  if (const int place = Place(name); place >= 0) Start(place);
}
void ClipPlayer::CrossFade(std::string_view name, float seconds) {
  const int place = Place(name);
  if (place < 0 || place == playing_) return;
  Start(place);
  rig_.Fade(seconds);
}
void ClipPlayer::Stop() { Start(-1); }

void ClipPlayer::OnEnable() {
  Use<Motions>().Add(*this);
  if (clip.empty()) return;
  // Otherwise Start would pass over a clip that was still playing, and it would go on from the
  // middle.
  Stop();
  Play();
}

void ClipPlayer::Advance(float seconds) {
  if (playing_ < 0) return;
  if (rig_.Refresh())
    for (Head& head : heads_)
      if (head.at) head.at = rig_.Like(head.at);
  Playhead& head = heads_[playing_].at;
  std::vector<std::string_view> passed;
  const bool goesOn = head.Advance(seconds, passed);
  // The end is posed even unseen: Stop follows, and no later frame would make up for it.
  if (!goesOn || rig_.Seen()) {
    rig_.Rest();
    rig_.Lay(head);
    rig_.Show(seconds);
  }
  const unsigned run = run_;
  if (!passed.empty()) {
    const Playhead kept = head; // with the names of its events
    Motions::Tell(Object(), passed, [&] { return run == run_; });
  }
  // If a handler has started something else, stopping now would end that instead.
  if (!goesOn && run == run_) Stop();
}

} // namespace ember
