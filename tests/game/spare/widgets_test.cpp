/*
 * Puts single widgets into a running game and watches how they answer to touches, to time and to
 * what lies around them. The touch widgets share one helper that spreads them over the whole
 * screen, while the probe and the animated model stand in the scene itself. The tests let the game
 * run on where an effect needs time, then read counters, the log or material values.
 */
#include "engine/physics/physics.h"
#include "engine/platform/script.h"
#include "engine/ui/canvas.h"
#include "game/spare/btn_2d3d.h"
#include "game/spare/button_extension.h"
#include "game/spare/find_parent_obj.h"
#include "game/spare/sequence_frame_animation.h"
#include "game/tables/static_value.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

struct SpareWidgets : GameTest {
  // A sheet over the whole screen, in front of all windows.
  template <class T> T& Sheet() {
    SceneObject& canvas = game.GetWorld().Scene().AddChild("Canvas");
    canvas.Add<Canvas>().order = 100;
    SceneObject& sheet = canvas.AddChild("Sheet");
    sheet.Add<Rect>().SetSize({2000, 2000});
    sheet.Add<Image>();
    T& widget = sheet.Add<T>();
    // The widget gets a moment of game time before a test touches it.
    game.Run(0.1s);
    return widget;
  }
};

struct Pickable : Btn2D3D {
  int picks = 0;
  void OnPick() override { ++picks; }
};

TEST_F(SpareWidgets, AThingPopsAndIsPickedWhenThePopIsOverOrAtASecondCall) {
  Pickable& thing = Sheet<Pickable>();
  game.Tap(thing.Object());
  EXPECT_TRUE(game.Logged("OnPointerClickSheet"));

  thing.isOnPick = true;
  thing.DOScale();
  game.Run(0.1s);
  EXPECT_NEAR(thing.Where().LocalScale().x, 1.05f, 0.02f);
  EXPECT_EQ(thing.picks, 0);
  // The second call comes while the first pop still runs, so it picks at once for that one and
  // starts another, which picks at its own end: 0, 1, 2.
  thing.DOScale();
  EXPECT_EQ(thing.picks, 1);
  game.Run(0.2s);
  EXPECT_EQ(thing.picks, 2);
  EXPECT_EQ(thing.Where().LocalScale(), vec3(1));

  thing.DOScale(true);
  // The pop before this one was over within 0.2 seconds, so a pick would have shown by now.
  game.Run(0.3s);
  EXPECT_EQ(thing.picks, 2) << "this pop never picks";
}

TEST_F(SpareWidgets, ADragButtonCallsAtTheTouchAndAllAlongADrag) {
  DragBtn& button = Sheet<DragBtn>();
  game.Tap(button.Object()); // nobody listens yet
  int calls = 0;
  button.m_IsDraggingClose = [&] { ++calls; };
  game.Tap(button.Object());
  EXPECT_EQ(calls, 1);
  Use<Script>().Play("drag 200,600 500,600 0.5");
  // The drag takes half a second of this one. More than ten calls can't come from its start and
  // its end alone.
  game.Run(1s);
  EXPECT_GT(calls, 10);
}

TEST_F(SpareWidgets, AProbeNamesTheFloorsWithinItsReach) {
  SceneObject& scene = game.GetWorld().Scene();
  const auto lay = [&](const char* name, float x, const char* tag, int layer) {
    SceneObject& floor = scene.AddChild(name);
    floor.transform.SetPosition({x, 50, 0});
    floor.tag = tag;
    floor.layer = layer;
    floor.Add<Collider>();
  };
  lay("Near", 1.4f, "FloorTg", StaticValue::m_FloorLayer); // its edge counts, not its middle
  lay("Far", 5, "FloorTg", StaticValue::m_FloorLayer);
  // Rug and Roof lie right where the probe stands first, so only the missing tag and the other
  // layer can keep them out.
  lay("Rug", 0, "", StaticValue::m_FloorLayer);
  lay("Roof", 0, "FloorTg", StaticValue::m_BuildLayer);
  SceneObject& object = scene.AddChild("Probe");
  object.transform.SetPosition({0, 50, 0});
  auto& probe = object.Add<FindParentObj>();
  game.Run(0.1s);
  EXPECT_TRUE(game.Logged("检测到物体Near"));
  object.transform.SetPosition({5, 50, 0});
  game.Run(0.1s);
  // Far is now beneath the probe and still isn't named: without isUpdate the probe doesn't look
  // again after its first time.
  for (const std::string other : {"Far", "Rug", "Roof"}) EXPECT_FALSE(game.Logged("检测到物体" + other)) << other;
  probe.isUpdate = true;
  game.Run(0.1s);
  EXPECT_TRUE(game.Logged("检测到物体Far"));
}

TEST_F(SpareWidgets, ASheetIsPlayedAndHaltedInItsModelsOwnMaterial) {
  using Frames = SequenceFrameAnimation;
  Model& model = game.GetWorld().Scene().AddChild("Flag").Add<Model>();
  // Both switches are read as a pair: pausing sets the first, stopping sets the second as well,
  // and resuming must clear the two together.
  const auto halts = [&] { return vec2(model.material->Float("_Pause"), model.material->Float("_Stop")); };
  Frames::PlayUISecqueAnimation(model, 4, 1.5f);
  EXPECT_EQ(model.material->Float("_RowCount"), 4);
  EXPECT_EQ(model.material->Float("_Speed"), 1.5f);
  EXPECT_EQ(PlainMaterial()->Float("_Speed"), 0) << "other models stay as they are";
  Frames::PauseUISecqueAnimation(model);
  EXPECT_EQ(halts(), vec2(1, 0));
  Frames::StopUISecqueAnimation(model);
  EXPECT_EQ(halts(), vec2(1, 1));
  Frames::ResumeUISecqueAnimation(model);
  EXPECT_EQ(halts(), vec2(0, 0));
}

} // namespace
} // namespace Orbek
