/*
 * Makes a packed model of its text. The constructor builds the levels, near, far and for shadows,
 * with the box, colours and feet; Finish thins, shades and strips a copy of them, and Bytes turns
 * triangles into shared vertices. Corner squeezes the values into bytes, which is why parts and
 * colours have limits. An empty level 1 means that the far one had no fewer triangles than the
 * near one; Finish fills it from level 0 where it needs one to change.
 */
#include "tools/pack/model/model.h"
#include "tools/pack/model/coarsen.h"
#include "tools/pack/model/shade.h"
#include <cstring>

namespace ember::pack {
namespace {

constexpr float FarShift = .03f; // about a pixel at the usual distance

MeshVertex Corner(const Triangle& triangle, int k, const Box& box) {
  const auto byte = [](float value) { return uint8_t(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
  MeshVertex vertex{};
  vertex.place = triangle.corners[k];
  for (int axis = 0; axis < 3; ++axis) vertex.normal[axis] = int8_t(std::lround(triangle.normals[k][axis] * 127));
  vertex.glow = int8_t(std::lround(triangle.glow * 127));
  vertex.shade = byte(triangle.shade[k]);
  vertex.part = uint8_t(triangle.part);
  const float height = std::max(box.high.y, .5f); // leaves' tips move most
  // In a model 2 units high the tip at (0, 2, 0) is 1.1 away from the point at 45% of the height,
  // so it gets .55 of the sway.
  vertex.sway = byte(triangle.sway * std::min(glm::length(vertex.place - vec3(0, box.high.y * .45f, 0)) / height, 1.f));
  vertex.name = uint8_t(triangle.name);
  vertex.tone = uint8_t(std::clamp(std::lround(triangle.tone * 128), 0l, 255l));
  return vertex;
}

using PlaceKey = std::array<char, sizeof(vec3) + 2>;
// Places are equal only bit for bit. Part and sway belong to the key, since corners that move
// differently can't share a vertex.
PlaceKey KeyOf(const MeshVertex& vertex) {
  PlaceKey key;
  std::memcpy(key.data(), &vertex.place, sizeof(vec3));
  key[sizeof(vec3)] = char(vertex.part);
  key[sizeof(vec3) + 1] = char(vertex.sway);
  return key;
}

// Corners of different faces at one place share a vertex as long as their shade agrees. Of flat faces only the last
// corner tells the normal and the colour, so each needs a single vertex of its own: a third of the usual number.
class Facets {
public:
  explicit Facets(const Box& box) : box_(box) { level.facets = true; }
  Mesh::Level level;

  void Add(const Triangle& triangle) {
    MeshVertex corners[3];
    for (int k = 0; k < 3; ++k) corners[k] = Corner(triangle, k, box_);
    // Prefers a last corner that needs no new vertex. The other two follow in the same turn, so
    // the face keeps its side: last 0 gives the order 1, 2, 0.
    int last = 2;
    for (int k = 0; k < 3; ++k)
      if (Find(corners[k], true) >= 0) last = k;
    const uint16_t own = Take(corners[last], true);
    level.triangles.push_back(Take(corners[(last + 1) % 3], false));
    level.triangles.push_back(Take(corners[(last + 2) % 3], false));
    level.triangles.push_back(own);
  }

private:
  static bool SameFace(const MeshVertex& a, const MeshVertex& b) {
    return std::equal(a.normal, a.normal + 3, b.normal) && a.glow == b.glow && a.name == b.name && a.tone == b.tone;
  }
  // A vertex that will do, or -1. As a last corner it must belong to no other face.
  int Find(const MeshVertex& corner, bool last) const {
    const auto found = at_.find(KeyOf(corner));
    if (found == at_.end()) return -1;
    for (uint16_t place : found->second) {
      const MeshVertex& known = level.vertices[place];
      if (std::abs(known.shade - corner.shade) > 12) continue;
      // A vertex that is the last corner of one face may still serve others as one of their first
      // two.
      if (!last || !taken_[place] || SameFace(known, corner)) return place;
    }
    return -1;
  }
  uint16_t Take(const MeshVertex& corner, bool last) {
    int place = Find(corner, last);
    if (place < 0) {
      place = int(level.vertices.size());
      level.vertices.push_back(corner);
      taken_.push_back(false);
      at_[KeyOf(corner)].push_back(uint16_t(place));
    }
    if (last) {
      // This face's normal and colour replace those of a vertex that so far lent only its place,
      // or had the same ones. Its shade stays, since other faces were matched against it.
      const uint8_t shade = level.vertices[size_t(place)].shade;
      level.vertices[size_t(place)] = corner;
      level.vertices[size_t(place)].shade = shade;
      taken_[size_t(place)] = true;
    }
    return uint16_t(place);
  }

  const Box& box_;
  std::vector<bool> taken_;
  std::map<PlaceKey, std::vector<uint16_t>> at_;
};

Mesh::Level ToLevel(const std::vector<Triangle>& triangles, const Box& box, bool evenlyLit) {
  // A single soft triangle rules out facets, where one corner tells the normal of the whole face.
  if (evenlyLit && std::none_of(triangles.begin(), triangles.end(), [](const Triangle& t) { return t.smooth; })) {
    Facets facets(box);
    for (const Triangle& triangle : triangles) facets.Add(triangle);
    return std::move(facets.level);
  }
  Mesh::Level level;
  std::map<std::array<char, sizeof(MeshVertex)>, uint16_t> known; // smooth faces share most corners
  for (const Triangle& triangle : triangles)
    for (int k = 0; k < 3; ++k) {
      const MeshVertex vertex = Corner(triangle, k, box);
      std::array<char, sizeof vertex> bytes;
      std::memcpy(bytes.data(), &vertex, sizeof vertex);
      const auto [place, fresh] = known.try_emplace(bytes, uint16_t(level.vertices.size()));
      if (fresh) level.vertices.push_back(vertex);
      level.triangles.push_back(place->second);
    }
  return level;
}

// Those that lie in others add nothing.
void DropHidden(std::vector<vec4>& feet) {
  // Large ones first, so that a foot is tested against the larger ones already kept, and the limit
  // of 12 costs only the smallest.
  std::sort(feet.begin(), feet.end(), [](vec4 a, vec4 b) { return a.z * a.w > b.z * b.w; });
  std::vector<vec4> kept;
  for (vec4 foot : feet) {
    const auto covers = [&](vec4 other) {
      // The .7 lets a foot stick out a little: with half a width of .5, .6 off the middle of one
      // with 1, it gives .95 and is dropped, though it reaches 1.1.
      return std::abs(foot.x - other.x) + foot.z * .7f < other.z && std::abs(foot.y - other.y) + foot.w * .7f < other.w;
    };
    if (std::none_of(kept.begin(), kept.end(), covers) && kept.size() < 12) kept.push_back(foot);
  }
  feet = std::move(kept);
}

} // namespace

PackedModel::PackedModel(const Line& model, const Palette& palette, const FindModel& find, const Complain& complain) {
  Built fine = BuildModel(model, palette, find, 0, complain);
  const auto coarse = [&](int level) { // with the same mistakes
    return BuildModel(model, palette, find, level, [](Place, const std::string&) {}).triangles;
  };
  if (fine.triangles.empty()) complain(model.place, "`" + model.what + "` has no triangles");
  // Triangles name their vertices in 16 bits: 21000 times 3 corners is 63000, which fits even if
  // none are shared. A part has to fit into a byte.
  if (fine.triangles.size() > 21000 || fine.mesh.parts.size() > 255)
    complain(model.place, "`" + model.what + "` is too large: a model has at most 21000 triangles and 255 parts");
  mesh_ = std::move(fine.mesh);
  sheer_ = fine.sheer;
  mesh_.box = {vec3(1e9f), vec3(-1e9f)};
  for (const Triangle& triangle : fine.triangles)
    for (vec3 corner : triangle.corners) {
      mesh_.box.low = glm::min(mesh_.box.low, corner);
      mesh_.box.high = glm::max(mesh_.box.high, corner);
    }
  for (auto& [name, value] : palette.colors) mesh_.colors.push_back({name, value});
  DropHidden(mesh_.feet);
  if (auto far = coarse(1); far.size() < fine.triangles.size()) levels_[1] = std::move(far);
  if (!mesh_.flat && !sheer_) levels_[2] = coarse(2);
  for (Triangle& triangle : levels_[2]) { // shadows have no colour, so all faces can share their corners
    triangle.name = 0;
    triangle.tone = 1;
    triangle.glow = 0;
    for (vec3& normal : triangle.normals) normal = vec3(0, 1, 0);
  }
  levels_[0] = std::move(fine.triangles);
}

std::string PackedModel::Finish() const {
  // A copy, so that the model itself stays unshaded and can be finished again.
  PackedModel shaded = *this;
  // Who walks and what floats is drawn anew in each frame, the former in crowds.
  const bool walks = std::ranges::any_of(*mesh_.clips, [](const Clip& clip) { return clip.name == "walk"; });
  if (walks || (mesh_.floating && !sheer_)) {
    auto& far = shaded.levels_[1];
    if (far.empty()) far = shaded.levels_[0];
    Coarsen(far, walks ? FarShift : FarShift / 3);
  }
  // Shade is kept for each corner, so Coarsen has to move the corners first.
  for (int i : {0, 1}) Shade(shaded.levels_[i], !mesh_.floating);
  if (!mesh_.flat && !sheer_) {
    auto& far = shaded.levels_[1];
    // Taken after shading, so the copy comes shaded. The near level itself keeps the faces that
    // are dropped here.
    if (far.empty()) far = shaded.levels_[0];
    for (auto* level : {&far, &shaded.levels_[2]})
      if (mesh_.Moves()) DropUnseenInParts(*level);
      else DropUnseen(*level);
  }
  return shaded.Bytes();
}

std::string PackedModel::Bytes() const {
  Mesh mesh = mesh_;
  const vec3 size = mesh.box.Size(); // near lamps and on large ones, light changes within a face
  // An anchor of any name but `smoke` counts as a lamp.
  const bool lamps = std::any_of(mesh.anchors.begin(), mesh.anchors.end(), [](auto& a) { return a.name != "smoke"; });
  const bool evenlyLit = !lamps && std::max(size.x, size.z) < 3.2f;
  // Level 2 never takes facets: its faces already agree in normal and colour, so they share
  // corners anyway.
  for (int i = 0; i < Mesh::Levels; ++i) mesh.levels[i] = ToLevel(levels_[i], mesh_.box, evenlyLit && i < 2);
  return mesh.Pack();
}

} // namespace ember::pack
