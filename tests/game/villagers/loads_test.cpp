// What has left a store arrives, or comes back: once, whatever happens on the way.
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/game_event_system.h"
#include "game/framework/paths.h"
#include "game/start/chapter_scene.h"
#include "game/start/game_command.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/game_test.h"
#include <set>

namespace Orbek {
namespace {

// The second island, where there is most to carry: wood to a site, to the fire, to the sawmill and to the kiln, by
// villagers, hired hands and a hero. There is plenty, so nobody cuts any, and its store is more than full.
struct Loads : GameTest {
  static constexpr int Wood = StaticValue::WoodPropID, Hut = StaticValue::m_HomeBuildID, Plenty = 1000, Price = 70;

  Loads() {
    Sail(2);
    ScriptCommand::Play("settle", "4");
    for (const char* kind : {"LumberCamp", "Sawmill", "CoalKiln"}) {
      ScriptCommand::Play("build", kind);
      ScriptCommand::Play("complete");
    }
    for (const char* crew : {"Lighthouse 1", "Sawmill 1", "CoalKiln 1"}) ScriptCommand::Play("staff", crew);
    ScriptCommand::Play("hire", "600");
    const std::string believer = std::to_string(int(CardNpcType::Believer));
    ScriptCommand::Play("hero", believer);
    ScriptCommand::Play("stroll", believer);
    GlobalFunction::AddProp(Wood, Plenty, true);

    auto& all = BuildingMgr::Ins();
    all.CreatBuild(Hut);
    const Ref<BuildingBase> ordered = all.m_CurrOperation;
    all.SetSelectPattern(false);
    const BuildingBase::Mats price = {{Wood, Price}};
    ordered->AffirmCreat(&price);
    site = ordered->g_OnlyID();
    atFirst = AllWood();
  }

  void Sail(int chapter) {
    ScriptCommand::Play("chapter", std::to_string(chapter));
    ASSERT_TRUE(game.RunUntil([&] { return PlayerDataMgr::CurChapterID() == chapter && InChapter(); }));
    game.Run(2s);
  }
  static std::string Save() {
    PlayerDataMgr::Ins().SaveData(true);
    return ReadFile(PlayerDataPath::PlayerDataSavePath()).value();
  }
  void StartFrom(const std::string& saved) {
    game.Restart([&] {
      for (const Path& file : {PlayerDataPath::PlayerDataSavePath(), PlayerDataPath::PlayerBackUpDataSavePath()})
        WriteFile(file, saved);
    });
  }
  BuildingBase& Site() const { return *BuildingMgr::Ins().Find(site); }
  static BuildingBase& The(int kind) { return *BuildingMgr::Ins().OfID(kind).at(0); }

  // ---- who carries wood ----
  static std::string Trade(const AIFSMControl& villager) {
    return villager.BuildType() == BuildFunType::None ? "builder" : villager.WorkBuilding()->m_DataInfo().PreName;
  }
  static std::map<std::string, int> Carried() {
    std::map<std::string, int> byTrade;
    for (const auto& one : AIMgr::Ins()._AllAI)
      if (one->aIData->_id == Wood && one->aIData->num > 0) byTrade[Trade(*one)] += one->aIData->num;
    for (const auto& one : AIMgr::Ins().npcLit)
      if (one->_MatsID == Wood && one->_build_carry_Num > 0)
        byTrade[one->isPartTimeJob ? "hired hand" : "hero"] += one->_build_carry_Num;
    return byTrade;
  }
  AIFSMControl* AwaitLoaded(const std::string& trade) {
    AIFSMControl* found = nullptr;
    game.RunUntil([&] {
      for (const auto& one : AIMgr::Ins()._AllAI)
        if (one->aIData->_id == Wood && one->aIData->num > 0 && Trade(*one) == trade) found = one.get();
      return found != nullptr;
    });
    return found;
  }

  // In the store, in hand, built in, in the fire, and in or out of the workshops.
  int AllWood() const {
    int sum = GlobalFunction::GetProp(Wood) + BuildingMgr::Ins().m_LightHouseBuildInfo->g_FullMatNumForFire();
    for (const auto& [trade, load] : Carried()) sum += load;
    if (const BuildingBase* hut = BuildingMgr::Ins().Find(site)) sum += hut->m_CurrFillMats().Get(Wood);

    const BuildingBase& sawmill = The(StaticValue::m_SawMillBuildID);
    const int planks = sawmill.g_DataLvInfo()->CreatNum, each = int(sawmill.m_DataInfo().ConvertRota);
    for (const WorkPlace& place : sawmill.m_BuildSave->workPlaces)
      sum += place.taken + (place.paid ? planks * each : 0);
    sum += GlobalFunction::GetProp(StaticValue::AdvancedWoodPropID) * each;

    const S_CoalBuild& kiln = The(StaticValue::m_CoalBuildID).m_BuildSave->Batch(); // a log makes a coal
    return sum + kiln.m_SaveTempMatNum + (kiln.m_IsCreat ? kiln.m_CurrCreatNum : 0) +
           GlobalFunction::GetProp(StaticValue::AdvancedCoalPropID);
  }
  // All errands come to their end, and not a log is missing or too many.
  void ExpectAllArrives() {
    EXPECT_TRUE(game.RunUntil([&] {
      return Site().m_IsFillMats() && BuildingMgr::Ins().m_LightHouseBuildInfo->g_NeedMatNum() <= 0 &&
             Carried().empty();
    }));
    EXPECT_EQ(AllWood(), atFirst);
  }

  int site = 0, atFirst = 0;
};

// One game goes on and is saved at many moments. Each of these might have been its last.
TEST_F(Loads, TheGameMayEndAtAnyMoment) {
  std::vector<std::string> saves;
  // The first moment of each trade with a load, the first one without it, and one now and then.
  int frame = 0;
  std::set<std::string> loaded, unloaded;
  const size_t Trades = 6;
  game.RunUntil([&] {
    const auto carried = Carried();
    bool news = ++frame % 100 == 0;
    for (const auto& [trade, load] : carried) news |= loaded.insert(trade).second;
    for (const std::string& trade : loaded) news |= !carried.contains(trade) && unloaded.insert(trade).second;
    if (news) saves.push_back(Save());
    return unloaded.size() == Trades;
  });
  EXPECT_THAT(unloaded,
              testing::UnorderedElementsAre("builder", "hired hand", "hero", "Lighthouse", "Sawmill", "CoalKiln"));
  ExpectAllArrives();

  for (size_t moment = 0; moment < saves.size(); ++moment) {
    SCOPED_TRACE(moment);
    StartFrom(saves[moment]);
    if (moment % 8 == 0) game.Restart(); // what came back doesn't come again
    game.Run(2s);
    ExpectAllArrives();
  }
}

TEST_F(Loads, TheyWaitForWhoSailsAway) {
  ASSERT_TRUE(game.RunUntil([] { return Carried().contains("hired hand"); }));
  Sail(1);
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 0) << "they stay on their island";
  game.Restart();
  Sail(2);
  ExpectAllArrives();
}

TEST_F(Loads, WhoIsCalledAwayPutsHisLoadBack) {
  const struct {
    const char *trade, *what;
    std::function<void(AIFSMControl&)> happens;
  } cases[] = {
      {"builder", "gets a job", [](auto& he) { he.SetDispatchAI(The(StaticValue::m_LightBuildID).g_OnlyID()); }},
      {"Lighthouse", "is dismissed", [](auto& he) { AIMgr::Ins().RemoveGarr(he, true); }},
      {"builder", "goes to bed", [](auto& he) { he.Wish(FSMStateType::Rest); }},
      {"builder", "is called to a fire",
       [](auto& he) {
         The(Hut).m_BuildInfoBase->SetCurrHP(0);
         he.Wish(FSMStateType::Idle);
       }},
      {"Sawmill", "is dismissed", [](auto& he) { AIMgr::Ins().RemoveGarr(he, true); }},
      {"CoalKiln", "is held up", [](auto& he) { he.Wish(FSMStateType::ChangeBuild); }},
      {"builder", "dies", [](auto& he) { he.Wish(FSMStateType::Death, DeathType::injury); }},
  };
  const std::string start = Save();
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.trade) + " " + one.what);
    StartFrom(start);
    AIFSMControl* loaded = AwaitLoaded(one.trade);
    ASSERT_TRUE(loaded);
    const Span listening;
    GameEventSystem::m_OnResMatChanage.Listen(listening, [](int resource, int change) {
      EXPECT_FALSE(resource == Wood && change > 0) << "a task would count it as gathered";
    });
    one.happens(*loaded);
    game.Run(30s);
    EXPECT_EQ(AllWood(), atFirst);
  }
}

TEST_F(Loads, ASiteThatIsFinishedAtOnceLeavesThemToTheStore) {
  ASSERT_TRUE(AwaitLoaded("builder"));
  const int spared = Price - Site().m_CurrFillMats().Get(Wood);
  Site().QuickCreatComplete();
  atFirst += spared;
  ExpectAllArrives();
}

} // namespace
} // namespace Orbek
