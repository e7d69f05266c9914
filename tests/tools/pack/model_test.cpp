#include "tools/pack/model/model.h"

namespace ember::pack {
namespace {

struct ModelText : testing::Test {
  std::vector<std::string> mistakes;
  Complain complain = [this](Place place, const std::string& what) {
    mistakes.push_back(std::string(place.file) + ":" + std::to_string(place.line) + ": " + what);
  };
  Palette palette = ParsePalette("wood #804020\nteal #208080\nfur #a06030\n", "palette", complain);

  std::shared_ptr<Mesh> Pack(std::string_view text) {
    const auto models = ParseModels(text, "x.model", complain);
    const FindModel find = [&](const std::string& name) -> const Line* {
      for (const Line& model : models)
        if (model.what == name) return &model;
      return nullptr;
    };
    const PackedModel packed(models.back(), palette, find, complain);
    return mistakes.empty() ? Mesh::Unpack(packed.Finish()) : nullptr;
  }
};

TEST_F(ModelText, MistakesNameTheirLineAndSayWhatToDo) {
  const std::pair<const char*, const char*> cases[] = {
      {"model a\n  bax wood", "x.model:2: there is no shape `bax`"},
      {"model a\n  box gold", "x.model:2: the palette has no colour `gold`; add it or take another"},
      {"model a\n  box wood size 1 1 1 1", "x.model:2: `size` takes 1 to 3 values, not 4"},
      {"model a\n  box wood size 1 heigth 2 1", "x.model:2: `heigth` is neither a number for `size` nor a key"},
      {"model a\n  box wood\n  use b", "x.model:3: there is no model `b`"},
      {"model a\n  box wood\n  use a", "x.model:3: `a` uses itself"},
      {"model a\n  box wood\n  clip go 1\n    leg turn 0 1 2 3", "x.model:4: there is no part `leg` above this clip"},
      {"model a\n  floating", "x.model:1: `a` has no triangles"},
      {"model a\n    box wood\n  box wood", "x.model:3: this line's indentation fits no line above"},
  };
  for (auto& [text, expected] : cases) {
    mistakes.clear();
    Pack(text);
    ASSERT_FALSE(mistakes.empty()) << text;
    EXPECT_THAT(mistakes[0], testing::StartsWith(expected)) << text;
  }
}

TEST_F(ModelText, PartsClipsPaintAndShadeComeThrough) {
  const auto mesh = Pack(R"(
model tool
  box fur size .1 .5 .1
model man
  group body at 0 .5 0
    box wood size .4 .5 .2
    group arm at .3 .4 0 mirror x
      box teal size .1 .4 .1 at 0 -.4 0
  on arm.R
    use tool paint fur=teal
  anchor lamp at 0 2 0 size .5
  clip wave 1 once
    arm.L turn 0 0 0 0 .5 0 0 90
    event .5 hello
)");
  ASSERT_TRUE(mesh) << testing::PrintToString(mistakes);
  ASSERT_EQ(mesh->parts.size(), 4u);
  EXPECT_EQ(mesh->parts[size_t(mesh->FindPart("arm.L"))].above, mesh->FindPart("body"));
  EXPECT_NEAR(mesh->box.low.y, .5f, 1e-4f);
  EXPECT_NEAR(mesh->anchors.at(0).size, .5f, 1e-6f);
  EXPECT_EQ(mesh->clips->at(0).events.at(0).name, "hello");
  for (const MeshVertex& vertex : mesh->levels[0].vertices) EXPECT_NE(mesh->colors[vertex.name].name, "fur");
  const auto [darkest, lightest] =
      std::minmax_element(mesh->levels[0].vertices.begin(), mesh->levels[0].vertices.end(),
                          [](const MeshVertex& a, const MeshVertex& b) { return a.shade < b.shade; });
  EXPECT_LT(darkest->shade + 60, lightest->shade);
}

TEST_F(ModelText, DamagedMeshesAreRefused) {
  const std::string good = Pack("model a\n  ball wood smooth")->Pack();
  ASSERT_TRUE(Mesh::Unpack(good));
  for (size_t length = 0; length < good.size(); length += 37) EXPECT_FALSE(Mesh::Unpack(good.substr(0, length)));
}

TEST_F(ModelText, FromAfarWalkersKeepTheirOutlineWithFarFewerTriangles) {
  const auto mesh = Pack(R"(
model walker
  group body at 0 .5 0
    ball fur size 1 1 1 detail 2 smooth
    tube wood r .03 points 0 0 -.4 0 0 -.8 0 .4 -1.2 sides 8
    ball teal r .04 at 0 0 .5 detail 1
  clip walk 1
    body turn 0 0 0 0
)");
  ASSERT_TRUE(mesh) << testing::PrintToString(mistakes);
  const Mesh::Level &near = mesh->AtDistance(false, false), &far = mesh->AtDistance(true, false);
  EXPECT_LT(far.triangles.size() * 5, near.triangles.size());
  for (const char* color : {"fur", "wood", "teal"}) { // neither the tail nor the small nose goes
    const auto reach = [&](const Mesh::Level& level) {
      Box box{vec3(1e9f), vec3(-1e9f)};
      for (const MeshVertex& vertex : level.vertices)
        if (mesh->colors[vertex.name].name == color)
          box.low = glm::min(box.low, vertex.place), box.high = glm::max(box.high, vertex.place);
      return box;
    };
    const Box was = reach(near), is = reach(far);
    EXPECT_LT(glm::distance(was.low, is.low) + glm::distance(was.high, is.high), .16f) << color;
  }
}

} // namespace
} // namespace ember::pack
