/*
 * Turns the text of a model into triangles, parts, clips and anchors. ParseModels and ParsePalette
 * read the files; BuildModel then runs a Builder over one `model` block. Add hands each line to
 * the method for its word, and groups and used models call it again with the place of each copy,
 * so that shapes get their corners in the space of the resting model. Lines take effect from top
 * to bottom on the shared `built_`, so the parts that `on` and clips name must stand above them.
 */
#include "tools/pack/model/build.h"
#include "engine/core/color.h"
#include "engine/motion/clip_text.h"
#include "engine/render/noise.h"
#include "tools/pack/model/shapes.h"
#include <tuple>

namespace ember::pack {
namespace {

constexpr int Many = 1000;

const std::vector<Key>* ModelKeys(std::string_view word) {
  static const std::map<std::string, std::vector<Key>, std::less<>> all = [] {
    std::vector<Key> use = PlaceKeys;
    use.push_back({"paint*", 1, Many});
    return std::map<std::string, std::vector<Key>, std::less<>>{
        {"group", PlaceKeys}, {"use", use}, {"anchor", {{"at", 3, 3}, {"size", 1, 1}}}, {"model", {}}, {"on", {}}};
  }();
  if (const auto* keys = ShapeKeys(word)) return keys;
  const auto found = all.find(word);
  return found == all.end() ? nullptr : &found->second;
}

mat4 Turned(vec3 degrees) { return glm::mat4_cast(FromEuler(degrees)); }

// Where the copies of a line stand: its own place, then `repeat` or `ring`, then `mirror`.
std::vector<mat4> Copies(const Line& line) {
  const vec3 scale = line.values.contains("scale") && line.values.find("scale")->second.size() == 1
                         ? vec3(line.Number("scale", 1))
                         : line.Vector("scale", vec3(1));
  const mat4 own = glm::scale(Turned(line.Vector("rot", vec3(0))), scale);
  const vec3 at = line.Vector("at", vec3(0));
  const float wobble = line.Number("wobble", 0);
  int count = 0;
  const auto tilt = [&] {
    ++count;
    if (wobble == 0) return mat4(1);
    const auto part = [&](float k) { return (Hash(float(count) * 1.7f + k, at.x + at.z * 3, k) * 2 - 1) * wobble; };
    return Turned({part(1), part(2) * 2, part(3)});
  };
  std::vector<mat4> copies;
  if (line.Has("ring")) {
    const int number = int(line.Number("ring", 6));
    const vec3 out(0, 0, line.Number("ring", 0, 1));
    const float arc = line.Number("arc", 360), start = line.Number("arc", 0, 1);
    // Angles divide by the number, not by one less, so that a full circle doesn't set its first
    // and last copy on one spot: `ring 4 2` gives 0, 90, 180 and 270 degrees, each 2 units out
    // along its turned z.
    for (int i = 0; i < number; ++i)
      copies.push_back(glm::translate(mat4(1), at) * Turned({0, start + arc * float(i) / float(number), 0}) *
                       glm::translate(mat4(1), out) * tilt() * own);
  } else {
    const int number = std::max(1, int(line.Number("repeat", 1)));
    const vec3 step(line.Number("repeat", 0, 1), line.Number("repeat", 0, 2), line.Number("repeat", 0, 3));
    // The turn comes after the shift, so it swings a copy around the y axis of the enclosing
    // space, not around its own: with `repeat 3 1 0 0` and `turn 90` the third copy stands at x -2
    // instead of 2.
    for (int i = 0; i < number; ++i)
      copies.push_back(Turned({0, line.Number("turn", 0) * float(i), 0}) *
                       glm::translate(mat4(1), at + step * float(i)) * tilt() * own);
  }
  for (const char axis : line.Word("mirror", "")) {
    vec3 flip(1);
    flip[std::clamp(axis - 'x', 0, 2)] = -1;
    // The size is read once, as the list grows in the loop. Each axis doubles it: 3 copies with
    // `mirror xz` become 12, and the second half mirrors the first.
    for (size_t i = 0, all = copies.size(); i < all; ++i) copies.push_back(glm::scale(mat4(1), flip) * copies[i]);
  }
  return copies;
}

// Builds one model at one level and is then used up, as Build moves the result out. The palette,
// `find` and `complain` are only referred to and must outlive it.
class Builder {
public:
  Builder(const Palette& palette, const FindModel& find, int level, const Complain& complain)
      : palette_(palette), find_(find), level_(level), complain_(complain) {
    built_.mesh.parts.push_back({"root"});
  }

  Built Build(const Line& model) {
    built_.mesh.name = model.what;
    Add(model.below, mat4(1), 0);
    built_.mesh.clips = std::make_shared<Clips>(std::move(clips_));
    return std::move(built_);
  }

private:
  Built built_;

  // `place` leads from the lines' own space to that of the resting model.
  void Add(const std::vector<Line>& lines, const mat4& place, int part) {
    for (const Line& line : lines) Add(line, place, part);
  }
  void Add(const Line& line, const mat4& place, int part) {
    if (IsShape(line.word)) return AddShape(line, place, part);
    if (line.word == "group") return AddGroup(line, place, part);
    if (line.word == "use") return AddModel(line, place, part);
    if (line.word == "clip") return AddClip(line);
    if (line.word == "on") {
      // Looks among the parts added so far. The lines below then use the space of that part at
      // rest, wherever the `on` block itself stands.
      const int found = built_.mesh.FindPart(line.what);
      if (found < 0) complain_(line.place, "there is no part `" + line.what + "` above this line");
      else Add(line.below, Resting(found), found);
    } else if (line.word == "anchor")
      built_.mesh.anchors.push_back(
          {line.what, vec3(place * vec4(line.Vector("at", vec3(0)), 1)), line.Number("size", 1)});
    else if (line.word == "floating") built_.mesh.floating = true;
    else if (line.word == "flat") built_.mesh.flat = true;
    else if (line.word == "sheer") built_.sheer = true;
    else
      complain_(line.place,
                "there is no shape `" + line.word +
                    "`; besides shapes a model may have group, use, on, clip, anchor, floating, flat and sheer");
  }

  void AddGroup(const Line& line, const mat4& place, int part) {
    const auto copies = Copies(line);
    for (size_t i = 0; i < copies.size(); ++i) {
      const mat4 own = place * copies[i];
      int below = part;
      if (!line.what.empty()) {
        // Copies puts the mirrored ones in the second half: a group `Leg` with `mirror x` gives
        // `Leg.L` and `Leg.R`.
        const char* side = !line.Has("mirror") ? "" : i < copies.size() / 2 ? ".L" : ".R";
        // A part's rest is told from the part above it, so the place of that one is taken out;
        // Resting multiplies it in again and gives `own`.
        built_.mesh.parts.push_back({line.what + side, part, MeshPart::Columns(glm::inverse(Resting(part)) * own)});
        below = int(built_.mesh.parts.size()) - 1;
      }
      Add(line.below, own, below);
    }
  }

  void AddModel(const Line& line, const mat4& place, int part) {
    const Line* model = find_(line.what);
    if (!model) return complain_(line.place, "there is no model `" + line.what + "`; one in another file is FILE/NAME");
    // Stops a model that uses itself, directly or through others, before it recurses without end.
    // It also means that uses nest at most nine deep.
    if (depth_ > 8) return complain_(line.place, "`" + line.what + "` uses itself");
    const auto before = paint_;
    if (const auto paint = line.values.find("paint"); paint != line.values.end())
      for (const std::string& entry : paint->second) {
        const size_t equals = entry.find('=');
        if (equals == entry.npos) complain_(line.place, "write `paint COLOUR=OTHER` in place of `" + entry + "`");
        else {
          const std::string to = entry.substr(equals + 1);
          // Looked up in the outer paint, not in the one being written, so that `paint RED=BLUE
          // BLUE=RED` swaps the two. With A=B outside, C=A here turns C into B.
          const auto painted = before.find(to);
          paint_[entry.substr(0, equals)] = painted == before.end() ? to : painted->second;
        }
      }
    ++depth_;
    for (const mat4& copy : Copies(line)) Add(model->below, place * copy, part);
    --depth_;
    paint_ = before;
  }

  void AddClip(const Line& line) {
    const auto words = [](const Line& of) {
      std::vector<std::string_view> all = {of.word};
      all.insert(all.end(), of.words.begin(), of.words.end());
      return all;
    };
    Clip clip;
    const auto check = [&](const Line& of, const std::string& wrong) {
      if (!wrong.empty()) complain_(of.place, wrong);
    };
    check(line, ReadClipHead(clip, words(line)));
    for (const Line& below : line.below) {
      check(below, ReadClipLine(clip, words(below)));
      // Only parts added so far are found, so a clip has to follow the groups it moves. An `event`
      // line names no part.
      if (below.word != "event" && built_.mesh.FindPart(below.word) < 0)
        complain_(below.place, "there is no part `" + below.word + "` above this clip");
    }
    // Without this, each copy of a used model would add the same clips once more.
    std::erase_if(clips_, [&](const Clip& other) { return other.name == clip.name; }); // it may replace a used model's
    clips_.push_back(std::move(clip));
  }

  void AddShape(const Line& line, const mat4& place, int part) {
    if (level_ > 0 && line.Has("near")) return;
    const Triangles shape = MakeShape(line, level_);
    const int outside = Color(line.what, line), inside = Color(line.Word("inside", line.what), line);
    const float jitter = line.Number("jitter", 0), vary = line.Number("vary", .05f);
    const vec3 seed = line.Vector("at", vec3(0));
    const bool smooth = line.Has("smooth");
    const auto copies = Copies(line);
    for (size_t copy = 0; copy < copies.size(); ++copy) {
      const mat4 own = place * copies[copy];
      auto corners = shape.corners;
      for (vec3& p : corners) {
        if (jitter > 0) {
          // The shift depends on where a corner is, so corners of neighbouring faces at one place
          // move together and no gap opens. The copy's number and `at` make other copies and lines
          // differ.
          const vec3 q = p + vec3(float(copy) * 3.1f) + seed;
          p += jitter * (vec3(Hash(q.x, q.y, q.z), Hash(q.y + 7, q.z, q.x), Hash(q.z + 3, q.x, q.y)) * 2.f - 1.f);
        }
        p = vec3(own * vec4(p, 1));
      }
      if (level_ == 2 && Small(corners)) continue;
      AddFoot(corners);
      // Each copy is a shape of its own with its triangles in a row, which Coarsen relies on to
      // tell shapes apart.
      ++shapes_;
      const bool mirrored = glm::determinant(mat3(own)) < 0;
      const vec3 origin(own[3]);
      const float tone = 1 + vary * 2 * (Hash(origin.x * 5 + float(copy), origin.y * 5, origin.z * 5) - .5f);
      // Rounds to 1/2000 of a unit, so that corners which differ only by a rounding error count as
      // one point.
      const auto key = [](vec3 p) { return std::tuple(lround(p.x * 2000), lround(p.y * 2000), lround(p.z * 2000)); };
      std::map<std::tuple<long, long, long>, vec3> soft; // summed normals of the faces at a point
      for (size_t i = 0; i < corners.size(); i += 3) {
        // A mirrored place turns faces inside out; swapping two corners turns them back. It must
        // happen before the normals are taken.
        if (mirrored) std::swap(corners[i + 1], corners[i + 2]);
        const vec3 normal = glm::cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]);
        if (smooth)
          for (size_t k = 0; k < 3; ++k) soft[key(corners[i + k])] += normal;
      }
      vec3 face(0);
      float faceTone = tone; // soft ones vary from near only, so that far ones share their corners
      for (size_t i = 0; i < corners.size(); i += 3) {
        const vec3 *v = &corners[i], across = glm::cross(v[1] - v[0], v[2] - v[0]);
        if (glm::length(across) < 1e-12f) continue;
        // A new tone only where the direction changes, so that the two halves of a flat square
        // look like one face. `face` starts at zero, so the first triangle gets a tone of its own
        // unless it is soft and far.
        if (glm::dot(face, glm::normalize(across)) < .9999f && !(smooth && level_ > 0))
          faceTone = tone * (1 + vary * (Hash(v[0].x + v[1].x, v[0].y + v[2].y, v[0].z + float(i)) - .5f));
        face = glm::normalize(across);
        Triangle triangle;
        triangle.name = shape.inside[i / 3] ? inside : outside;
        triangle.tone = faceTone;
        triangle.glow = line.Number("glow", 0);
        triangle.sway = line.Number("sway", 0);
        triangle.part = part;
        triangle.shape = shapes_;
        triangle.smooth = smooth;
        for (int k = 0; k < 3; ++k) {
          triangle.corners[k] = v[k];
          triangle.normals[k] = glm::normalize(smooth ? soft[key(v[k])] : across);
        }
        built_.triangles.push_back(triangle);
      }
    }
  }

  // Too small for a shadow that one sees from afar.
  static bool Small(const std::vector<vec3>& corners) {
    vec3 low(1e9f), high(-1e9f);
    for (vec3 p : corners) low = glm::min(low, p), high = glm::max(high, p);
    return glm::length(high - low) < .4f;
  }

  // What stands on the ground darkens it, and draws foam in water.
  void AddFoot(const std::vector<vec3>& corners) {
    // `floating` is set by a line of the model, so it counts only for shapes below that line.
    const float reach = built_.mesh.floating ? .9f : .3f; // boats are widest above the water
    vec3 low(1e9f), high(-1e9f);
    float top = -1e9f;
    for (vec3 p : corners) {
      top = std::max(top, p.y);
      if (p.y > reach) continue;
      low = glm::min(low, p);
      high = glm::max(high, p);
    }
    // With no corner within reach `low` is still 1e9, so this catches that too, besides what
    // hovers and what lies wholly below the ground.
    if (low.y > .12f || top < -.1f) return;
    // Middle x and z, then half the sizes: x from 0 to 2 and z from 0 to 1 give (1, .5, 1, .5).
    const vec4 foot((low.x + high.x) / 2, (low.z + high.z) / 2, (high.x - low.x) / 2, (high.z - low.z) / 2);
    if (std::max(foot.z, foot.w) > .05f) built_.mesh.feet.push_back(foot);
  }

  int Color(std::string name, const Line& line) {
    if (const auto painted = paint_.find(name); painted != paint_.end()) name = painted->second;
    const int found = palette_.Find(name);
    if (found < 0)
      complain_(line.place, name.empty() ? "`" + line.word + "` needs a colour behind it"
                                         : "the palette has no colour `" + name + "`; add it or take another");
    // After a complaint it goes on with index 0, so that callers never get -1.
    return std::max(found, 0);
  }

  // Multiplies the rests from the part up to the root, so that the outermost one is applied last.
  mat4 Resting(int part) const {
    mat4 place(1);
    for (; part >= 0; part = built_.mesh.parts[size_t(part)].above)
      place = built_.mesh.parts[size_t(part)].Rest() * place;
    return place;
  }

  const Palette& palette_;
  const FindModel& find_;
  const int level_;
  const Complain& complain_;
  std::map<std::string, std::string> paint_;
  Clips clips_;
  int depth_ = 0, shapes_ = 0;
};

} // namespace

int Palette::Find(std::string_view name) const {
  for (size_t i = 0; i < colors.size(); ++i)
    if (colors[i].first == name) return int(i);
  return -1;
}

Palette ParsePalette(std::string_view text, std::string_view file, const Complain& complain) {
  Palette palette;
  for (const Line& line : ParseLines(
           text, file, [](std::string_view) { return nullptr; }, complain)) {
    const auto color = ParseColor(line.what);
    if (!color) complain(line.place, "write a colour as `NAME #RRGGBB`");
    // A colour that can't be read still takes its place in the list, as black.
    palette.colors.emplace_back(line.word, color.value_or(vec4(0)));
  }
  // Vertices keep the index of a colour in one byte.
  if (palette.colors.size() > 255) complain({file, 0}, "a palette has room for 255 colours");
  return palette;
}

std::vector<Line> ParseModels(std::string_view text, std::string_view file, const Complain& complain) {
  auto lines = ParseLines(text, file, ModelKeys, complain);
  for (const Line& line : lines)
    if (line.word != "model" || line.what.empty())
      complain(line.place, "a file of models consists of `model NAME` blocks; indent what belongs to one");
  return lines;
}

Built BuildModel(const Line& model, const Palette& palette, const FindModel& find, int level,
                 const Complain& complain) {
  return Builder(palette, find, level, complain).Build(model);
}

} // namespace ember::pack
