// What grows in a window is cheered, large enough to be seen.
#include "engine/world/particles.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

struct WindowEffectsTest : GameTest {
  // The largest fleck in a window, in pixels.
  float Largest(const std::string& window) {
    const SceneObject* panel = UIMgr::Ins().Element(window);
    std::vector<Fleck> flecks;
    for (const Particles* effect : panel->GetAllBelow<Particles>()) effect->Collect(flecks);
    float largest = 0;
    for (const Fleck& fleck : flecks) largest = std::max(largest, fleck.size);
    // The length of the matrix's first column is the panel's scale along x. Dividing by it makes
    // the result independent of how large the panel is drawn: 60 at a scale of 3 gives 20. Without
    // flecks the result is 0.
    return largest / glm::length(vec3(panel->transform.Matrix()[0]));
  }
};

TEST_F(WindowEffectsTest, AnIdeaIsCheeredWhenItIsLearnedAndImprovedAndNotAgainLater) {
  Commands(game, "noguide\nbuild LumberCamp\ncomplete\nbuild Quarry\ncomplete\ngive 3 900\ngive 4 900\ngive 13 9000\n"
                 "show A_NewTey\nwait 1\nclick A_NewTey/Idea1/levelEnt_Btn");
  // The same button first learns the idea and then improves it, and each time the cheer must be
  // seen soon after the click.
  for (const char* step : {"learned", "improved"}) {
    Commands(game, "wait 2\nclick A_NewTey/up_btn\nwait 0.2");
    EXPECT_GT(Largest("A_NewTey/Panel"), 20) << step;
  }
  // Opening the window again must not repeat the cheer.
  Commands(game, "hide A_NewTey\nwait 1\nshow A_NewTey\nwait 0.3");
  EXPECT_EQ(Largest("A_NewTey/Panel"), 0);
}

TEST_F(WindowEffectsTest, AHerosNewLevelStaysWithThatHero) {
  Commands(game,
           "noguide\nheroes 2 1\ngive 15 9000\nshow UIRoleCardDes {\"hero\": 1001, \"among\": [1001, 1002]}\nwait 1\n"
           "click UIRoleCardDes/m_UpLvBtn\nwait 0.2");
  EXPECT_GT(Largest("UIRoleCardDes/Panel"), 20);
  // The flecks were there a moment ago, so they must vanish with the change of hero and not merely
  // run out.
  Commands(game, "click UIRoleCardDes/m_RightBtn\nwait 0.1");
  EXPECT_EQ(Largest("UIRoleCardDes/Panel"), 0);
}

} // namespace
} // namespace Orbek
