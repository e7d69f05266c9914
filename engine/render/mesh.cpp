#include "engine/render/mesh.h"
#include "engine/core/save_graph.h"
#include <cstring>

namespace ember {
namespace {

// What a file holds: the mesh with its levels as plain bytes.
struct PackedMesh {
  std::string name;
  std::vector<std::string> vertices, triangles;
  std::vector<int> facets;
  std::vector<MeshPart> parts;
  std::vector<MeshAnchor> anchors;
  Clips clips;
  std::vector<MeshColor> colors;
  std::vector<vec4> feet;
  Box box;
  bool floating = false, flat = false;
  FIELDS(name, vertices, triangles, facets, parts, anchors, clips, colors, feet, box, floating, flat)
};

template <class T> std::string ToBytes(const std::vector<T>& items) {
  return {reinterpret_cast<const char*>(items.data()), items.size() * sizeof(T)};
}
template <class T> std::vector<T> FromBytes(const std::string& bytes) {
  std::vector<T> items(bytes.size() / sizeof(T));
  if (!items.empty()) std::memcpy(items.data(), bytes.data(), items.size() * sizeof(T));
  return items;
}

} // namespace

Box Around(const Box& box, const mat4& m) {
  const vec3 center = vec3(m * vec4(box.Center(), 1)), half = box.Size() * .5f;
  const vec3 reach = glm::abs(vec3(m[0])) * half.x + glm::abs(vec3(m[1])) * half.y + glm::abs(vec3(m[2])) * half.z;
  return {center - reach, center + reach};
}

int Mesh::FindPart(std::string_view part) const {
  for (size_t i = 0; i < parts.size(); ++i)
    if (parts[i].name == part) return int(i);
  return -1;
}

void Mesh::Paint(const OrderedMap<std::string, std::string>& paint) {
  std::vector<vec3> values;
  for (const MeshColor& color : colors) {
    const std::string* with = paint.Find(color.name);
    const auto found = std::find_if(colors.begin(), colors.end(), [&](auto& c) { return with && c.name == *with; });
    values.push_back(found == colors.end() ? color.value : found->value);
  }
  for (Level& level : levels)
    for (MeshVertex& vertex : level.vertices)
      for (int i = 0; i < 3; ++i)
        vertex.color[i] = uint8_t(std::min(std::lround(values[vertex.name][i] * float(vertex.tone) * 255 / 128), 255l));
}

std::string Mesh::Pack() const {
  PackedMesh packed;
  packed.name = name;
  for (const Level& level : levels) {
    packed.vertices.push_back(ToBytes(level.vertices));
    packed.triangles.push_back(ToBytes(level.triangles));
    packed.facets.push_back(level.facets);
  }
  packed.parts = parts;
  packed.anchors = anchors;
  if (clips) packed.clips = *clips;
  packed.colors = colors;
  packed.feet = feet;
  packed.box = box;
  packed.floating = floating;
  packed.flat = flat;
  return GraphToBytes(packed);
}

std::shared_ptr<Mesh> Mesh::Unpack(std::string_view bytes) {
  auto packed = GraphFromBytes<PackedMesh>(bytes);
  if (!packed || packed->vertices.size() != Levels || packed->triangles.size() != Levels ||
      packed->facets.size() != Levels)
    return nullptr;
  auto mesh = std::make_shared<Mesh>();
  mesh->name = packed->name;
  mesh->parts = std::move(packed->parts);
  mesh->anchors = std::move(packed->anchors);
  mesh->clips = std::make_shared<Clips>(std::move(packed->clips));
  mesh->colors = std::move(packed->colors);
  mesh->feet = std::move(packed->feet);
  mesh->box = packed->box;
  mesh->floating = packed->floating;
  mesh->flat = packed->flat;
  for (int i = 0; i < Levels; ++i) {
    Level& level = mesh->levels[i];
    level.vertices = FromBytes<MeshVertex>(packed->vertices[size_t(i)]);
    level.triangles = FromBytes<uint16_t>(packed->triangles[size_t(i)]);
    level.facets = packed->facets[size_t(i)] != 0;
    for (const MeshVertex& vertex : level.vertices)
      if (vertex.part >= mesh->parts.size() || vertex.name >= mesh->colors.size()) return nullptr;
    for (uint16_t corner : level.triangles)
      if (corner >= level.vertices.size()) return nullptr;
  }
  std::vector<mat4> resting;
  for (size_t i = 0; i < mesh->parts.size(); ++i) {
    const MeshPart& part = mesh->parts[i];
    if (part.above >= int(i)) return nullptr;
    resting.push_back((part.above < 0 ? mat4(1) : resting[size_t(part.above)]) * part.Rest());
    mesh->toParts.push_back(glm::inverse(resting.back()));
  }
  mesh->Paint({});
  return mesh;
}

} // namespace ember
