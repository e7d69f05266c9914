// Owns the saved game: finds it at the start, writes it, and hands out its records.
#pragma once
#include "engine/core/files.h"
#include "engine/core/task.h"
#include "game/framework/singleton.h"
#include "game/state/guide_step.h"
#include "game/state/player_data.h"

namespace Orbek {

class PlayerDataMgr : public Singleton<PlayerDataMgr> {
public:
  static constexpr const char* PlayerMainDataKey = "PlayerMainData";
  static constexpr const char* PlayerBackupDataKey = "PlayerBackupData";

  inline static std::unique_ptr<PlayerData> data; // none until Init is done, and when it failed

  // The latest readable copy: of the local files, and of the cloud's when the main file is lost. A new game only when
  // there is none.
  Task<> Init();
  // Writes the local file, then sends it to the cloud. The file is written by another thread unless the caller waits
  // for it, as one must who may be stopped at any moment.
  Task<> SaveData(bool waitSaveComplete = false);
  Task<> SaveBackUpData();

  // ---- records; chapter -1 is the current one ----
  static int CurChapterID() { return data ? data->moduleRequest.curChapterID : 1; }
  static int GetCurChapterID() { return CurChapterID(); }
  static ChapterData& GetChapterData(int chapter = -1);

  static bool IsOnGuide() { return GetCurGuideRate() != GuideStep::guideOver; }
  static GuideStep GetCurGuideRate(int chapter = -1);
  static void SetCurGuideRate(GuideStep step, int chapter = -1) { GetChapterData(chapter).CurGameGuide = int(step); }
  static bool CheckGuideRate(GuideStep step); // a side step is done
  static OrderedMap<int, bool>& GetGuideRateDic();

  static auto& GetMonsterList(int chapter = -1) { return GetChapterData(chapter).invadeMonster; }
  static SeaRoverSave& GetSeaRoverSave(int chapter = -1) { return GetChapterData(chapter).SeaRover_save; }
  static InvadeState_SeaRover GetInvadeState(int chapter = -1) { return GetSeaRoverSave(chapter).invadeState; }
  static bool IsInvade(int chapter = -1); // raiders are ashore, or about to be
  static void SetMonsterInbreak(bool inbreak, vec3 shipStart, int chapter = -1);
  static const MonsterInvasion_PropertyBase& GetCurMonsterInvasion(int chapter = -1);
  static auto& GetMonsterAwardBox(int chapter = -1) { return GetChapterData(chapter).monsterBoxAward; }
  static auto& GetAllGoldenSoldier(int chapter = -1) { return GetChapterData(chapter).goldenSoldier; }
  // Made when it is the next one; null when that isn't possible.
  static std::shared_ptr<GoldenSoldierSave> GetGoldenSoldier(int index, int chapter = -1);

  static StoreSave& GetStoreSave() { return data->storeSave; }
  static bool GetOfflineAdmini() { return data->storeSave.buyOfflineAdmini; }
  static void BuyOfflineAdmini() { data->storeSave.buyOfflineAdmini = true; }

private:
  bool LoadPlayerDataLocal(); // false: the main file is lost; there may be its backup
  Task<> LoadPlayerData(bool found);
  Task<std::pair<bool, bool>> TakeFromCloud();
  void TakeFromAside();
  void CreateNewData();
  bool untouched_ = false; // what can't be built from damaged content would be missing in the saved game, too
  Task<> Save(Path file, std::string key, bool wait);
};

struct GMData {
  static AyDataInfo& Data(int chapter = -1); // made at its first use
  static GameLevelData& GetGameLevelData();
  static OrderedMap<int, CardData>& GetAllCard() { return PlayerDataMgr::data->dicCardItem_ID_LV_Debris; }
  static CardData* GetCard(int id) { return GetAllCard().Find(id); }
  static CardData* GetCard(CardNpcType card) { return GetCard(int(card)); }
  static CardData& GetNweCard(int id); // to show one that isn't owned
  static CardData& AddCard(int id);
  // The first gain of a card is the card itself; later ones are fragments.
  static CardData& AddCard(int id, int fragments);
  static bool RemoveCard(CardData& card, int fragments);
};

} // namespace Orbek
