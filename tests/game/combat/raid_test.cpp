// Whole raids on the first island, with the real content.
#include "engine/world/particles.h"
#include "game/combat/arrow.h"
#include "game/combat/defender.h"
#include "game/combat/defense_tower.h"
#include "game/combat/monster_box_award.h"
#include "game/framework/camera_moves.h"
#include "game/framework/pool_mgr.h"
#include "game/start/game_command.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "game/tables/technology_tables.h"
#include "game/ui/buildings/building_value.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/raid/monster_inbreak_panel.h"
#include "game/ui/tasks/task_panel.h"
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

// Fights raids in the running game and checks gate, lighthouse, chest, soldiers and view.
// Typically a tower is put up first, because nobody comes before there is one; then Night begins
// the raid and RunUntil waits for a state in Saved() or in MonsterController. Some tests deal
// damage by hand to reach a late point quickly. FirstRaid counts the days until the first raid on
// each island, and RaidFaults crosses five phases of a raid with four disturbances, after which
// nobody may be left and nothing paid twice.
struct Raid : RaidGame {};

TEST_F(Raid, GuardsHoldTheGateAndAChestIsLeft) {
  Put(Tower, {3, 0, 8}, 2, 2);
  // After Put the guards are only on their way; this gives them time to reach the tower before
  // night.
  game.Run(20s);
  Night();
  game.Run(1s);
  EXPECT_EQ(Saved().invadeState, State::beginInvade);
  EXPECT_FALSE(GMWall::Ins().OpenCloseFoors.Get());
  ASSERT_TRUE(game.RunUntil([&] { return Saved().invadeState == State::toDay; }));
  EXPECT_TRUE(MonsterController::Ins().doorIsHaveHp);
  EXPECT_EQ(Saved().InvadeBoNum, 2);
  // isWin speaks of the raiders: false means that the defence held, and the wave has therefore
  // counted up from 1 to 2.
  EXPECT_FALSE(Saved().isWin);
  ASSERT_EQ(PlayerDataMgr::GetMonsterAwardBox().size(), 1u);
  EXPECT_GT(PlayerDataMgr::GetMonsterAwardBox()[0]->pos_z, GMWall::Ins().Gate->transform.Position().z + 1)
      << "it stands in the gate";
  EXPECT_EQ(GMWall::Ins().gateHp, GMWall::Ins().allHp);
}

TEST_F(Raid, WhoFallsBehindTheLighthouseLeavesTheChestBeforeIt) {
  const vec3 light = BuildingMgr::Ins().m_LightHouseBuild->Where().Position();
  // Dropped at light.z - 3, the chest must end up beyond light.z + 3, so it has to move more than
  // 6 along z.
  MonsterBoxAward::Drop(light + vec3(2, 0, -3));
  ASSERT_EQ(PlayerDataMgr::GetMonsterAwardBox().size(), 1u);
  EXPECT_GT(PlayerDataMgr::GetMonsterAwardBox()[0]->pos_z, light.z + 3);
}

TEST_F(Raid, WithoutDefenceTheLighthouseFallsAndTheyComeAgain) {
  BuildingBase& lighthouse = *BuildingMgr::Ins().m_LightHouseBuild;
  // A tower without guards: it is there so that the raid comes, not to stop it.
  Put(Tower, {3, 0, 8}, 1, 0);
  Night();
  ASSERT_TRUE(game.RunUntil([&] { return !MonsterController::Ins().doorIsHaveHp; }));
  ASSERT_TRUE(game.RunUntil([&] { return lighthouse.g_CurrHP() < lighthouse.g_MaxHP(); })) << "they don't find the way";
  // Done only after the raiders have struck the lighthouse by themselves, which proves that they
  // find the way. With 1 left, the rest of the siege is short.
  lighthouse.m_BuildInfoBase->SetCurrHP(1);
  ASSERT_TRUE(game.RunUntil([&] { return Saved().invadeState == State::toDay; }));
  EXPECT_TRUE(Saved().isWin);
  // A lost raid doesn't count up, so the same wave comes again.
  EXPECT_EQ(Saved().InvadeBoNum, 1);
  EXPECT_TRUE(PlayerDataMgr::GetMonsterAwardBox().empty());
  EXPECT_TRUE(MonsterController::Ins()._monsterAiList().empty());
}

TEST_F(Raid, ABrokenGateStaysBrokenUntilItIsOver) {
  Put(Tower, {3, 0, 8}, 1, 0);
  Night();
  game.Run(1s);
  GMWall& wall = GMWall::Ins();
  // Takes exactly what the gate has left, so it stands at 0. Raising the lighthouse changes the
  // wall's strength, and that must not mend the gate while the raid lasts.
  wall.Injured(wall.gateHp);
  Raise(*BuildingMgr::Ins().m_LightHouseBuild, 2); // the wall grows with it
  EXPECT_EQ(wall.gateHp, 0);
  Day() = {true, 300, Day().dayNum + 1};
  game.Run(1s);
  EXPECT_EQ(wall.gateHp, wall.allHp);
}

TEST_F(Raid, OneKnowsInHowManyNightsTheyCome) {
  EXPECT_FALSE(SeaRover::NightsLeft()) << "nobody comes before there is a tower";
  Put(Tower, {3, 0, 8}, 2, 2);
  int raids = 0;
  for (std::optional<int> before; raids < 2;) {
    Day() = {true, 300, Day().dayNum + 1};
    game.Run(1s);
    const auto nights = SeaRover::NightsLeft();
    ASSERT_TRUE(nights);
    // In the first round before is empty, so the expected value is nights itself and the check
    // passes. Later it must be one less: after 3 comes 2.
    EXPECT_EQ(*nights, before.value_or(*nights + 1) - 1);
    Day() = {true, 20, Day().dayNum};
    game.Run(1s);
    ASSERT_EQ(SeaRover::IsNear(), *nights == 0);
    if (*nights == 0) {
      ++raids;
      ASSERT_TRUE(game.RunUntil([&] { return Saved().invadeState == State::toDay; }));
    }
    // Asked again at the end of the round, because after a raid a new wait begins and the old
    // count no longer holds.
    before = SeaRover::NightsLeft();
  }
}

TEST_F(Raid, RaidersStrikeTheGoldenWarrior) {
  Put(Tower, {3, 0, 8}, 1, 0);
  GMData::AddCard(int(CardNpcType::GoldenWarrior));
  MonsterController::Ins().CreateGoldenSoldier(0);
  const auto his = PlayerDataMgr::GetGoldenSoldier(0);
  const int whole = his->curHp;
  Saved().InvadeBoNum = 5;
  Night();
  game.Run(1s);
  // Opens the way in, so that the raiders get as far as the warrior.
  GMWall::Ins().Injured(GMWall::Ins().gateHp);
  EXPECT_TRUE(game.RunUntil([&] { return his->curHp < whole; }));
  EXPECT_TRUE(game.RunUntil([] {
    const auto effects = MonsterController::Ins()._effParent->GetAllBelow<Particles>();
    return std::ranges::any_of(effects, [](auto* one) { return one->effect == "golden_sword"; });
  })) << "he strikes back";
}

TEST_F(Raid, SoldiersLearnWithTheirBarracks) {
  BuildingBase& camp = Put(Barracks, {4, 0, 2}, 1, 1);
  auto& all = MonsterController::Ins();
  ASSERT_TRUE(game.RunUntil([&] { return all.Defenders().size() == 1; }));
  // Kept as a number, because the soldier already out is asked again after the upgrade: he must
  // grow stronger himself, not only those who come later.
  const float before = all.Defenders()[0]->AiInfo.damage;
  Raise(camp, 3);
  EXPECT_GT(all.Defenders()[0]->AiInfo.damage, before);
}

TEST_F(Raid, GateAndSoldiersAreAsStrongAsTheirWindowsSay) {
  // With every idea at 2, window and fighters agree only if both reckon with the ideas in the same
  // way.
  for (const auto& idea : PZBTey_DataGetter::GetArray()) GameMgr::mUpTyData.Set(idea.ID, 2);
  const BuildingBase& camp = Put(Barracks, {4, 0, 2}, 2, 1);
  auto& all = MonsterController::Ins();
  ASSERT_TRUE(game.RunUntil([&] { return all.Defenders().size() == 1; }));
  GMWall::Ins().InvasionIsStart();
  const auto says = [](const char* value, const BuildingBase& building) {
    // stoi reads the number at the head of the text and ignores what follows it.
    return std::stoi(BuildingValue::Ask(value, building).text);
  };
  EXPECT_EQ(says("soldier_health", camp), all.Defenders()[0]->AiInfo.MaxHp);
  EXPECT_EQ(says("gate", *BuildingMgr::Ins().m_LightHouseBuild), GMWall::Ins().allHp);
}

TEST_F(Raid, ACrowdBeforeTheGateStandsSideBySide) {
  Put(Tower, {-6, 0, 0}, 1, 0);
  Night();
  game.Run(1s);
  ScriptCommand::Play("raiders", "12");
  // So much that the gate can't fall in the next twelve seconds; otherwise the crowd would walk on
  // instead of gathering before it.
  GMWall::Ins().gateHp = 1'000'000;
  game.Run(12s);
  const auto& crowd = MonsterController::Ins()._monsterAiList();
  ASSERT_GE(crowd.size(), 12u);
  for (size_t i = 0; i < crowd.size(); ++i)
    for (size_t j = 0; j < i; ++j)
      EXPECT_GT(glm::distance(crowd[i]->Where().Position(), crowd[j]->Where().Position()), 0.3f);
}

TEST_F(Raid, ABoltGoesThroughThoseWhoStandInARow) {
  Put(Tower, {-6, 0, 0}, 1, 0);
  BuildingBase& ballista = Put(Ballista, {3, 0, 7}, 1, 0);
  Night();
  game.Run(1s);
  auto& all = MonsterController::Ins();
  const vec3 beach = GMWall::Ins().Gate->transform.Position() + vec3(0, 0, 2);
  std::vector<MonsterAi_Invade*> row;
  for (int i = 0; i < 3; ++i) {
    auto save = std::make_shared<MonsterSave>(MonsterSave::Raider(2, PlayerDataMgr::GetCurMonsterInvasion()));
    // The three stand one behind another, at z, z + 1 and z + 2.
    save->m_CreatPosX = beach.x, save->m_CreatPosZ = beach.z + float(i);
    row.push_back(all.CreateMonster(save));
  }
  game.Run(0.7s); // they have landed
  const auto hurt = [&] {
    return std::ranges::count_if(row, [](auto* one) { return one->AiInfo.curHp < one->AiInfo.MaxHp; });
  };
  // Continues the line from the last raider through the first by the same distance: with them at z
  // 10 and 12, the bolt starts at z 8. So all three lie in its path, and only its level limits how
  // many it hurts.
  const vec3 from = row[0]->Where().Position() * 2.f - row[2]->Where().Position() + vec3(0, 1, 0);
  PoolMgr::Ins()
      .Spawn<Arrow>("bullet_1024", nullptr, from)
      ->OnStart(*ballista.m_BuildInfoBase->Get<DefenseTower>(), row[0], nullptr);
  game.Run(0.6s);
  EXPECT_EQ(hurt(), 2) << "as many as its level says";
}

TEST_F(Raid, WhoComesBackMeanwhileHearsOfTheSail) {
  Put(Tower, {3, 0, 8}, 1, 0);
  MonsterController::Ins().Init();
  Day() = {true, 50, 1};
  game.Run(1s);
  ASSERT_EQ(Saved().invadeState, State::InvadeDownTime);
  int heard = 0;
  const Span ears;
  // Listens before the restart, so that news given while the game loads is heard too. The count
  // must be exactly 1: neither silence nor a repetition will do.
  SeaRover::OnNews.Listen(ears, [&](RaidNews news) { heard += news == RaidNews::Sighted; });
  game.Restart();
  Settle();
  EXPECT_EQ(heard, 1);
}

TEST_F(Raid, WhoClosesTheGameInItHasItTheNextEvening) {
  // Keeps the id and not the building, because the restart builds everything anew and a reference
  // would point to the old one.
  const int tower = Put(Tower, {3, 0, 8}, 1, 0).g_OnlyID();
  Night();
  ASSERT_TRUE(game.RunUntil([&] { return PlayerDataMgr::IsInvade(); }));
  BuildingMgr::Ins().Find(tower)->m_BuildInfoBase->LeesenHP(100);
  game.Restart();
  Settle();
  const BuildingBase& struck = *BuildingMgr::Ins().Find(tower);
  EXPECT_EQ(struck.g_CurrHP(), struck.g_MaxHP()) << "it is over, and what was struck is mended";
  EXPECT_EQ(Saved().invadeState, State::toDay);
  Day() = {true, 50, Day().dayNum + 1};
  game.Run(1s);
  EXPECT_EQ(Saved().invadeState, State::InvadeDownTime);
}

TEST_F(Raid, ATapOnItsBarClearsTheViewButKeepsTheMainScreen) {
  Put(Tower, {3, 0, 8}, 1, 0);
  Night();
  ASSERT_TRUE(game.RunUntil([&] { return PlayerDataMgr::IsInvade(); }));
  game.Run(1s);
  ASSERT_TRUE(game.Show<UITaskPanel>());
  game.Showing<MonsterInbreakPanel>()->invade_btn->clicked();
  EXPECT_FALSE(game.Showing<UITaskPanel>());
  EXPECT_TRUE(game.Showing<UIMain>());
}

TEST_F(Raid, ItsBarCoversNoWindowOnceTheBannerIsGone) {
  Put(Tower, {3, 0, 8}, 1, 0);
  // Opened before the raid, so the bar appears later than this window and must still take a lower
  // place.
  auto* tasks = game.Show<UITaskPanel>();
  ASSERT_TRUE(tasks);
  Night();
  ASSERT_TRUE(game.RunUntil([&] { return PlayerDataMgr::IsInvade(); }));
  auto* raid = game.Showing<MonsterInbreakPanel>();
  ASSERT_TRUE(game.RunUntil([&] { return raid->TimeBG_obj->Active(); }));
  EXPECT_TRUE(game.Showing<UITaskPanel>());
  EXPECT_LT(raid->Object().Place(), tasks->Object().Place());
}

TEST_F(Raid, TheViewIsWhereTheyFight) {
  Put(Tower, {3, 0, 8}, 1, 0);
  Night();
  game.Run(1s);
  GMWall::Ins().Injured(GMWall::Ins().gateHp);
  auto& all = MonsterController::Ins();
  const vec3 gate = GMWall::Ins().Gate->transform.Position();
  const vec3 lighthouse = BuildingMgr::Ins().m_LightHouseBuild->Where().Position();
  const auto seesGate = [&] { // while all stay where they are
    // Repeated at every check, because raiders who land in the meantime come with a speed of their
    // own.
    for (auto& raider : all._monsterAiList()) raider->AiInfo.runSpeed = 0;
    const vec3 middle = CalcScreenCenterPosOnPanel();
    return glm::distance(middle, gate) < glm::distance(middle, lighthouse);
  };
  ASSERT_TRUE(game.RunUntil(seesGate));
  auto save = std::make_shared<MonsterSave>(MonsterSave::Raider(2, PlayerDataMgr::GetCurMonsterInvasion()));
  // Puts one raider beside the lighthouse while the rest stand still near the gate. The view must
  // go to him, and return once he is gone.
  save->m_CreatPosX = lighthouse.x + 3, save->m_CreatPosZ = lighthouse.z + 3;
  const Ref<MonsterAi_Invade> first = all.CreateMonster(save);
  ASSERT_TRUE(game.RunUntil([&] { return !seesGate(); }));
  first->DespawnThis(true);
  EXPECT_TRUE(game.RunUntil(seesGate)) << "the others are still there";
}

struct FirstRaid : RaidGame, testing::WithParamInterface<std::pair<int, int>> {};
TEST_P(FirstRaid, ComesOnTheSameEveningForEverybody) {
  const auto [chapter, evening] = GetParam();
  if (chapter > 1) Sail(chapter);
  Put(Tower, {3, 0, 8}, 2, 0);
  MonsterController::Ins().Init();
  // For the pair 2, 2 the evenings of days 0 and 1 must stay quiet, and the countdown must begin
  // on day 2.
  for (int day = 0; day <= evening; ++day) {
    Day() = {true, 50, day};
    game.Run(0.5s);
    EXPECT_EQ(Saved().invadeState == State::InvadeDownTime, day == evening) << "on day " << day;
  }
}
INSTANTIATE_TEST_SUITE_P(All, FirstRaid, testing::Values(std::pair(1, 1), std::pair(2, 2), std::pair(3, 2)));

// ---- whatever happens, whenever it happens ----

struct RaidFaults : RaidGame, testing::WithParamInterface<std::tuple<const char*, const char*>> {
  size_t Raiders() { return MonsterController::Ins()._monsterAiList().size(); }
  // The phases build on each other: each one returns as soon as it is reached, and both "lost" and
  // "won" start from a raid that has landed completely.
  void Reach(std::string_view phase) {
    Night();
    if (phase == "countdown") return void(Day() = {true, 40, Day().dayNum});
    ASSERT_TRUE(game.RunUntil([&] { return Raiders() >= 2; }));
    if (phase == "landing") return;
    ASSERT_TRUE(game.RunUntil([&] { return Saved().curCreateCount == Saved().maxMonsterCount; }));
    if (phase == "fight") return;
    if (phase == "lost")
      BuildingMgr::Ins().m_LightHouseBuild->m_BuildInfoBase->SetCurrHP(0), GMWall::Ins().Injured(9999);
    // Goes through a copy of the list, since raiders who die may leave the list during the loop.
    if (phase == "won")
      for (const auto& raider : std::vector(MonsterController::Ins()._monsterAiList()))
        raider->Wounded(raider->Object(), 9999, false);
    game.Run(0.5s);
  }
  void Happen(std::string_view event) {
    if (event == "daybreak") Day() = {true, 300, Day().dayNum + 1};
    if (event == "reload") game.Restart(), Settle();
    if (event == "voyage") Sail(2), Sail(1);
    if (event == "offline") { // its window holds the time
      // The clock stands still while the game runs on for 20 seconds, so whatever doesn't follow
      // the clock gets its chance to go wrong.
      const Span window;
      game.GetWorld().clock.Pause(window);
      game.Run(20s);
      game.GetWorld().clock.Resume(window);
    }
    // Called after every event, even in the middle of a raid: a second start must not double
    // anything.
    MonsterController::Ins().Init();
  }
};

TEST_P(RaidFaults, NothingIsDoubledAndNobodyStays) {
  const auto [phase, event] = GetParam();
  Put(Tower, {3, 0, 8}, 3, 2);
  game.Run(15s);
  Reach(phase);
  Happen(event);
  // The night goes on, and a day comes.
  if (!Day().isDayOrNight || Day().dayCd < 60) Day() = {false, 110, Day().dayNum};
  // Where the night was just set to 110 seconds, 100 of them pass here, so day comes by the next
  // line and not by the clock.
  game.Run(100s);
  Day() = {true, 300, Day().dayNum + 1};
  game.Run(20s);
  EXPECT_EQ(Raiders(), 0u) << "somebody is left on the beach";
  EXPECT_TRUE(PlayerDataMgr::GetMonsterList().empty());
  EXPECT_EQ(Saved().invadeState, State::toDay);
  // The wave begins at 1 and may count up once at most, however often the raid was interrupted.
  EXPECT_LE(Saved().InvadeBoNum, 2);
  EXPECT_EQ(GMWall::Ins().gateHp, GMWall::Ins().allHp);

  const auto boxes = World::Get().Persistent().GetAllBelow<MonsterBoxAward>();
  // Each saved chest stands in the world exactly once, also after a restart or a voyage has set
  // them up again.
  ASSERT_EQ(boxes.size(), PlayerDataMgr::GetMonsterAwardBox().size());
  ASSERT_LE(boxes.size(), 1u);
  if (boxes.empty()) return;
  const int gold = GlobalFunction::GetProp(StaticValue::GlobPropID);
  // Read before the chest is opened, as it may be gone afterwards.
  const int holds = boxes[0]->awardSave().awards.Get(StaticValue::GlobPropID);
  const Ref<MonsterBoxAward> box = boxes[0];
  box->ReceiveAward(false);
  // If the chest outlives the first payment, it is asked once more in the other way; the gold may
  // still rise only by what it held.
  if (box) box->ReceiveAward(true);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::GlobPropID), gold + holds) << "paid twice";
}
INSTANTIATE_TEST_SUITE_P(All, RaidFaults,
                         testing::Combine(testing::Values("countdown", "landing", "fight", "lost", "won"),
                                          testing::Values("daybreak", "reload", "voyage", "offline")),
                         [](const auto& which) {
                           // Gives names such as landing_reload for the 20 combinations. The
                           // underscore is used because test names allow only letters, digits and
                           // underscores.
                           return std::string(std::get<0>(which.param)) + "_" + std::get<1>(which.param);
                         });

} // namespace
} // namespace Orbek
