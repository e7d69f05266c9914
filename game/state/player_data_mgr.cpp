#include "game/state/player_data_mgr.h"
#include "engine/content/content.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/rounding.h"
#include "engine/core/save_graph.h"
#include "engine/core/timed.h"
#include "engine/platform/cloud.h"
#include "engine/platform/publishing.h"
#include "game/framework/game_event_system.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/paths.h"
#include "game/tables/card_tables.h"
#include "game/tables/raid_strength.h"
#include "game/villagers/loads.h"
#include "texts/10.h"
#include <map>
#include <mutex>
#include <thread>

namespace Orbek {
namespace {

constexpr const char* CloudKeys[] = {PlayerDataMgr::PlayerMainDataKey, PlayerDataMgr::PlayerBackupDataKey};

Path CloudCopy(const std::string& key) { return PlayerDataPath::PlayerDataSaveDir() / (key + ".cloud"); }
Path Aside(const Path& file) { return Path(file) += ".unreadable"; }

// Null when there is none, or when it is damaged; that one is kept under another name, where nothing overwrites it. A
// file that can't be opened may be whole: nobody must begin a new game over it.
std::unique_ptr<PlayerData> ReadOrKeepAside(const Path& file, bool needed = true) {
  std::error_code error;
  std::optional<std::string> bytes;
  for (int attempt = 0; attempt < 5 && !bytes; ++attempt) {
    if (!std::filesystem::exists(file, error) && !error) return nullptr;
    if (attempt > 0) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    bytes = ReadFile(file);
  }
  if (!bytes && !needed) return nullptr;
  if (!bytes) throw std::runtime_error("The saved game " + file.string() + " can't be opened; nothing was changed.");
  auto read = GraphFromBytes<PlayerData>(*bytes);
  if (!read) std::filesystem::rename(file, Aside(file), error);
  return read;
}

// Whichever game was played longer; of one game the copy that was written last.
bool IsLater(const PlayerData& a, const PlayerData& b) {
  return std::pair(a.sendTime, a.saves) > std::pair(b.sendTime, b.saves);
}

// A later save may overtake an earlier one that still waits for a thread; that one is dropped then.
bool WriteInOrder(const Path& file, const std::string& bytes, int64_t number) {
  static std::mutex writing;
  static std::map<Path, int64_t> newest;
  std::lock_guard lock(writing);
  int64_t& last = newest[file];
  if (number < last) return true;
  if (!WriteFile(file, bytes)) return false;
  last = number;
  return true;
}

} // namespace

// ---- loading ----

Task<> PlayerDataMgr::Init() {
  Object().Survive();
  Use<Content>().damaged.Listen(*this, [this](const std::string&) { untouched_ = true; });
  try {
    const bool found = LoadPlayerDataLocal();
    if (!found || data->cloudUnasked) co_await LoadPlayerData(found);
    data->SpansToUtc();
  } catch (const std::exception& error) {
    LogError(Format("[PlayerDataMgr]LoadPlayerData Failed, Exception:{0}", error.what()));
    data.reset();
    Use<Publishing>().Exit(error.what());
  }
}

// The backup is the later one when the game was killed between the two.
bool PlayerDataMgr::LoadPlayerDataLocal() {
  data = ReadOrKeepAside(PlayerDataPath::PlayerDataSavePath());
  const bool found = data != nullptr;
  auto backup = ReadOrKeepAside(PlayerDataPath::PlayerBackUpDataSavePath(), !found);
  if (backup && (!found || IsLater(*backup, *data))) data = std::move(backup);
  return found;
}

// Any of the cloud's copies that is later than what there is. A game that was begun while the cloud couldn't be asked
// gives way to an earlier one that was played longer, and stays beside it.
Task<> PlayerDataMgr::LoadPlayerData(bool found) {
  const Path file = PlayerDataPath::PlayerDataSavePath();
  const auto [taken, unasked] = co_await TakeFromCloud();
  LogInfo("[PlayerDataMgr] check data finished");
  if (!data) TakeFromAside();
  if (!data) {
    LogInfo("[PlayerDataMgr] 没有存档，创建新的玩家数据！");
    CreateNewData();
  } else if (taken) LogInfo("[PlayerDataMgr] 读取玩家存档成功！");
  else if (!found) LogError("[PlayerDataMgr] 没找到存档，但是找到了备份存档！");
  std::error_code ignored;
  if (taken && found)
    std::filesystem::copy_file(file, Path(file) += ".later", std::filesystem::copy_options::overwrite_existing,
                               ignored);
  data->cloudUnasked = unasked;
  SaveData(true);
}

// What was put aside once may be readable for this version of the game.
void PlayerDataMgr::TakeFromAside() {
  for (const Path& file : {PlayerDataPath::PlayerDataSavePath(), PlayerDataPath::PlayerBackUpDataSavePath(),
                           CloudCopy(PlayerMainDataKey), CloudCopy(PlayerBackupDataKey)}) {
    const auto bytes = ReadFile(Aside(file));
    auto read = bytes ? GraphFromBytes<PlayerData>(*bytes) : nullptr;
    if (read && (!data || IsLater(*read, *data))) data = std::move(read);
  }
}

// Whether `data` is the cloud's now; and whether some copy there couldn't be seen. A garbled one was seen: it lies
// aside on this device, and the next save may take its place in the cloud.
Task<std::pair<bool, bool>> PlayerDataMgr::TakeFromCloud() {
  bool taken = false, unasked = false;
  for (const char* key : CloudKeys) {
    const CloudSave found = co_await Use<Cloud>().Find(key);
    if (found == CloudSave::None) continue;
    const Path copy = CloudCopy(key);
    const bool here = found == CloudSave::Present && co_await Use<Cloud>().Download(key, copy);
    if (!here) unasked = true; // the next one may be there
    else if (auto read = ReadOrKeepAside(copy); read && (!data || !IsLater(*data, *read))) {
      data = std::move(read);
      taken = true;
    }
  }
  co_return std::pair(taken, unasked);
}

void PlayerDataMgr::CreateNewData() {
  data = std::make_unique<PlayerData>(); // the tables ask it for the chapter while it is filled
  data->Init();
}

// ---- saving ----

Task<> PlayerDataMgr::SaveData(bool waitSaveComplete) {
  LogInfo("save data");
  return Save(PlayerDataPath::PlayerDataSavePath(), PlayerMainDataKey, waitSaveComplete);
}
Task<> PlayerDataMgr::SaveBackUpData() {
  return Save(PlayerDataPath::PlayerBackUpDataSavePath(), PlayerBackupDataKey, false);
}

// Only a file that was written whole may replace the copy in the cloud.
Task<> PlayerDataMgr::Save(Path file, std::string key, bool wait) {
  static int64_t saves = 0;
  if (!data || untouched_) co_return;
  ++data->saves;
  std::string bytes;
  {
    const Timed timed("saving");
    const LoadsPutDown loads;
    bytes = GraphToBytes(*data);
  }
  if (bytes.empty()) co_return;
  const auto write = [=, number = ++saves] { return WriteInOrder(file, bytes, number); };
  bool written = false;
  if (wait) written = write();
  else written = co_await InBackground(write);
  if (!written) co_return GameEventSystem::OnBadNews(LanguageMgr::GetNewTranstion(texts::t10::unsaved));
  if (data->cloudUnasked) {
    for (const char* present : CloudKeys)
      if (co_await Use<Cloud>().Find(present) != CloudSave::None) co_return; // the next start will see to it
    data->cloudUnasked = false;
  }
  co_await Use<Cloud>().Upload(key, file);
}

// ---- records of a chapter ----

ChapterData& PlayerDataMgr::GetChapterData(int chapter) {
  if (chapter < 0) chapter = CurChapterID();
  auto& chapters = data->ChapterData_Lz;
  if (!chapters.Contains(chapter)) chapters.Set(chapter, ChapterData::New(chapter));
  return chapters[chapter];
}

GuideStep PlayerDataMgr::GetCurGuideRate(int chapter) {
  int& step = GetChapterData(chapter).CurGameGuide;
  if (InputTestMgr::isCloseGuide) step = int(GuideStep::guideOver);
  if (step <= 0) step = 1;
  return GuideStep(step);
}

bool PlayerDataMgr::CheckGuideRate(GuideStep step) {
  if (!data->gameGuideRate) {
    data->gameGuideRate.emplace();
    for (GuideStep side : {GuideStep::Build_Tower, GuideStep::guide_hole, GuideStep::Build_Hospital,
                           GuideStep::tower_add, GuideStep::Guide_treasureBox})
      data->gameGuideRate->Set(int(side), InputTestMgr::isCloseGuide);
  }
  return (*data->gameGuideRate)[int(step)];
}
OrderedMap<int, bool>& PlayerDataMgr::GetGuideRateDic() {
  CheckGuideRate(GuideStep::GuideNull);
  return *data->gameGuideRate;
}

bool PlayerDataMgr::IsInvade(int chapter) {
  const InvadeState_SeaRover state = GetInvadeState(chapter);
  return state == InvadeState_SeaRover::waitInvade || state == InvadeState_SeaRover::beginInvade;
}

const MonsterInvasion_PropertyBase& PlayerDataMgr::GetCurMonsterInvasion(int chapter) {
  const int wave = GetSeaRoverSave(chapter).InvadeBoNum;
  const auto& waves = MonsterInvasion_DataGetter::GetArray();
  for (const auto& row : waves)
    if (row.boID == wave) return row;
  if (wave <= int(waves.size())) LogError(Format("There is no wave {0}; the last one comes.", wave));
  return MonsterInvasion_DataGetter::GetDataByIndex(std::max(0, int(waves.size()) - 1)); // the last one repeats
}

void PlayerDataMgr::SetMonsterInbreak(bool inbreak, vec3 shipStart, int chapter) {
  SeaRoverSave& raid = GetSeaRoverSave(chapter);
  if (!inbreak) {
    GetMonsterList(chapter).clear();
    raid.invadeState = InvadeState_SeaRover::stopInvade;
    if (!raid.isWin) ++raid.InvadeBoNum;
    return;
  }
  const MonsterInvasion_PropertyBase& wave = GetCurMonsterInvasion(chapter);
  raid.invadeState = InvadeState_SeaRover::gotoPort;
  raid.goPortIndex = raid.curCreateCount = raid.maxMonsterCount = 0;
  raid.atkCount = RaidStrength(wave);
  raid.curPos_x = shipStart.x;
  raid.curPos_Z = shipStart.z;
  raid.downTime = raid.downTime_max = float(wave.InvadeReadinessTime);
  raid.intervalDay = wave.intervalDay;
  raid.isWin = false;
  raid.enemyCount.clear();
  for (size_t i = 0; i + 1 < wave.monsterType.size(); i += 2) {
    const int id = wave.monsterType[i], count = wave.monsterType[i + 1];
    if (id == 0) continue;
    raid.maxMonsterCount += count;
    raid.enemyCount[id] += count;
  }
}

std::shared_ptr<GoldenSoldierSave> PlayerDataMgr::GetGoldenSoldier(int index, int chapter) {
  auto& soldiers = GetAllGoldenSoldier(chapter);
  if (index >= 0 && index < int(soldiers.size())) return soldiers[size_t(index)];
  const CardData* card = GMData::GetCard(CardNpcType::GoldenWarrior);
  if (index != int(soldiers.size()) || !card) return nullptr;
  auto made = std::make_shared<GoldenSoldierSave>();
  made->curHp = PZBNpcGoldenWarrior_DataGetter::GetDataByID(card->lv).Hp;
  soldiers.push_back(made);
  return made;
}

// ---- the chapter's record, and cards ----

AyDataInfo& GMData::Data(int chapter) {
  if (chapter < 0) chapter = PlayerDataMgr::CurChapterID();
  auto& chapters = PlayerDataMgr::data->ayData;
  if (!chapters.Contains(chapter)) chapters.Set(chapter, AyDataInfo::New());
  return chapters[chapter];
}
GameLevelData& GMData::GetGameLevelData() {
  auto& record = Data().gameLevelData;
  return record ? *record : record.emplace();
}

CardData& GMData::GetNweCard(int id) {
  static CardData shown;
  shown.id = id;
  return shown;
}
CardData& GMData::AddCard(int id) { return AddCard(id, 1); }
CardData& GMData::AddCard(int id, int fragments) {
  auto& cards = GetAllCard();
  if (CardData* owned = cards.Find(id)) owned->Debris += fragments;
  else cards[id].id = id;
  GameEventSystem::OnRoleCardDebrisChanange(id);
  return cards[id];
}
bool GMData::RemoveCard(CardData& card, int fragments) {
  if (card.Debris < fragments) return false;
  card.Debris -= fragments;
  GameEventSystem::OnRoleCardDebrisChanange(card.id);
  return true;
}

} // namespace Orbek
