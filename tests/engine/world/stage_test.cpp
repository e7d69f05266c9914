// Models, materials, effects and light, with and without drawing.
#include "engine/input/input.h"
#include "engine/platform/device.h"
#include "engine/platform/window.h"
#include "engine/world/camera.h"
#include "engine/world/draw_once.h"
#include "engine/world/ground.h"
#include "engine/world/model.h"
#include "engine/world/particles.h"
#include "tests/engine/in_world.h"
#include "tools/pack/model/model.h"

namespace ember {
namespace {

// Builds a mesh from model text by way of the packer: parse, pack, finish, unpack. The text is put
// under the line "model it", so its own lines must be indented by at least two spaces. Whatever
// the packer complains about fails the running test.
std::shared_ptr<const Mesh> MeshFrom(const std::string& text) {
  const pack::Complain fail = [](pack::Place, const std::string& what) { ADD_FAILURE() << what; };
  const auto palette = pack::ParsePalette("lime #f0f0e0\nteal #2f9e9c\ncoral #e85d43\n", "", fail);
  const auto lines = pack::ParseModels("model it\n" + text, "", fail);
  // Finds no line for any name, so the text has to stand on its own.
  const auto none = [](const std::string&) -> const pack::Line* { return nullptr; };
  return Mesh::Unpack(pack::PackedModel(lines[0], palette, none, fail).Finish());
}

struct Models : InWorld {
  Models() {
    Use<Meshes>().Put("hut", MeshFrom("  box lime size 2 2 2"));
    // The tree is body > item > wood and stone, and beside it tool > wood_axe. The item sits 2
    // above the body, which the posing test counts on.
    Use<Meshes>().Put("man", MeshFrom("  group body\n    box lime\n    group item at 0 2 0\n      group wood\n"
                                      "        box lime\n      group stone\n        box lime\n  group tool\n"
                                      "    group wood_axe\n      box lime"));
  }
  Model& Stand(const char* model, vec3 at = vec3(0)) {
    SceneObject& object = Make(model);
    object.transform.SetPosition(at);
    object.Add<Model>().SetModel(model);
    return *object.Get<Model>();
  }
};

TEST_F(Models, TintsStayWithTheirModelAndCopiesGetTheirOwn) {
  Model &one = Stand("hut"), &other = Stand("hut");
  // Untouched models share one material; the first call of OwnMaterial parts them.
  EXPECT_EQ(one.SharedMaterial(), other.SharedMaterial());
  one.OwnMaterial().Set("_color_change2", 1);
  // A name that no shader knows must be taken without a complaint.
  one.OwnMaterial().Set("nobody knows this", 5.f);
  EXPECT_EQ(other.SharedMaterial()->Float("_color_change2"), 0);
  // The copy starts with the tint of its original, but setting it back to 0 must not reach the
  // original.
  Model& ghost = *one.Object().Copy().Get<Model>();
  EXPECT_EQ(ghost.SharedMaterial()->Float("_color_change2"), 1);
  ghost.OwnMaterial().Set("_color_change2", 0);
  EXPECT_EQ(one.SharedMaterial()->Float("_color_change2"), 1);
  Material chapter;
  chapter.Set("_change_a", vec4(.1f, .2f, .3f, 1));
  // CopyFrom brings the values over, while the material keeps its own name.
  other.OwnMaterial().CopyFrom(chapter);
  EXPECT_EQ(other.SharedMaterial()->Color("_change_a"), vec4(.1f, .2f, .3f, 1));
  EXPECT_EQ(other.SharedMaterial()->name, "simple");
}

TEST_F(Models, FiguresAreDressedByTheNamesOfPartsAndWhatIsAboveThem) {
  Model& man = Stand("man");
  // The empty name hides everything below "item"; the second call then brings back "wood" alone.
  // The order matters, since the other way round wood would be hidden, too. The axe hangs below
  // "tool" and so is touched by neither call.
  man.ShowParts("", false, "item");
  man.ShowParts("wood", true, "item");
  const auto shown = [&](const Model& of, const char* part) { return of.PartShown(of.FindPart(part)); };
  EXPECT_TRUE(shown(man, "wood"));
  EXPECT_FALSE(shown(man, "stone"));
  EXPECT_TRUE(shown(man, "wood_axe"));
  // A copied figure must wear what its original wore.
  EXPECT_FALSE(shown(*man.Object().Copy().Get<Model>(), "stone"));
}

TEST_F(Models, PosedPartsCarryWhatHangsOnThem) {
  Model& man = Stand("man", {1, 0, 0});
  // The quarter turn about z takes the item's offset (0, 2, 0) to (-2, 0, 0). With the pose's (0,
  // 1, 0) and the model's own (1, 0, 0) that makes (-1, 1, 0).
  man.Pose(man.FindPart("body"), {0, 1, 0}, FromEuler({0, 0, 90}), vec3(1));
  const vec3 item = vec3(man.PartMatrix(man.FindPart("item"))[3]);
  EXPECT_LT(glm::length(item - vec3(-1, 1, 0)), 1e-4f);
}

TEST_F(Models, EffectsStopPauseAndStartAgainWithAllBelow) {
  ParticleEffect effect;
  effect.emitters.resize(1);
  effect.emitters[0].rate = 10;
  effect.emitters[0].life = vec2(.5f);
  SceneObject& object = Make("effect");
  Particles &above = object.Add<Particles>(), &below = object.AddChild("below").Add<Particles>();
  // Only the upper one is told to play, pause and stop below; the lower one has to follow.
  for (Particles* one : {&above, &below}) one->SetEffect(effect);
  const auto flecks = [](const Particles& of) {
    std::vector<Fleck> all;
    of.Collect(all);
    return all.size();
  };
  above.Play();
  Run(1);
  // Ten flecks a second that live half a second each leave about five in the air.
  EXPECT_NEAR(double(flecks(below)), 5, 1);
  above.Pause();
  const size_t held = flecks(below);
  Run(1);
  EXPECT_EQ(flecks(below), held);
  above.Play();
  // Stopping ends the supply but lets living flecks finish. After 0.25 seconds some are still
  // there, so the effect counts as playing; after 0.75 seconds the last has outlived its 0.5.
  above.Stop();
  Run(.25);
  EXPECT_LT(flecks(below), held);
  EXPECT_TRUE(below.Playing());
  Run(.5);
  EXPECT_FALSE(below.Playing());
  above.Restart();
  EXPECT_TRUE(below.Playing());
  above.SetEffect(""); // takes the effect away while it plays
  Run(.1);
  EXPECT_FALSE(above.Playing());
  // Switching off the object above also ends the effect below, which was still playing from the
  // restart.
  object.SetActive(false);
  EXPECT_FALSE(below.Playing());
  Make("unknown").Add<Particles>().Play(); // is skipped
}

TEST_F(Models, AnEffectTakesNoMemoryWhileTimeStandsStill) {
  Particles& smoke = Make("smoke").Add<Particles>();
  ParticleEffect effect;
  effect.emitters = {{.rate = 5}};
  smoke.SetEffect(effect);
  smoke.Play();
  Run(1);
  // Pauses the time of the smoke only; the calls below then go straight to OnFrame, without the
  // rest of the world.
  world.clock.Pause(smoke);
  Run(.1);
  const int64_t before = UsedMemory();
  // So many frames make even a tiny leak visible: 4 bytes kept in each would be 12,000,000, more
  // than the 10,485,760 allowed.
  for (int frame = 0; frame < 3'000'000; ++frame) smoke.OnFrame();
  EXPECT_LT(UsedMemory() - before, 10 << 20);
}

TEST_F(Models, TheGroundRemembersLampsAndWhatStandsOnIt) {
  auto island = std::make_shared<Island>();
  island->size = 10;
  island->mapSize = 80;
  // One entry for each cell of the map, 80 * 80 = 6400. Both lists must match mapSize.
  island->ragged.resize(6400);
  island->shore.resize(6400);
  const auto map = std::make_shared<GroundMap>(island);
  gl::Texture none;
  {
    // The inner block ends the footprint's life, and with it the mark on the map. A mark and its
    // removal are looked up only after a Refresh.
    Footprint hut;
    hut.Leave(map, {.middle = {2, 2}, .half = {1, .5f}, .along = {1, 0}});
    map->Refresh(none);
    // 0.9 from the middle is within the half length of 1 along z, but beyond the half width of 0.5
    // along x.
    EXPECT_TRUE(map->Built(2, 2.9f)); // its own x lies along z
    EXPECT_FALSE(map->Built(2.9f, 2));
  }
  map->Refresh(none);
  EXPECT_FALSE(map->Built(2, 2));
}

// ---- drawn ----

struct Drawn : testing::Test {
  // Declared before the world, so that it is there first and goes last.
  Window window{{"", {64, 64}, true}};
  World world;
  Drawn() {
    SceneObject& camera = world.Scene().AddChild("camera");
    // The small z keeps the view from being exactly vertical, where looking at a point leaves the
    // upward direction undefined.
    camera.transform.SetPosition({0, 20, 0.01f});
    camera.transform.LookAt(vec3(0));
    camera.Add<Camera>().fieldOfView = 23; // 8 units across
    Use<Input>().SetScreenSize({64, 64});
    Use<Meshes>().Put("hut", MeshFrom("  box lime size 3 .1 6"));
  }
  Model& Hut(float x) {
    SceneObject& object = world.Scene().AddChild("hut");
    object.transform.SetPosition({x, 0, 0});
    object.Add<Model>().SetModel("hut");
    return *object.Get<Model>();
  }
  // The colours at the left and at the right.
  std::pair<vec3, vec3> Look() {
    world.Frame(1 / 60.0);
    const auto pixels = window.Pixels();
    const auto at = [&](int x) {
      const uint8_t* p = &pixels[size_t(32 * 64 + x) * 4];
      return vec3(p[0], p[1], p[2]);
    };
    return {at(16), at(48)};
  }
};

TEST_F(Drawn, OneOfTwoHutsIsTinted) {
  Model& left = Hut(-2);
  Hut(2);
  const auto [a, b] = Look();
  // The two sides needn't match exactly, so later checks compare each side with its own earlier
  // colour.
  EXPECT_LT(glm::length(a - b), 12);
  left.OwnMaterial().Set("_color_change2", 1);
  left.OwnMaterial().Set("_change_a", vec4(.1f, 1, .1f, 1));
  const auto [green, plain] = Look();
  EXPECT_GT(green.g, green.r + 40);
  EXPECT_LT(glm::length(plain - b), 3);
  left.SetPaint("lime", "coral");
  // The tint is switched off again, so that the red seen must come from the new paint.
  left.OwnMaterial().Set("_color_change2", 0);
  const vec3 coral = Look().first;
  EXPECT_GT(coral.r, coral.g + 40);
}

TEST_F(Drawn, DarknessLiesWhereThePictureIsBlack) {
  Hut(-2), Hut(2);
  const auto [left, right] = Look();
  auto picture = std::make_shared<Picture>();
  std::vector<uint8_t> texels(4 * 4 * 4);
  // Only the first of a texel's four bytes is filled. i / 4 is the texel and % 4 its column:
  // columns 0 and 1 stay black, 2 and 3 get 255.
  for (size_t i = 0; i < texels.size(); i += 4) texels[i] = i / 4 % 4 < 2 ? 0 : 255; // clear on the right
  picture->Set({4, 4}, texels);
  Darkness& darkness = world.Scene().AddChild("darkness").Add<Darkness>();
  // As wide as the view, so each half of the picture covers one of the huts.
  darkness.extent = 8;
  darkness.OwnMaterial().Set("_MainTex", picture);
  darkness.OwnMaterial().Set("_Unexplored", vec4(0, 0, 0, .9f));
  const auto [dark, clear] = Look();
  EXPECT_LT(dark.g, left.g * .6f);
  EXPECT_GT(clear.g, right.g * .85f);
}

TEST_F(Drawn, AMeshDrawnOnceIsGoneInTheNextFrame) {
  const vec3 empty = Look().first;
  Material plain;
  DrawOnce(LoadMesh("hut"), vec3(-2, 0, 0), plain);
  // The first look shows the mesh, the second must already be back to the empty ground.
  EXPECT_GT(glm::length(Look().first - empty), 20);
  EXPECT_LT(glm::length(Look().first - empty), 2);
}

// What rests is kept as a picture where the processor draws.
TEST_F(Drawn, WhatComesToRestNeverFlickersAndLeavesNoTraceWhenItGoes) {
  const vec3 empty = Look().first;
  Model& hut = Hut(-2);
  // Sixty frames give the hut time to come to rest; a single frame without it ends the test and
  // names its number.
  for (int frame = 0; frame < 60; ++frame) ASSERT_GT(glm::length(Look().first - empty), 20) << frame;
  hut.Where().SetPosition({2, 0, 0});
  // The hut has to appear in its new place in the very frame after the move.
  EXPECT_GT(glm::length(Look().second - empty), 20);
  for (int frame = 0; frame < 12; ++frame) Look();
  const auto [left, right] = Look();
  EXPECT_LT(glm::length(left - empty), 2);
  EXPECT_GT(glm::length(right - empty), 20);
}

TEST_F(Drawn, WhatRestsKeepsItsPlaceWhileTheViewMoves) {
  const vec3 empty = Look().first;
  Hut(0);
  for (int frame = 0; frame < 120; ++frame) {
    const float swing = 6 * std::sin(float(frame) * .05f); // the view shows 4 units on each side
    // The hut rests for 30 frames in view. Then the camera jumps to about 6, where the view begins
    // at about 2 and the hut, ending at 1.5, is outside; later it swings back over it.
    Camera::Main()->Where().SetPosition({frame < 30 ? 0 : swing, 20, 0.01f});
    const float eye = Camera::Main()->Where().Position().x;
    const auto [left, right] = Look(); // 2 units from the middle
    for (auto [color, x] : {std::pair(left, eye - 2), std::pair(right, eye + 2)}) {
      if (std::abs(std::abs(x) - 1.5f) < .3f) continue; // its edges
      // The hut must be seen exactly where it stands. With the eye at 3, the left pixel shows x =
      // 1 and so the hut, the right one x = 5 and so the ground.
      ASSERT_EQ(glm::length(color - empty) > 12, std::abs(x) < 1.5f) << frame;
    }
  }
}

} // namespace
} // namespace ember
