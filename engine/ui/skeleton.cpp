/*
 * Shows a figure made of pieces and plays clips on it. Prepare loads the figure once its name has
 * changed, so the calls that need it start with that. Advance puts the looks and the rig back to
 * rest, lays the tracks over them in order of their numbers, and then reports events and ends.
 * Pose and Set write moves and looks into parts_, from which Paint works out where each piece lies
 * and draws it.
 */
#include "engine/ui/skeleton.h"
#include "engine/content/content.h"
#include "engine/content/read_ahead.h"
#include "engine/render/unseen.h"
#include "engine/ui/image.h"

namespace ember {

COMPONENT(Skeleton)

namespace {
// Read once for all who show it at the same time.
std::shared_ptr<const Figure> FigureNamed(const std::string& address) {
  // Weak, so a figure goes when the last one showing it lets go of it.
  static std::unordered_map<std::string, std::weak_ptr<const Figure>> known;
  std::shared_ptr<const Figure> figure = known[address].lock();
  if (figure) return figure;
  const auto text = Use<Content>().Read(address + ".figure");
  if (!text) return nullptr;
  figure = std::make_shared<Figure>(ReadFigure(*text, [&](int line, const std::string& what) {
    LogError(address + ".figure:" + std::to_string(line + 1) + ": " + what);
  }));
  known[address] = figure;
  return figure;
}
} // namespace

// ---- the figure ----

void Skeleton::Load(const std::string& name) {
  figure = name;
  Prepare();
}
void Skeleton::Prepare() {
  if (figure == loaded_) return;
  // Noted before loading, so that a name that can't be read isn't tried again at every Paint.
  loaded_ = figure;
  Load(figure.empty() ? nullptr : FigureNamed(figure));
}
void Skeleton::Load(std::shared_ptr<const Figure> made) {
  shape_ = std::move(made);
  tracks_.clear();
  parts_.clear();
  if (shape_) parts_.resize(shape_->pieces.size());
  // FindPart and OwnClips answer from shape_, so it is set before the rig is attached.
  rig_.Attach(*this, *this);
  ResetLooks();
}

void Skeleton::ResetLooks() {
  for (size_t i = 0; i < parts_.size(); ++i) {
    const Piece& piece = shape_->pieces[i];
    parts_[i].color = piece.color;
    parts_[i].sprite = piece.sprite;
    parts_[i].shown = true;
  }
}

int Skeleton::FindPart(std::string_view name) const {
  if (shape_)
    for (size_t i = 0; i < shape_->pieces.size(); ++i)
      if (shape_->pieces[i].name == name) return int(i);
  return -1;
}
void Skeleton::Pose(int part, vec3 move, quat turn, vec3 scale) {
  parts_[part].move = move;
  parts_[part].turn = turn;
  parts_[part].scale = scale;
}
void Skeleton::Set(int place, Channel channel, const Key& value, const std::string&) {
  Part& part = parts_[place];
  if (channel == Channel::Active) part.shown = value.value.x > 0.5f;
  else if (channel == Channel::Opacity) part.color.a = value.value.x;
  else if (channel == Channel::Color) part.color = value.value;
  else if (channel == Channel::Sprite) part.sprite = value.name;
}
std::shared_ptr<const Clips> Skeleton::OwnClips() const { return shape_ ? shape_->clips : nullptr; }

void Skeleton::Paint(Painter& painter, const Painted& as) {
  Prepare();
  if (!shape_) return;
  std::vector<mat4> places(parts_.size(), mat4(1));
  // The order must name a piece after the one it hangs on, whose place is read here.
  for (int i : shape_->order) {
    const Piece& piece = shape_->pieces[i];
    const Part& part = parts_[i];
    mat4 place = glm::translate(piece.above < 0 ? as.spot.place : places[piece.above], vec3(piece.at, 0) + part.move);
    place *= glm::mat4_cast(FromEuler({0, 0, piece.turn}) * part.turn);
    places[i] = glm::scale(place, vec3(piece.scale, 1) * part.scale);
  }
  for (size_t i = 0; i < parts_.size(); ++i) {
    Part& part = parts_[i];
    // Until its turn comes, the part keeps its former picture. The room is tested before the size
    // is taken off, so the last picture may bring it below 0.
    if (part.loaded != part.sprite && Image::room > 0 && // as images do, a few in each frame
        (part.sprite.empty() || framePictured || Use<ReadAhead>().Ready(part.sprite))) {
      part.loaded = part.sprite;
      part.picture = part.sprite.empty() ? nullptr : Use<Content>().Sprite(part.sprite);
      if (part.picture) Image::room -= int64_t(part.picture->rgba.size()) / 4;
    }
    if (!part.picture || !part.shown || part.color.a <= 0) continue;
    const Piece& piece = shape_->pieces[i];
    const vec2 size(part.picture->width, part.picture->height);
    Look look = as.Ink(color * part.color);
    look.glow = piece.glow;
    painter.Draw(part.picture, {{-piece.pivot * size, (1.f - piece.pivot) * size}, places[i]}, look);
  }
}

// ---- playing ----

bool Skeleton::Has(std::string_view clip) {
  Prepare();
  return bool(rig_.Find(clip));
}

void Skeleton::Play(std::string_view clip, bool loop, std::function<void()> done, int number) {
  Prepare();
  // Tracks stay sorted by number, since Advance lays them in this order: with 0 and 2 there, 1
  // goes between them.
  const auto after = std::find_if(tracks_.begin(), tracks_.end(), [=](Track& track) { return track.number >= number; });
  Track& track = after != tracks_.end() && after->number == number ? *after : *tracks_.insert(after, Track{number, {}});
  track.at = rig_.Find(clip);
  track.at.loop = loop;
  track.ended = false;
  // A new entry tells Advance that events of the clip before are out of date.
  track.entry = ++entries_;
  if (!track.at) LogError(figure + " has no clip \"" + std::string(clip) + "\"");
  if (done) done_.push_back(std::move(done));
}

void Skeleton::Stop(int number, float seconds) {
  for (Track& track : tracks_)
    if (track.number == number) {
      track.at = {};
      track.ended = true;
      track.entry = ++entries_;
      rig_.Fade(seconds);
    }
}

void Skeleton::OnEnable() {
  Use<Motions>().Add(*this);
  if (!play.empty()) Play(play, true);
}

void Skeleton::Check(ContentCheck& check) {
  check.Needs(figure, "figure");
  if (!play.empty() && !Has(play)) check.Complain(figure + " has no clip \"" + play + "\"");
}

void Skeleton::Advance(float seconds) {
  Prepare();
  if (tracks_.empty()) return;
  struct Passed {
    int track;
    unsigned entry;
    Playhead kept; // with the names of its events
    std::vector<std::string_view> events;
  };
  std::vector<Passed> passed;
  // Also becomes true when a loop passes a whole number: 0.9 to 1.1 does, 1.1 to 1.3 doesn't.
  bool completed = false;
  ResetLooks();
  rig_.Rest();
  for (Track& track : tracks_) {
    if (!track.ended) {
      Passed& now = passed.emplace_back(Passed{track.number, track.entry, track.at, {}});
      track.at.speed = speed;
      track.ended = !track.at.Advance(seconds, now.events);
      // A loop completes whenever it begins anew.
      completed |= track.ended || std::floor(track.at.NormalisedTime()) > std::floor(now.kept.NormalisedTime());
    }
    // A clip that has ended is still laid, so it holds where it stopped.
    rig_.Lay(track.at);
  }
  rig_.Show(seconds * speed);

  for (const Passed& now : passed)
    for (std::string_view event : now.events) {
      // A listener may call Play or Stop; what is left of the replaced clip's events is then
      // dropped. The list holds copies, so such calls don't disturb the loop.
      const bool plays = std::any_of(tracks_.begin(), tracks_.end(), [&](auto& t) { return t.entry == now.entry; });
      if (plays) events(std::string(event));
    }
  if (!completed) return;
  // Taken out first, since a callback may call Play and add to done_; what it adds waits for the
  // next completion. The list isn't split by track: an end on one calls them all.
  for (auto& done : std::exchange(done_, {})) {
    try {
      done();
    } catch (...) { LogException("the end of a clip"); }
  }
}

} // namespace ember
