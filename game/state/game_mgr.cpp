/*
 * Starts a chapter's play and turns its technology levels into sums and lookups for the rest of
 * the game. BeginChapter indexes the tables, puts the watched map over the saved levels and sums
 * the effects; once OnCreate has set its listeners, an added or replaced level runs UPTyBuff
 * again. GetTyBuff and GetMode only read what those steps left, so BeginChapter has to come first.
 * The lists of villagers by hero are separate and are emptied with each new chapter.
 */
#include "game/state/game_mgr.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/framework/ui_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"
#include "game/tables/technology_tables.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(GameMgr)
namespace {

// They outlive a chapter's scene: its buildings ask before its manager is there.
OrderedMap<int, OrderedMap<int, const PZBTeyLevel_PropertyBase*>> levels; // technology, level
OrderedMap<int, OrderedMap<int, OrderedMap<int, int>>> looks;             // technology, level from, building: row
OrderedMap<TyType, float> buffs;

OrderedMap<int, std::vector<Ref<const AIFSMControl>>> mNpcId_useNum; // by hero

} // namespace

void GameMgr::OnCreate() {
  const int chapter = PlayerDataMgr::CurChapterID();
  LogInfo("当前章节" + std::to_string(chapter));
  World::Get().sceneLoaded.Listen(*this, [](SceneObject&) { UIMgr::Ins().HideUI("JumpScenePanel"); });
  CDMgr::Ins().Init();
  BeginChapter();
  // These come after BeginChapter, so the zeros it fills in there don't each bring a new sum.
  mUpTyData.added.Listen(*this, [](int, int) { UPTyBuff(); });
  mUpTyData.replaced.Listen(*this, [](int, int, int) { UPTyBuff(); });
}

void GameMgr::BeginChapter() {
  mNpcId_useNum.clear();
  IndexTechnologies();
  mUpTyData.Over(GMData::Data().mUpTyData);
  // A technology without a record gets level 0: GetMode passes over one that has no entry, while
  // an entry of 0 meets a threshold of 0.
  for (const auto& technology : PZBTey_DataGetter::GetArray())
    if (!mUpTyData.Contains(technology.ID)) mUpTyData.Set(technology.ID, 0);
  UPTyBuff();
}

void GameMgr::OnStart() {
  BuildingMgr::OnBuildCreatOrUpLevelCallBack.Listen(*this,
                                                    [](BuildFunType, BuildingBase&) { GlobalFunction::UpDataHonor(); });
  BuildingMgr::OnBuildDesCallBack.Listen(*this, [](BuildingBase&) { GlobalFunction::UpDataHonor(); });
  GlobalFunction::UpDataHonor();
  UIMgr::Ins().ShowUI("UIMain");
  After(*this, 0.5, [] { AIMgr::Ins().IsStart(); });
}

// ---- heroes ----

void GameMgr::UseNpcNum(int npc_id, AIFSMControl& ai) {
  // Room isn't checked here, so the caller has to ask IsNpcUseNum first. A villager entered twice
  // is kept once.
  if (!GMData::GetCard(npc_id)) return;
  auto& users = mNpcId_useNum[npc_id];
  if (std::ranges::find(users, &ai, &Ref<const AIFSMControl>::get) == users.end()) users.push_back(&ai);
}
bool GameMgr::IsNpcUseNum(int npc_id, const AIFSMControl& ai) {
  const CardData* card = GMData::GetCard(npc_id);
  if (!card || card->GetChangeNum() <= 0) return false;
  const auto* users = mNpcId_useNum.Find(npc_id);
  return !users || int(users->size()) < card->GetChangeNum() ||
         std::ranges::find(*users, &ai, &Ref<const AIFSMControl>::get) != users->end();
}
void GameMgr::RemoveNpcUseNum(const AIFSMControl& ai) {
  for (auto& [hero, users] : mNpcId_useNum) std::erase_if(users, [&](auto& user) { return user.get() == &ai; });
}

// ---- technology ----

void GameMgr::IndexTechnologies() {
  levels.clear();
  looks.clear();
  // Of several rows for one level the first is kept, as a pointer: the index is good only while
  // the table's array stays in place.
  for (const auto& row : PZBTeyLevel_DataGetter::GetArray())
    if (!levels[row.tyId].Contains(row.tyMinLv)) levels[row.tyId].Set(row.tyMinLv, &row);
  for (const auto& row : PZBTechnologyMode_DataGetter::GetArray()) {
    auto& byBuilding = looks[row.tyId][row.tyMinLv];
    if (byBuilding.Contains(row.build)) LogError("科技配置重复" + std::to_string(row.ID));
    else byBuilding.Set(row.build, row.ID);
  }
}

float GameMgr::GetTyBuff(TyType type) {
  const float sum = buffs.Get(type);
  return AddsWeight(type) ? sum : sum * 0.01f;
}

int GameMgr::GetTYMaxLevel(int technology) {
  int highest = 0;
  if (const auto* rows = levels.Find(technology))
    for (auto& [level, row] : *rows) highest = std::max(highest, level);
  return highest;
}

const PZBTeyLevel_PropertyBase* GameMgr::GetTYLevelData(int technology, int level) {
  const auto* rows = levels.Find(technology);
  if (!rows) return LogError("没有这个科技ID" + std::to_string(technology)), nullptr;
  // The inner max keeps the upper bound from falling below 1, which std::clamp forbids. With a
  // highest level of 5, 7 becomes 5 and 0 becomes 1.
  level = std::clamp(level, 1, std::max(1, GetTYMaxLevel(technology)));
  const auto* row = rows->Find(level);
  if (!row) return LogError(Format("没有这个{0}科技等级{1}", technology, level)), nullptr;
  return *row;
}

// Everything is summed before anybody hears of it: who asks in between would get a part of the sum.
void GameMgr::UPTyBuff() {
  buffs.clear();
  // Only the row of the present level is added, so effNum has to be a level's whole effect, not
  // its gain over the one before.
  for (auto& [technology, level] : mUpTyData.Map())
    if (level > 0)
      if (const auto* row = GetTYLevelData(technology, level)) buffs[TyType(row->addEff)] += row->effNum;
  // A copy, since a listener that changes a technology would clear buffs under the loop.
  const auto present = buffs;
  for (auto& [type, sum] : present) GameEventSystem::OnKeJiChanage(type);
}

// Of all thresholds that technologies have reached, the highest one that names the building counts.
int GameMgr::GetMode(int building) {
  int found = -1, best = -1;
  for (auto& [technology, byLevel] : looks) {
    const int* level = mUpTyData.Find(technology);
    if (!level) continue;
    for (auto& [from, byBuilding] : byLevel) {
      const int* row = byBuilding.Find(building);
      // Say one technology is at 3 with thresholds 1 and 3, the next at 5 with threshold 2: best
      // becomes 1, then 3, and the 2 is passed over. At equal thresholds the first found stays.
      if (!row || best >= from || *level < from) continue;
      best = from;
      found = *row;
    }
  }
  return found;
}

// ---- people ----

// Who is on his way has his bed already.
int GameMgr::sea_pop() {
  return BuildingMgr::Ins().g_MaxPeopleAdd() - int(GMData::Data()._UIMainData.popMonkey.size());
}
float GameMgr::sea_time_pop_num(int beds) {
  const AppConst_Property& rule = Const_DataGetter::Data();
  // With recPopNum 5, recPopTime 10 and recPopCD 60, 8 beds give 8 / (30 + 60), about 0.09; up to
  // 5 beds only recPopCD counts.
  const float further = rule.recPopTime * float(std::max(0, beds - rule.recPopNum));
  return float(beds) / (further + float(rule.recPopCD));
}

int GameMgr::GetMapLVMax() {
  const auto& unlocked = PlayerDataMgr::data->gameLevelData.awardPzbId;
  return unlocked.empty() ? 0 : *std::max_element(unlocked.begin(), unlocked.end());
}

} // namespace Orbek
