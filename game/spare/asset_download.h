// Brings the archives up to date from a server: a copy of them lives in the download folder, which the game prefers
// when its settings say so. Nothing starts this yet; a step of the start-up may, before the archives are used.
#pragma once
#include "engine/core/task.h"
#include "game/framework/singleton.h"

namespace Orbek {

enum class ReturnColde : int { DontNeedUpdate, Complete, ServerError, Fail };

struct GameVersion {
  int versionCode = 0, bundleCode = 0;
  FIELDS(versionCode, bundleCode)
};

// What archives there are, with their digests.
struct MD5Info {
  GameVersion gameVersion;
  std::vector<int> allowUpdateList;
  OrderedMap<std::string, std::string> md5Dic;
  FIELDS(gameVersion, allowUpdateList, md5Dic)
};

class AssetDownLoadMgr : public Singleton<AssetDownLoadMgr> {
public:
  static constexpr const char* md5FileName = "MD5File.txt";
  std::string server; // "https://..." without a slash at its end

  void OnCreate() override { Object().Survive(); } // an update goes on whatever the player sees
  Task<ReturnColde> CheckDownload();
  GameVersion GetLastGameVersion() const { return lastGameVersion; } // before this update
  GameVersion lastGameVersion, curGameVersion;
  bool isCoverd = false; // the game brought newer archives than those that were downloaded

private:
  bool TakeShipped();
  Task<ReturnColde> Copy();
  Task<ReturnColde> Fetch();
  std::optional<MD5Info> local_;
  MD5Info shipped_;
};

} // namespace Orbek
