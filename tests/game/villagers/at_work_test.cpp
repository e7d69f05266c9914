// What one sees of figures at work, with the real content.
#include "engine/render/unseen.h"
#include "engine/world/particles.h"
#include "game/map/wild_mine.h"
#include "game/map/wm_mgr.h"
#include "game/production/crew.h"
#include "game/start/game_command.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/blows.h"
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

struct AtWork : RaidGame {
  static constexpr int Field = 1020;
  static bool Flies(SceneObject& figure, std::string_view effect) {
    return std::ranges::any_of(figure.GetAllBelow<Particles>(),
                               [&](Particles* one) { return one->effect == effect && one->Playing(); });
  }
  // He is alone with a site.
  NpcMove& HiredHand() {
    ScriptCommand::Play("hire", "600");
    game.Run(6s);
    // Villagers and the second hired hand are switched off, so that nobody else takes up the site.
    // Two hands must have arrived by now, as both are looked up by their place in the list.
    for (const auto& villager : AIMgr::Ins()._AllAI) villager->Object().SetActive(false);
    AIMgr::Ins().mPartTimeJob.at(1)->Object().SetActive(false);
    ScriptCommand::Play("build", "Hut");
    return *AIMgr::Ins().mPartTimeJob[0];
  }
};

TEST_F(AtWork, WaterRunsOnlyWhileTheCanIsOut) {
  BuildInfoBase& field = *Put(Field, {4, 0, 2}).m_BuildInfoBase;
  SceneObject& farmer = field.Get<Crew>()->Hands().at(0).worker->Object();
  const auto can = [&] { return farmer.Get<AIMode>()->Tool->model == "can"; };
  // Waits for whichever comes first, the can or the water, and then asks for both. Water that
  // began before the can was out, or a can that came without water, would fail on the next line.
  EXPECT_TRUE(game.RunUntil([&] { return can() || Flies(farmer, "watering"); }));
  EXPECT_TRUE(can() && Flies(farmer, "watering"));
  ASSERT_TRUE(game.RunUntil([&] { return !can(); }));
  EXPECT_FALSE(Flies(farmer, "watering"));
}

TEST_F(AtWork, EveryMinerHasOnePileOfOre) {
  // Looked up anew at each use, because the restart below builds the mine again.
  const auto mine = [] { return BuildingMgr::Ins().OfKind(BuildFunType::IronBuild).at(0)->m_BuildInfoBase; };
  const auto piles = [&] {
    return std::ranges::count(mine()->Object().GetAllBelow<Model>(), "orepile", &Model::model);
  };
  ScriptCommand::Play("lighthouse", "3");
  ScriptCommand::Play("build", "IronMine");
  ScriptCommand::Play("complete", "");
  EXPECT_EQ(piles(), 0);
  game.Run(6s);
  ASSERT_TRUE(mine()->AddMonskey() && mine()->AddMonskey());
  EXPECT_EQ(piles(), 2);
  // A miner who leaves and is replaced must not leave a third pile behind; the restart then tests
  // the same for a loaded game.
  ASSERT_TRUE(mine()->ReomveMonskey() && mine()->AddMonskey());
  EXPECT_EQ(piles(), 2);
  game.Restart();
  game.Run(3s);
  EXPECT_EQ(piles(), 2);
}

TEST_F(AtWork, AHiredHandsHammerStrikesSparks) {
  NpcMove& hand = HiredHand();
  ScriptCommand::Play("fill", "");
  const auto sparks = [&] {
    frameUnseen = false; // blows only show where somebody looks
    // The hammer's event is sent by hand, so the test need not wait for the stroke in the
    // animation.
    hand.GetBelow<Blows>()->OnClipEvent("hammer");
    return Flies(hand.Object(), "tool_sparks");
  };
  ASSERT_TRUE(game.RunUntil([&] { return hand.isbuildIng; }));
  EXPECT_TRUE(sparks());
  ScriptCommand::Play("complete", "");
  game.Run(1s);
  // The same event must strike nothing once the site is complete.
  EXPECT_FALSE(sparks());
}

TEST_F(AtWork, TheWiseMansCardStrengthensAHiredHandsStrokes) {
  const float usual = HiredHand().aIAttribute._CollAtt();
  const auto nextStroke = [&] {
    // The listening is tied to this Span, which ends with the call, as do the variables that the
    // listener writes to.
    const Span ears;
    MapResoData* tree = nullptr;
    int before = 0;
    WMMgr::OnStroke.Listen(ears, [&](WildMine& node) { tree = node.resoData, before = tree->durableNum; });
    // The listener notes durableNum before the stroke is counted, so the difference is what that
    // stroke added: from 40 to 50 makes 10. If no stroke comes in time, the result is 0.
    return game.RunUntil([&] { return tree; }) ? tree->durableNum - before : 0;
  };
  EXPECT_EQ(nextStroke(), int(usual));
  GMData::AddCard(int(CardNpcType::WiseMan));
  EXPECT_EQ(nextStroke(), int(usual * 1.11f)) << "at his first level";
  // Guards the check above against rounding: with 10, 11.1 becomes 11 and shows the gain, but with
  // 5, 5.55 would become 5 again and prove nothing.
  EXPECT_GT(int(usual * 1.11f), int(usual));
}

TEST_F(AtWork, ATreeShakesWhenARaiderRunsThrough) {
  Put(Tower, {-6, 0, 0}, 1, 0);
  Night();
  auto& raiders = MonsterController::Ins()._monsterAiList();
  ASSERT_TRUE(game.RunUntil([&] { return !raiders.empty() && raiders[0]->AiState() == EAiState::Ai_Chase; }));
  const auto& trees = WMMgr::Ins().Of(WildMinesType::_wood);
  const Transform& crown = trees.at(0)->m_ModelParent->transform;
  // The crown must be at rest first, or the different scale at the end would not come from the
  // raider.
  ASSERT_EQ(crown.LocalScale(), vec3(1));
  // The raider is set down at the tree, since his own way might not pass it.
  raiders[0]->Where().SetPosition(trees[0]->m_MapRes->Where().Position());
  game.Run(0.2s);
  EXPECT_NE(crown.LocalScale(), vec3(1));
}

} // namespace
} // namespace Orbek
