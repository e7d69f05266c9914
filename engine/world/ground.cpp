/*
 * Reads an island, answers how high one stands on it, and at the first drawn frame turns its bytes
 * into a texture, terrain tiles and decoration. OnCreate only loads, so heights can be asked
 * before anything is prepared; Prepare then makes the map before the decorations, since they leave
 * footprints on it. Enabling and disabling enters and leaves the stage's lists, where GroundHeight
 * finds its ground; a sea is only counted.
 */
#include "engine/world/ground.h"
#include "engine/content/content.h"
#include "engine/core/save_graph.h"
#include "engine/render/noise.h"
#include "engine/world/meshes.h"
#include "engine/world/stage.h"
#include <cstring>

namespace ember {
COMPONENT(Ground)
COMPONENT(Sea)
COMPONENT(Clouds)
COMPONENT(Darkness)

void Ground::OnCreate() {
  // A bare name such as "home" reads "ground/home.island"; one with a slash gets no folder in
  // front.
  const auto bytes = Use<Content>().Read((island.find('/') == island.npos ? "ground/" : "") + island + ".island");
  if (!bytes) return;
  std::shared_ptr<const Island> read = GraphFromBytes<Island>(*bytes);
  // Height and the map index the island's byte strings unchecked, so only one whose sizes fit is
  // kept.
  if (read && read->Sound()) loaded_ = std::move(read);
  else LogError("The island " + island + " is damaged.");
}
void Ground::OnEnable() {
  Use<Stage>().grounds.Enter(*this);
  Use<Stage>().GroundChanged();
}
void Ground::OnDisable() {
  Use<Stage>().grounds.Leave(*this);
  Use<Stage>().GroundChanged();
}

float Ground::Height(float x, float z) const { return loaded_ ? std::max(loaded_->Height(x, z), WaterLevel) : 0; }
float GroundHeight(float x, float z) {
  const Ground* ground = Use<Stage>().grounds.Last();
  return ground ? ground->Height(x, z) : 0;
}

// What only drawing needs, at the first frame that is drawn.
void Ground::Prepare() {
  // The flag is set even without an island, so each later call ends here.
  if (std::exchange(prepared_, true) || !loaded_) return;
  const Island& from = *loaded_;
  terrain_.size = from.size;
  terrain_.paint = gl::Texture(ivec2(from.paintSize), from.paint.data());
  for (const Island::Tile& tile : from.tiles) {
    std::vector<GroundVertex> vertices(tile.vertices.size() / sizeof(GroundVertex));
    std::vector<uint16_t> triangles(tile.triangles.size() / sizeof(uint16_t));
    std::memcpy(vertices.data(), tile.vertices.data(), vertices.size() * sizeof(GroundVertex));
    std::memcpy(triangles.data(), tile.triangles.data(), triangles.size() * sizeof(uint16_t));
    terrain_.AddTile(tile.box, vertices, triangles);
  }
  map_ = std::make_shared<GroundMap>(loaded_);

  // Rounded up, so that the rim has squares too: 48 units give 6 across, 50 give 7.
  const int across = int(std::ceil(from.size / GrowthSquare));
  growth_.resize(size_t(across) * size_t(across));
  for (const Decor& decor : from.decor) {
    const auto mesh = Use<Meshes>().Get(decor.model, decor.paint);
    if (!mesh) continue;
    for (vec4 place : decor.places) {
      const vec3 at(place.x, Height(place.x, place.y), place.y);
      const mat4 matrix = glm::scale(glm::rotate(glm::translate(mat4(1), at), place.z, vec3(0, 1, 0)), vec3(place.w));
      Growth growth{mesh, Instance(matrix), Around(mesh->box, matrix), mesh->box.high.y < 1.2f};
      growth.instance.brightness = 1 + (Hash(place.x, place.y) - .5f) * .28f;
      // On 48 units x = -24 gives square 0; x = 24 would give 6 and is held to 5.
      const ivec2 square = glm::clamp(ivec2((vec2(place) + from.size / 2) / GrowthSquare), ivec2(0), ivec2(across - 1));
      growth_[size_t(square.y * across + square.x)].push_back(std::move(growth));
      // Marked as grown, so that the map doesn't count this ground as built.
      LeaveFootprint(footprints_.emplace_back(), map_, *mesh, matrix, true);
    }
  }
}

void Sea::OnEnable() { ++Use<Stage>().seas; }
void Sea::OnDisable() { --Use<Stage>().seas; }

void Clouds::OnEnable() { Use<Stage>().clouds.Enter(*this); }
void Clouds::OnDisable() { Use<Stage>().clouds.Leave(*this); }

void Darkness::OnEnable() { Use<Stage>().darkness.Enter(*this); }
void Darkness::OnDisable() { Use<Stage>().darkness.Leave(*this); }

} // namespace ember
