// What hides the world: clouds over what nobody has seen, the haze at their edge, and the night.
#include "engine/render/noise.h"
#include "engine/world/camera.h"
#include "engine/world/draw_once.h"
#include "engine/world/ground.h"
#include "engine/world/light.h"
#include "engine/world/stage.h"

namespace ember {

void Stage::SetClear() {
  scenery_.clear[0] = vec4(0, 0, clouds.Last() ? -1e4f : 1e4f, 0);
  scenery_.clear[1] = vec4(0, 0, -1e4f, 0);
  int place = 0;
  for (const Clouds* one : clouds)
    if (place < 2) {
      const vec3 at = one->Where().Position();
      scenery_.clear[place++] = vec4(at.x, at.z, one->material_->Float("_fangwei", one->clear), 0);
    }
}

void Stage::SetDarkness() {
  const Darkness* darkness = this->darkness.Last();
  dark_ = darkness ? darkness->material_->GetPicture("_MainTex") : nullptr;
  if (!dark_) return;
  scenery_.darkness = &dark_->Texture();
  scenery_.darkColor = darkness->material_->Color("_Unexplored");
  scenery_.darkExtent = darkness->extent;
}

float Stage::Explored(vec2 at) const {
  const auto inside = [&](vec4 circle) { return circle.z - glm::length(at - vec2(circle)); };
  const float ragged = ground_ ? ground_->loaded_->Ragged(at.x, at.y) : .5f;
  return glm::smoothstep(-1.2f, 1.2f,
                         std::max(inside(scenery_.clear[0]), inside(scenery_.clear[1])) - (ragged - .5f) * 3);
}

// Whether haze hides the foot of a tree: its top would float on it.
bool Stage::Floats(const Mesh& mesh, vec2 at, float clear) const {
  const float height = mesh.box.high.y;
  return height > 1.5f && height < 4 && std::min(Explored(at), Explored(at + vec2(0, 1))) < clear;
}

// What the place does to the light on a model.
void Stage::Shade(Instance& instance, const Mesh& mesh, vec2 at) const {
  if (!mesh.flat) instance.ring = Overcast(at, time_);
  if (ground_ && scenery_.light.lamp != vec3(0)) instance.lamp = ground_->map_->Lamps(at.x, at.y);
  if (dark_) {
    const ivec2 size = dark_->Size();
    instance.dark = 1 - dark_->At(ivec2((at / scenery_.darkExtent + .5f) * vec2(size))).r;
  }
}

// Balls of cloud over what nobody has seen, and haze along its edge.
void Stage::AddClouds(const Camera& camera) {
  if (!cloud_) cloud_ = LoadMesh("cloud");
  if (!cloud_) return;
  const mat4 back = glm::inverse(camera.ProjectionMatrix() * camera.ViewMatrix());
  const vec3 eye = camera.Where().Position();
  vec2 ground[2] = {vec2(1e9f), vec2(-1e9f)}; // what the view shows of it
  for (vec2 corner : {vec2(-1, -1), vec2(1, -1), vec2(-1, 1), vec2(1, 1)}) {
    const vec4 near = back * vec4(corner, -1, 1);
    const Ray ray{eye, glm::normalize(vec3(near) / near.w - eye)};
    const vec3 meets = ray.Meet(vec3(0)).value_or(ray.At(camera.farthest));
    const vec2 at(meets.x, meets.z);
    ground[0] = glm::min(ground[0], at), ground[1] = glm::max(ground[1], at);
  }
  const auto around = [&](vec2 step, const auto& visit) { // places that stay where they are when the view moves
    const ivec2 low(glm::floor((ground[0] - 3.f) / step)), high(glm::ceil((ground[1] + vec2(3, 6)) / step));
    for (int j = low.y; j < high.y; ++j)
      for (int i = low.x; i < high.x; ++i) visit(vec2(i, j) * step);
  };
  around({2.9f, 2.5f}, [&](vec2 cell) { // rows from far to near
    const float h = Hash(cell.x, cell.y, 6);
    const vec2 at = cell + (vec2(Hash(cell.x, cell.y), Hash(cell.y, cell.x)) - .5f) * 2.f;
    const float explored = Explored(at);
    if (explored > .6f) return;
    const float size = (.6f + (1 - explored) * (.6f + .9f * h)) * glm::smoothstep(.6f, .5f, explored);
    const float hill = std::max(0.f, GroundHeight(at.x, at.y));
    const vec3 place(at.x, WaterLevel + .9f + h * .8f + hill, at.y);
    const float reach = 2.2f * size;
    if (renderer_.Sees({place - reach, place + reach}))
      renderer_.Add(
          *cloud_, Instance(glm::scale(glm::rotate(glm::translate(mat4(1), place), h * 40, vec3(0, 1, 0)), vec3(size))),
          Layer::Cloud);
  });
  const vec3 haze = (scenery_.light.fog * .62f + scenery_.light.sky * .3f + scenery_.light.sun * .36f) * .82f;
  around({1.3f, 1.3f}, [&](vec2 cell) {
    const vec2 at = cell + vec2(Hash(cell.x, cell.y), Hash(cell.y, cell.x)) - .5f;
    const float explored = Explored(at);
    if (explored < .3f || explored > .97f) return;
    const vec3 place(at.x, WaterLevel + 1.2f + Hash(cell.x, cell.y, 3), at.y);
    const float size = 1.3f + 1.5f * Hash(cell.x, cell.y, 8);
    if (renderer_.Sees({place - size, place + size}))
      flecks_.push_back({.place = place, .size = size, .color = vec4(haze, .45f)});
  });
}

} // namespace ember
