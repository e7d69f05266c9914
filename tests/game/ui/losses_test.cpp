// What the player is told of those whom beasts have killed.
#include "engine/ui/text.h"
#include "game/state/global_function.h"
#include "game/villagers/animal.h"
#include "tests/game/combat/raid_game.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

using testing::HasSubstr;

struct LossesTest : RaidGame {
  // A missing element gives "not there" instead of following a null pointer, so a comparison fails
  // with a message one can read.
  static std::string Says(const std::string& address) {
    SceneObject* element = UIMgr::Ins().Element(address);
    return element ? element->Get<Text>()->Get() : "not there";
  }
  // Bitten until he dies: some bites only make ill.
  void Maul(AIFSMControl& villager) {
    while (villager.mFSMStateType() != FSMStateType::Death) villager.IsInjured(20, nullptr);
    // The death must reach the interface before a test reads its texts.
    game.Run(1s);
  }
};

TEST_F(LossesTest, TheNoticeAndTheAdviceFitWhatHappened) {
  BuildingBase& lodge = Put(1011, {4, 0, 4});
  game.Run(6s);
  // The victim has no building, so the advice may name towers but not hunters. At least one such
  // villager must have come in the six seconds before, as the search result is used at once.
  Maul(**std::ranges::find_if(AIMgr::Ins()._AllAI, [](auto& one) { return one->BuildType() == BuildFunType::None; }));
  EXPECT_EQ(Says("UIMain/Death_Text"), "A leopard bit them");
  Commands(game, "show UIDeathTipsPanel\nwait 1");
  EXPECT_THAT(Says("UIDeathTipsPanel/des_Text"),
              testing::AllOf(HasSubstr("towers"), testing::Not(HasSubstr("hunters"))));

  // This one belongs to the lodge, which is what adds the hunters to the advice.
  Maul(*lodge._MonkeyGarr.at(0));
  // The panel still stands open from the first death, so it is closed and opened again to show
  // both.
  Commands(game, "hide UIDeathTipsPanel\nwait 1\nshow UIDeathTipsPanel\nwait 1");
  EXPECT_EQ(Says("UIDeathTipsPanel/beast_Text"), "-2");
  EXPECT_EQ(Says("UIDeathTipsPanel/injury_Text"), "0");
  EXPECT_THAT(Says("UIDeathTipsPanel/des_Text"), testing::AllOf(HasSubstr("towers"), HasSubstr("hunters")));
}

TEST_F(LossesTest, AsAdvisedAGuardShootsTheLeopardsOfTheSnow) {
  Sail(2);
  Commands(game, "lighthouse 4\nwait 6");
  const BuildingBase& tower = Put(Tower, {0, 0, 9}, 2);
  game.Run(20s);
  // The animals already there die first, so that the guard has only the new one to deal with.
  for (const auto& animal : GlobalFunction::AnimalsList()) animal->Death();
  constexpr int Leopard = 6;
  ASSERT_TRUE(GMWall::Ins().CreateAnimal(Leopard));
  const Ref<Animal> leopard = GlobalFunction::AnimalsList().back();
  EXPECT_TRUE(game.RunUntil([&] {
    // Put back eight units from the tower at each check, the leopard cannot wander out of reach.
    // It counts as shot when its health is gone or when the Ref no longer holds it.
    if (leopard) leopard->Where().SetPosition(tower.Where().Position() + vec3(0, 0, 8));
    return !leopard || leopard->hp <= 0;
  }));
}

} // namespace
} // namespace Orbek
