// All that a player has achieved is there after a restart. What to expect is read from the living game, as its windows
// read it, and not from the list of what gets saved.
#include "engine/platform/unbiased_clock.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/next_level_order.h"
#include "game/buildings/put_building.h"
#include "game/cards/growth.h"
#include "game/cave/cave.h"
#include "game/combat/monster_box_award.h"
#include "game/combat/sea_rover.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/production/build_efficiency.h"
#include "game/production/ware_house.h"
#include "game/rewards/adv_control.h"
#include "game/rewards/daily_sign.h"
#include "game/rewards/treasure_box.h"
#include "game/scene/gm_wall.h"
#include "game/scene/map_cw_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/start/game_command.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/day_clock.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/idea_order.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/raid_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/tables/technology_tables.h"
#include "game/ui/store/ad_pack.h"
#include "game/ui/store/diamond_videos.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/commands.h"
#include "texts/10.h"

namespace Orbek {
namespace {

using Sight = std::map<std::string, std::string>; // by topic

// Writes down the state of the game as text, topic by topic, so that two moments can be compared
// and a difference can be read. A topic without a single line is missing from the map, and some
// things are noted only once they differ from their plain state. It needs at least one villager.
Sight Look() {
  Sight seen;
  // Each call adds one line to its topic, with the figures in the order they are given.
  const auto note = [&](const char* topic, const auto&... figures) {
    ((seen[topic] += testing::PrintToString(figures) + " "), ...);
    seen[topic] += "\n";
  };

  // This is a copy, so sorting it doesn't disturb the game's own list. Sorted by id, the lines
  // don't depend on the order in which the buildings were loaded.
  auto buildings = BuildingMgr::Ins().m_AllBuilds;
  std::ranges::sort(buildings, {}, [](const auto& one) { return one->g_OnlyID(); });
  for (const auto& one : buildings) {
    const std::string& name = one->m_DataInfo().PreName;
    note("places", name, one->Where().Position().x, one->Where().Position().z);
    if (one->g_BuildLevel() > 1) note("levels", name, one->g_BuildLevel());
    if (!one->m_IsFillEndurance())
      note("sites", name, one->m_BuildComplete(), one->m_CurrFillMats().Get(StaticValue::WoodPropID),
           one->m_CreatBuildMinorMats().Get(StaticValue::WoodPropID), one->m_CurrEndurance());
    if (one->m_BuildComplete() && one->g_CurrHP() < one->g_MaxHP()) note("damage", name, one->g_CurrHP());
    if (!one->_MonkeyGarr.empty()) note("workers", name, one->_MonkeyGarr.size());
    for (const auto side : {BuildEfficiency::Main, BuildEfficiency::Minor})
      if (const BuildEfficiency track(*one, side); track.Exists() && track.g_EfficientLv() > 1)
        note("tracks", name, int(side), track.g_EfficientLv());
    if (const auto* store = one->m_BuildInfoBase->Get<ISaveResBuildable>())
      note("stores", name, store->g_CurrSaveNum());
    if (one->m_BuildInfoBase->IsFire()) note("fires", name, one->m_BuildSave->m_MonkeyNumToFire);
    if (const auto* camp = one->m_BuildInfoBase->Get<WareHouseBuildingInfo>())
      note("flags", name, one->m_BuildSave->m_IsSelectPos, camp->m_CurrSelectPos().x, camp->m_CurrSelectPos().z);
    for (const WorkPlace& place : one->m_BuildSave->workPlaces) note("work begun", name, place.used, place.phase);
  }
  for (const auto& row : PZBMainRes_DataGetter::GetArray()) note("goods", row.Iocn, GlobalFunction::GetProp(row.ID));
  for (const auto& one : AIMgr::Ins()._AllAI)
    note("people", one->Home()->g_OnlyID(), int(one->BuildType()), float(one->_eatValue), float(one->_HealthValue),
         float(one->_sleepValue), one->aIData->isInjury, one->aIData->_AIModeId, one->Store() ? one->aIData->num : 0);
  note("prosperity", GMData::Data()._UIMainData.prosperity);
  note("wall", GMWall::Ins().dataId());
  note("fire", BuildingMgr::Ins().m_LightHouseBuildInfo->g_FullMatNumForFire());
  note("day", GMData::Data().mDayData.dayNum, int(DayTime()));
  // A raid without a number of nights is noted as -1, so that it differs from one that is due with
  // 0 nights left.
  note("raids", PlayerDataMgr::GetCurMonsterInvasion().boID, SeaRover::NightsLeft().value_or(-1),
       PlayerDataMgr::GetSeaRoverSave().duskDay, PlayerDataMgr::GetSeaRoverSave().mapPieceCount);
  for (const MonsterBoxAward* chest : World::Get().Persistent().GetAllBelow<MonsterBoxAward>())
    note("loot", chest->Where().Position().x, chest->Where().Position().z, chest->awardSave().awards.size());
  const MapCWMgr& finds = MapCWMgr::Ins();
  for (const SceneObject* find : {&finds.guolan->Object(), &finds.AdvBox_->Object(), &finds.LuckyBox->Object()})
    if (find->Active()) note("finds", find->transform.Position().x, find->transform.Position().z);
  note("finds", GMData::Data().advBoxData.res_id, GMData::Data().advBoxData.res_Num);
  for (const auto kind : {WildMinesType::_wood, WildMinesType::_stone, WildMinesType::_fruit})
    note("woods", int(kind), WMMgr::Ins().Left(kind));
  // The song counts as yes or no, because its remaining time runs on between two looks.
  note("song", GMData::Data().regADnum, AdvBuff::GetAdvEffCD(1, AdvType::regular) > 0);
  note("counters", GMData::Data().mRes_Id);
  for (const auto& row : PZBTey_DataGetter::GetArray()) note("ideas", row.ID, GameMgr::mUpTyData.Get(row.ID));
  // An idea that is saved but not applied again would show here and not in the topic above.
  note("what ideas do", AIMgr::Ins()._AllAI.at(0)->aIAttribute._Weight());
  for (const auto& task : TaskMgr::GetCurTaskStage()->curTaskInfoList)
    note("tasks", task->taskProperty->ID, task->waitComplet, TaskMgr::Target(*task->taskProperty),
         task->taskProperty->RewardType, task->taskProperty->RewardCount,
         TaskMgr::GetCurTaskStage()->taskCompleteCount);

  for (const auto& row : PZBSpecialRole_DataGetter::GetArray())
    if (const CardData* card = GMData::GetCard(row.ID))
      note("heroes", row.ID, card->lv, card->StarLv, LevelOf(*card, Growth::Skill), LevelOf(*card, Growth::Gear),
           card->Debris);
  for (int place = 0; place < Cave::Places; ++place) note("team", Cave::At(place));
  note("cave", Cave::Level(), Cave::FirstClosed(), Cave::Data().levelVit, Cave::Data().adNum);
  // The trip is noted in whole minutes, so that a few seconds more or less don't count as a
  // change.
  note("pearls", Exploration::Found(), Exploration::CanDouble(), Cave::Data().isSuccessful,
       int(Exploration::Left() / 60));
  note("islands", Cave::FurthestIsland());
  for (int day = 1; day <= DailySign::DaysInMonth(); ++day)
    if (DailySign::Signed(day) || DailySign::Missed(day)) note("days signed", day, DailySign::Signed(day));
  note("crate", int(NormalBox::Now()), PlayerDataMgr::GetStoreSave().unlockBox);
  for (const AdPack& pack : {AdPack::Resources(), AdPack::Heroes()}) note("packs", pack.Watched(), int(pack.Of(0)));
  note("diamonds for videos", DiamondVideos().FirstToday(), DiamondVideos{.videos = 5}.Progress());
  note("lessons", PlayerDataMgr::CheckGuideRate(GuideStep::guide_hole));
  note("offline manager", PlayerDataMgr::GetOfflineAdmini());
  // The language is noted by what a text reads like in it, so that a wrong choice after a restart
  // shows.
  note("settings", PlayerDataMgr::data->isAssess, MusicMgr::Ins().IsPauseBG(), MusicMgr::Ins().g_isPauseEffect(),
       LanguageMgr::GetNewTranstion(texts::t10::unsaved));
  return seen;
}

// Brings the game into a state where as much as possible differs from a new one. GrowVillage sees
// to the island and GrowAccount to what goes beyond it; something that Look newly reports needs a
// change in one of them, or the test of the restart fails for that topic.
struct Progress : GameTest {
  static BuildingBase& Build(const char* kind) {
    ScriptCommand::Play("build", kind);
    ScriptCommand::Play("complete");
    // A new building is expected at the end of the list. The list holds pointers, so the reference
    // stays good when more are built.
    return *BuildingMgr::Ins().m_AllBuilds.back();
  }
  void Sail(int chapter) {
    ScriptCommand::Play("chapter", std::to_string(chapter));
    // The number of the chapter alone isn't enough: its scene has to be up as well.
    ASSERT_TRUE(game.RunUntil([&] { return PlayerDataMgr::CurChapterID() == chapter && InChapter(); }));
  }
  // Before anybody has done a stroke of work.
  Sight FirstSight() {
    EXPECT_TRUE(game.RunUntil([] { return !AIMgr::Ins()._AllAI.empty(); }));
    return Look();
  }

  static void CollectTask() {
    // There must be an open task. Completing it takes it off the list, on which the loop in
    // GrowVillage relies to come to an end.
    TaskInfo& task = *TaskMgr::GetCurTaskStage()->curTaskInfoList.at(0);
    task.waitComplet = true;
    TaskMgr::Ins().OnTaskComplete(task);
  }

  // The order matters: goods come before the orders that cost them, people before the work they
  // are sent to, and what is to stay unfinished or damaged comes late, so that no later step mends
  // it.
  void GrowVillage() {
    DayClock::Ins().DaySetting(0); // a night
    // The first turn needs time to take place before the next one is asked for.
    game.Run(2s);
    DayClock::Ins().DaySetting(0); // and the next day
    BuildingMgr::Ins().m_BoatBuild->UpLevelBuild();
    BuildingMgr::Ins().m_BoatBuild->QuickCreatComplete();
    CDMgr::On_CDReduce("luckyBox", 1000); // it comes
    game.Run(8s);
    ScriptCommand::Play("lighthouse", "3");
    BuildingBase &camp = Build("LumberCamp"), &field = Build("Cropland");
    for (const char* kind : {"Quarry", "LumberCamp", "Hut", "Canteen"}) Build(kind);
    ScriptCommand::Play("strike", "30");
    camp.m_BuildInfoBase->Get<WareHouseBuildingInfo>()->SetSelectPos({9, 0, -2});
    WMMgr::Ins().GetWildMine(WildMinesType::_wood, vec3(0))->ToWorkNum(1000, StaticValue::WoodPropID, nullptr, 0);
    ScriptCommand::Play("basket", "3,6");
    ScriptCommand::Play("chest", "-7,9");
    MonsterBoxAward::Drop({2, 0, 12});
    PlayerDataMgr::GetSeaRoverSave().mapPieceCount = 3; // nobody took the last one
    PlayerDataMgr::GetSeaRoverSave().duskDay = GMData::Data().mDayData.dayNum;
    AdvControl::Ins().OnClickBtnCom(1, AdvType::regular); // a song
    // Each resource gets another amount because its id is added, so two that were mixed up in the
    // save would show. With true, the stores' capacity doesn't limit the gift.
    for (const auto& row : PZBMainRes_DataGetter::GetArray())
      if (row.ID != StaticValue::SoupPropID) GlobalFunction::AddProp(row.ID, 5000 + row.ID, true);
    while (!TaskMgr::GetCurTaskStage()->curTaskInfoList.empty()) CollectTask();
    // The page can be collected now that its list is empty. After that a new list is there, of
    // which one task is completed, so the saved page is one that has been begun.
    EXPECT_TRUE(TaskMgr::Ins().CollectStage());
    CollectTask(); // of the next page

    EXPECT_EQ(OrderUpgrade(camp), Refusal::None);
    // The upgrade is finished before the two tracks of the same camp are ordered.
    camp.QuickCreatComplete();
    for (const auto side : {BuildEfficiency::Main, BuildEfficiency::Minor}) {
      BuildEfficiency track(camp, side);
      EXPECT_EQ(OrderUpgrade(track), Refusal::None);
    }
    // The first idea is taken twice and the second once, so their levels differ from each other
    // and from an idea that was not touched.
    for (const int idea : {1, 1, 2}) EXPECT_EQ(OrderIdea(idea), Refusal::None);
    ScriptCommand::Play("settle", "3");
    ScriptCommand::Play("staff", "LumberCamp 2");
    ScriptCommand::Play("staff", "Cropland 1");
    // What a villager carries is noted only for one with a store, so this has to come after the
    // staffing.
    camp._MonkeyGarr.at(0)->aIData->num = 4; // logs
    field.m_BuildSave->workPlaces.at(0).phase = 2;
    ScriptCommand::Play("staff", "Quarry 1");
    BuildingMgr::Ins().OfID(StaticValue::m_StoneBuildID)[0]->m_BuildInfoBase->SetCurrHP(0); // it burns
    ScriptCommand::Play("need", "food 13");
    ScriptCommand::Play("need", "sleep 31");
    ScriptCommand::Play("hurt", "1");
    ScriptCommand::Play("fuel", "7");
    PlayerDataMgr::SetMonsterInbreak(false, {}); // a raid was driven off
    PlayerDataMgr::GetSeaRoverSave().invadeState = InvadeState_SeaRover::toDay;
    EXPECT_EQ(OrderUpgrade(field), Refusal::None); // two sites are left half done
    // Neither this upgrade nor the hut below is completed, unlike those made by Build. Both must
    // come back with the work and the material they had.
    field.AddEdurance(5);
    ScriptCommand::Play("build", "Hut");
    ScriptCommand::Play("fill", "12");
  }

  // The growth of the card has its price, so the test hands out gems and gold before it calls
  // this.
  void GrowAccount() {
    OpenBoxReward(BoxRewardType::Rare);
    NormalBox::Opened(NormalBox::Free);
    // Whichever hero comes first will do, since the same one is used for the card and for the
    // team.
    const int hero = GMData::GetAllCard().begin()->first;
    CardData& card = GMData::AddCard(hero, 500);
    while (card.IsCanUpLv()) ASSERT_EQ(OrderGrowth(card, Growth::Level), Refusal::None);
    for (const Growth growth : {Growth::Star, Growth::Skill, Growth::Gear})
      EXPECT_EQ(OrderGrowth(card, growth), Refusal::None) << int(growth);
    Cave::Join(hero);
    Cave::UnlockMap();
    Cave::Begin();
    Cave::Win();
    Cave::WatchForStamina();
    Exploration::OnHook();
    // Ten minutes are taken off the trip, so that the second call finds time to have passed.
    CDAllMgr::All().Reduce(Exploration::Trip, 600);
    Exploration::OnHook();
    PlayerDataMgr::data->unlockChapyerID = 2; // the next island is paid
    DiamondVideos().Watched();
    PlayerDataMgr::GetStoreSave().unlockBox = true;
    EXPECT_TRUE(DailySign::Sign());
    AdPack::Resources().Watch([] {});
    // The video gets its time to run before the reward is claimed, for Watch answers through a
    // callback.
    game.Run(4s);
    AdPack::Resources().Claim(0);
    PlayerDataMgr::BuyOfflineAdmini();
    // From here on the settings are changed, each away from what a new game has.
    PlayerDataMgr::data->isAssess = true; // asked once, and thanked
    MusicMgr::Ins().PauseBG();
    MusicMgr::Ins().PauseEffect();
    ScriptCommand::Play("language", "2");
  }
};

// Works in two halves. First every topic must differ from a new game, or its survival would prove
// nothing; then a restart has to bring back the same text for each.
TEST_F(Progress, AllOfItOutlivesTheGame) {
  // Not const, because looking up a topic that a new game doesn't have adds it as an empty text,
  // which then counts as different.
  Sight atFirst = FirstSight();
  for (const int resource :
       {StaticValue::ExpGemID, StaticValue::AdvanceGem, StaticValue::GlobPropID, StaticValue::MapFragPropID})
    GlobalFunction::AddProp(resource, 5000);
  GrowAccount();
  GrowVillage();
  PlayerDataMgr::GetGuideRateDic()[int(GuideStep::guide_hole)] = false; // tests begin with all of them done
  DayClock::Ins().DaySetting(0);                                        // night has fallen
  const Sight grown = Look();
  for (const auto& [topic, seen] : grown) EXPECT_NE(seen, atFirst[topic]) << topic << " would be so in a new game, too";

  const DateTime now = TimeHelp::Now();
  // The new world's clock goes on from the moment the old one ended. Otherwise the absence would
  // be taken off the cooldowns and change what is compared.
  game.Restart({}, [&](World& world) { world.Use<UnbiasedClock>().FollowFrames(now); });
  Sight again = FirstSight();
  for (const auto& [topic, seen] : grown) EXPECT_EQ(again[topic], seen) << topic;
  // Catches a topic that appears only after the restart, which the loop over the old ones can't
  // see.
  EXPECT_EQ(again.size(), grown.size());
}

TEST_F(Progress, TheGuideGoesOnWhereItWas) {
  // The guide is opened at both starts, so the step is set and read in games where it leads.
  const auto led = [](World&) { InputTestMgr::isCloseGuide = false; };
  game.Restart({}, led);
  PlayerDataMgr::SetCurGuideRate(GuideStep::Build_NongTian);
  game.Restart({}, led);
  EXPECT_EQ(PlayerDataMgr::GetCurGuideRate(), GuideStep::Build_NongTian);
}

// Short visits would bring nobody if each of them began the wait anew, or if the fire burned out in between.
TEST_F(Progress, NewcomersComeAfterARestartAsWithoutOne) {
  FirstSight();
  Commands(game, "build Hut\ncomplete\nupgrade\ncomplete\nwait 30");
  const auto people = [] { return AIMgr::Ins()._AllAI.size(); };
  // Stopping with exactly 10 seconds left makes the rest predictable: the 15 seconds after the
  // restart cover the landing, and just one villager may come.
  ASSERT_TRUE(game.RunUntil([] { return CDMgr::Get_AllCD(NextLanding) == 10; }));
  const size_t before = people();
  const DateTime now = TimeHelp::Now();
  game.Restart({}, [&](World& world) { world.Use<UnbiasedClock>().FollowFrames(now); });
  game.Run(15s);
  EXPECT_EQ(people(), before + 1);

  Commands(game, "show UISearchPop\nwait 1\nclick UISearchPop/com_btn\nwait 2");
  const float burns = CDMgr::Get_AllCD(SignalFire);
  EXPECT_GT(burns, 100);
  // Half an hour is added to the time noted before the first restart. The fire may lose no more
  // than the few seconds that are played.
  game.Restart({}, [&](World& world) { world.Use<UnbiasedClock>().FollowFrames(now.Plus(1800)); });
  EXPECT_NEAR(CDMgr::Get_AllCD(SignalFire), burns, 3);
}

TEST_F(Progress, AnIslandThatWasLeftWaitsAsItWas) {
  GrowVillage();
  ScriptCommand::Play("chapter", "2");
  Sight left;
  game.RunUntil([&] { // life goes on until the boat is off
    // The sight is overwritten again and again while the first island is current, so the last one
    // before the crossing remains.
    if (PlayerDataMgr::CurChapterID() == 1) left = Look();
    return PlayerDataMgr::CurChapterID() == 2 && InChapter();
  });
  game.Run(3s);
  // The restart happens on the second island, so the first must come back from the save and not
  // from memory.
  game.Restart();
  EXPECT_EQ(PlayerDataMgr::CurChapterID(), 2);
  Sail(1);
  Sight again = FirstSight();
  // Only some topics are compared. The villagers' hunger and sleep, for one, go on changing while
  // they live. A topic missing from the earlier sight makes at() throw instead of passing as two
  // empty texts.
  for (const char* topic : {"places", "levels", "workers", "tracks", "wall", "fire", "raids", "ideas", "tasks"})
    EXPECT_EQ(again[topic], left.at(topic)) << topic;
}

} // namespace
} // namespace Orbek
