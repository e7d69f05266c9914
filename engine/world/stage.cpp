#include "engine/world/stage.h"
#include "engine/render/model_painter.h"
#include "engine/render/unseen.h"
#include "engine/world/camera.h"
#include "engine/world/draw_once.h"
#include "engine/world/ground.h"
#include "engine/world/light.h"
#include "engine/world/model.h"
#include "engine/world/particles.h"

namespace ember {
namespace {

// A square for soft shadows under walkers.
std::shared_ptr<Mesh> MakeBlot() {
  auto mesh = std::make_shared<Mesh>();
  for (vec2 corner : {vec2(-1, -1), vec2(-1, 1), vec2(1, 1), vec2(1, -1)})
    mesh->levels[0].vertices.emplace_back().place = {corner.x, .02f, corner.y};
  mesh->levels[0].triangles = {0, 1, 2, 0, 2, 3};
  mesh->box = {{-1, 0, -1}, {1, 0, 1}};
  return mesh;
}

// Who walks, and small things that move, have a blot in place of a shadow, and leave no marks on the ground: it would
// be painted anew at each step.
bool Walks(const Mesh& mesh) {
  if (!mesh.Moves() || mesh.floating) return false;
  return (mesh.box.high.y < 2 && mesh.feet.size() < 8) ||
         std::ranges::any_of(*mesh.clips, [](const Clip& clip) { return clip.name == "walk"; });
}
bool Flies(const Mesh& mesh) { return mesh.Moves() && mesh.floating && mesh.box.high.y < .5f; }

// Not a building, whatever moves on it.
bool Roams(const Mesh& mesh, bool lot) { return !lot && (Walks(mesh) || Flies(mesh)); }

// Haze hides the foot of a tree that stands nearer to the clouds.
constexpr float Clear = .85f;

// The ground on which a model stands. One with a lot lies on the highest of it: else its beds would be half below where
// the meadow sinks to the beach.
float Footing(const Ground& ground, const Mesh& mesh, const mat4& place, bool lot) {
  float height = ground.Height(place[3].x, place[3].z);
  constexpr int Steps = 6; // across it
  for (int x = 0; lot && x <= Steps; ++x)
    for (int z = 0; z <= Steps; ++z) {
      const vec3 part = mesh.box.low + mesh.box.Size() * vec3(x, 0, z) / float(Steps);
      const vec4 at = place * vec4(part.x, 0, part.z, 1);
      height = std::max(height, ground.Height(at.x, at.z));
    }
  return height;
}

} // namespace

Stage::Stage() : blot_(MakeBlot()), renderer_(Use<WorldRenderer>()), scenery_(renderer_.scenery) {}
Stage::~Stage() = default;

void Stage::GroundChanged() {
  for (Model* model : models) {
    model->version_ = 0;
    model->left_ = vec4(1e9f);
  }
  for (PointLight* light : pointLights) light->marked_ = vec4(0);
  renderer_.ShadowsChanged();
}

void Stage::OnStep(Step) {
  const Ref<Camera> camera = Camera::Main();
  if (camera && !covered && gl::Ready() && !frameUnseen) {
    time_ = float(World::Get().clock.Now());
    scenery_.time = time_;
    scenery_.flicker = 1 + .06f * std::sin(time_ * 9) + .05f * std::sin(time_ * 14.3f + 1);
    const MainLight* sun = mainLights.Last();
    scenery_.light = sun ? sun->Now() : Lighting();
    const Transform& eye = camera->Where();
    const Ray ahead{eye.Position(), eye.Forward()};
    const vec3 target = ahead.Meet(vec3(0)).value_or(ahead.At(camera->farthest / 2));
    toEye_ = -ahead.direction;
    renderer_.See({camera->ViewMatrix(), camera->ProjectionMatrix(), target});

    ground_ = grounds.Last();
    if (ground_) ground_->Prepare();
    if (ground_ && !ground_->map_) ground_ = nullptr; // without an island
    SetClear();
    SetDarkness();
    AddModels();
    AddLamps();
    if (ground_) {
      AddGrowth();
      ground_->map_->Refresh(ground_->terrain_.map);
      scenery_.terrain = &ground_->terrain_;
    }
    scenery_.sea = seas > 0;
    if (clouds.Last()) AddClouds(*camera);
    for (const Particles* one : particles) one->Collect(flecks_);
    for (const Fleck& fleck : flecks_)
      if (renderer_.Sees({fleck.place - fleck.size, fleck.place + fleck.size})) renderer_.Add(fleck);
    for (const Once& one : once_)
      if (!renderer_.Sees(one.box)) continue;
      else if (one.over) renderer_.Add(*one.mesh, one.instance, Layer::Over);
      else AddResting(*one.mesh, one.instance);
  }
  flecks_.clear();
  once_.clear();
}

// ---- models ----

void Stage::AddResting(const Mesh& mesh, Instance instance, Shown shown) {
  if (mesh.Moves()) {
    const auto rows = renderer_.AddParts(mesh.parts.size(), instance);
    for (size_t i = 0; i < rows.size(); ++i) rows[i] = vec4(i % 3 == 0, i % 3 == 1, i % 3 == 2, 0);
  }
  renderer_.Add(mesh, instance, mesh.flat ? Layer::Flat : Layer::Solid, shown);
}

void Stage::AddModels() {
  for (Model* model : models)
    if (model->mesh_) AddModel(*model);
}

// Where it stands now, and what it leaves there.
void Stage::Follow(Model& model) {
  const Mesh& mesh = *model.mesh_;
  const uint32_t version = model.Where().Version();
  if (version != model.version_) {
    model.version_ = version;
    mat4 place = model.Where().Matrix();
    if (model.grounded && ground_) place[3].y += Footing(*ground_, mesh, place, model.lot);
    model.place_ = place;
    std::ranges::copy(Instance(place).rows, model.instance_.rows); // its material's part stays
    model.box_ = Around(mesh.box, place);
    model.throws_ = model.marks && !mesh.flat && !Roams(mesh, model.lot);
    model.moving_ = true;
  } else model.moving_ = std::exchange(model.posed_, false);
  model.rests_ = model.moving_ ? 0 : model.rests_ + 1;
  const bool stopped = std::exchange(model.wasMoving_, model.moving_) && !model.moving_, elsewhere = Elsewhere(model);
  if ((elsewhere || (stopped && mesh.Moves())) && model.throws_ && mesh.box.high.y >= ShadowLowest)
    renderer_.ShadowsChanged();
  if (elsewhere || model.Burns() != model.marked_) {
    model.marked_ = model.Burns();
    model.footprint_.Clear();
    if (ground_ && model.throws_) {
      LeaveFootprint(model.footprint_, ground_->map_, mesh, model.place_, model.wild);
      LeaveLamps(model.footprint_, ground_->map_, mesh, model.place_, model.Burns());
      if (model.lot) LeaveLot(model.footprint_, ground_->map_, mesh, model.place_);
    }
  }
}

// What its material says.
void Stage::Dress(Model& model) {
  const Material& material = *model.material;
  if (model.materialVersion_ == material.Version()) return;
  model.materialVersion_ = material.Version();
  model.rests_ = 0;
  const bool flat = model.mesh_->flat, tinted = material.Float("_color_change2") > 0;
  const vec4 tint = material.Color(flat ? "_Color" : "_change_a", vec4(1, 1, 1, flat ? 0 : 1));
  model.instance_.tint = flat ? tint : tinted ? vec4(vec3(tint) * vec3(tint), .6f * tint.a) : vec4(0);
  model.instance_.brightness = tinted ? material.Float("_jianbian_2", 1) * 1.3f : 1;
  model.instance_.ring = material.Float("BoundWidth");
  model.instance_.frost = material.Float("_frost");
}

void Stage::AddModel(Model& model) {
  Follow(model);
  Dress(model);
  const Mesh& mesh = *model.mesh_;
  const Box& box = model.box_;
  const vec2 middle(box.Center().x, box.Center().z);
  if (model.wild && ground_ && ground_->map_->Built(middle.x, middle.y)) return;
  const float explored = Explored(middle);
  const bool open = explored > .03f && !Floats(mesh, middle, model.lot ? .5f : Clear);
  const auto sees = [&](float margin) { return open && renderer_.Sees({box.low - margin, box.high + margin}); };
  model.seen_ = sees(.3f);
  if (Roams(mesh, model.lot) && sees(2)) AddBlots(model);
  if (open)
    for (const MeshAnchor& anchor : mesh.anchors) AddAnchor(anchor, model.place_, model.Burns());
  const bool kept = ShownAfter(model.rests_) == Shown::Still && open && renderer_.Keeps(box);
  if (!model.seen_ && !kept && !(model.throws_ && renderer_.MayShadow(box))) return;
  Instance instance = model.instance_;
  instance.fire = model.Burns();
  instance.seen = explored;
  Shade(instance, mesh, middle);
  if (mesh.floating && box.low.y < WaterLevel + .1f) { // it bobs
    model.rests_ = 0;
    mat4 place = glm::rotate(model.place_, .03f * std::sin(time_ * .7f), vec3(0, 1, 0));
    place[3].y += .05f * std::sin(time_ * 1.3f + place[3].x);
    std::ranges::copy(Instance(place).rows, instance.rows);
  }
  if (mesh.Moves()) {
    const size_t count = model.parts_.size();
    matrices_.resize(count);
    model.PoseParts(matrices_);
    const auto rows = renderer_.AddParts(count, instance);
    for (size_t i = 0; i < count; ++i) {
      const mat4 m = glm::transpose(matrices_[i] * mesh.toParts[i]);
      std::copy_n(&m[0], 3, &rows[i * 3]);
    }
  }
  const vec3 size = mesh.box.Size();
  const bool large = std::max(size.x, size.z) > .9f;
  renderer_.Add(mesh, instance,
                mesh.flat        ? Layer::Flat
                : !model.throws_ ? Layer::Figure
                : large          ? Layer::Large
                                 : Layer::Solid,
                model.seen_ || kept ? ShownAfter(model.rests_) : Shown::Hidden);
}

// Shadows and marks on the ground follow what has come to rest, or has gone some way: a tree that shakes does neither.
bool Stage::Elsewhere(Model& model) {
  const vec4 now(model.box_.Center(), model.box_.high.y - model.box_.low.y);
  const float step = !model.moving_ ? .02f : model.mesh_->floating ? .1f : .4f; // foam follows a ship closely
  if (glm::distance(now, model.left_) < step) return false;
  model.left_ = now;
  return true;
}

// Soft shadows of those who move: one at the feet, and a long one away from the sun.
void Stage::AddBlots(const Model& model) {
  const vec3 size = model.mesh_->box.Size() * glm::length(vec3(model.place_[1]));
  const float wide = std::min(size.x, size.z) * .55f;
  const auto add = [&](vec3 at, vec2 along, float length, float dark) {
    mat4 place(wide);
    place[0] = vec4(along.y * wide, 0, -along.x * wide, 0);
    place[2] = vec4(along.x * length, 0, along.y * length, 0);
    place[3] = vec4(at, 1);
    Instance blot(place);
    blot.tint = vec4(0, 0, 0, dark);
    blot.ring = -1;
    renderer_.Add(*blot_, blot, Layer::Flat);
  };
  vec3 feet(model.place_[3]);
  const vec3& sun = scenery_.light.sunFrom;
  const vec2 away = -vec2(sun.x, sun.z) / std::max(sun.y, .35f); // how far the shadow of a thing 1 high falls
  const float dark = std::min(.34f, scenery_.light.sun.g * .3f);
  if (Flies(*model.mesh_)) {
    const float high = std::max(0.f, feet.y - GroundHeight(feet.x, feet.z));
    feet += vec3(away.x, -1, away.y) * high;
    return add(feet, {0, 1}, wide, dark * .4f);
  }
  const float length = glm::length(away);
  add(feet, {0, 1}, wide, .36f);
  if (length > .01f)
    add(feet + vec3(away.x, 0, away.y) * (size.y * .45f), away / length, size.y * .5f * length + wide * .5f, dark);
}

// A bush that grows beside a wall reaches into the house. Of a tree only the stem counts: its crown is above the roof.
static bool StandsInBuilding(const GroundMap& map, const Box& plant, bool tall) {
  constexpr float Stem = .4f, Step = .4f;
  const vec3 middle = plant.Center(), half = (plant.high - plant.low) / 2.f * (tall ? Stem : 1);
  const ivec2 steps(ivec2(glm::ceil(vec2(half.x, half.z) * 2.f / Step)) + 1);
  for (int x = 0; x <= steps.x; ++x)
    for (int z = 0; z <= steps.y; ++z) {
      const vec2 part = vec2(x, z) / vec2(steps) * 2.f - 1.f;
      if (map.Built(middle.x + half.x * part.x, middle.z + half.z * part.y)) return true;
    }
  return false;
}

void Stage::AddGrowth() {
  for (auto& square : ground_->growth_) {
    if (square.empty()) continue;
    const vec3 at = square[0].box.Center();
    const float reach = Ground::GrowthSquare * 1.5f;
    if (!renderer_.Keeps({at - reach, at + reach}) && !renderer_.MayShadow({at - reach, at + reach})) continue;
    for (Ground::Growth& growth : square) {
      const bool seen = renderer_.Keeps({growth.box.low - .2f, growth.box.high + .2f}),
                 shines = !growth.mesh->anchors.empty();
      if (!seen && !shines && !renderer_.MayShadow(growth.box)) continue;
      const vec2 middle(growth.box.Center().x, growth.box.Center().z);
      if (const int version = ground_->map_->Version(); std::exchange(growth.looked, version) != version)
        growth.built = StandsInBuilding(*ground_->map_, growth.box, !growth.small);
      if (growth.built) {
        growth.lamps.Clear();
        continue;
      }
      Instance instance = growth.instance;
      instance.seen = Explored(middle);
      if (instance.seen < .03f || Floats(*growth.mesh, middle, Clear)) continue;
      Shade(instance, *growth.mesh, middle);
      AddResting(*growth.mesh, instance, seen ? Shown::Still : Shown::Hidden);
      if (!shines) continue;
      const vec4* rows = growth.instance.rows;
      const mat4 place = glm::transpose(mat4(rows[0], rows[1], rows[2], vec4(0, 0, 0, 1)));
      if (!growth.lamps.On(ground_->map_)) LeaveLamps(growth.lamps, ground_->map_, *growth.mesh, place);
      for (const MeshAnchor& anchor : growth.mesh->anchors) AddAnchor(anchor, place, 1);
    }
  }
}

// ---- meshes for one frame ----

void Stage::DrawOnce(const std::shared_ptr<const Mesh>& mesh, const mat4& place, const Material& material, bool over) {
  if (!mesh || !gl::Ready()) return;
  mat4 raised = place;
  raised[3].y += GroundHeight(place[3].x, place[3].z);
  Once& once = once_.emplace_back(Once{mesh, Instance(raised), Around(mesh->box, raised), over});
  once.instance.tint = material.Color("_Color");
  once.instance.ring = material.Float("BoundWidth");
}

std::shared_ptr<const Mesh> LoadMesh(const std::string& name) { return Use<Meshes>().Get(name); }
void DrawOnce(const std::shared_ptr<const Mesh>& mesh, const mat4& place, const Material& material, bool over) {
  Use<Stage>().DrawOnce(mesh, place, material, over);
}
void DrawOnce(const std::shared_ptr<const Mesh>& mesh, vec3 place, const Material& material, bool over) {
  Use<Stage>().DrawOnce(mesh, glm::translate(mat4(1), place), material, over);
}

} // namespace ember
