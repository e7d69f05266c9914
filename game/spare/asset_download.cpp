#include "game/spare/asset_download.h"
#include "engine/core/log.h"
#include "engine/core/task.h"
#include "engine/platform/digest.h"
#include "engine/platform/http.h"
#include "game/framework/json_serializ.h"
#include "game/framework/paths.h"

namespace Orbek {
namespace {

using Files = OrderedMap<std::string, std::string>; // name, digest
constexpr const char* Unfinished = "Temp";          // ends the name of an archive that is on its way

Path ListFile() { return PlatformLoadPath::GetArchiveLocalPath() / AssetDownLoadMgr::md5FileName; }

// Names come from a server: nothing but plain files of the download folder may be meant, and none of the update's own.
bool IsPlain(const std::string& name) {
  return !name.empty() && name[0] != '.' && name.find_first_of(std::string("/\\:\0", 4)) == name.npos &&
         name != AssetDownLoadMgr::md5FileName && !name.ends_with(Unfinished);
}

// Not all JSON is a list: a server may answer with an excuse.
std::optional<MD5Info> ReadList(const std::optional<std::string>& text, const char* wrong) {
  if (!text) return {};
  try {
    const Node json = ParseJson(*text, AssetDownLoadMgr::md5FileName);
    MD5Info list{.gameVersion = {.versionCode = -1}};
    Read(json, list, {LogMistake});
    const Node* files = json.Find("md5Dic");
    if (list.gameVersion.versionCode < 0 || !files || files->is != Node::Is::Map)
      throw std::runtime_error("it doesn't name a version and its archives");
    return list;
  } catch (const std::exception& error) {
    LogError(std::string(wrong) + error.what());
    return {};
  }
}

bool Same(const Path& file, const std::string& digest) {
  std::error_code none;
  return std::filesystem::exists(file, none) && EncryptHelp::GetMD5Hash(file) == digest;
}
// Of use only while the game runs: it needn't wait at its end.
Files Differing(const Files& wanted) {
  Files differing;
  for (auto& [name, digest] : wanted)
    if (!WorkMustStop() && !Same(PlatformLoadPath::GetArchiveLocalPath() / name, digest)) differing.Set(name, digest);
  return differing;
}

// An interrupted transfer goes on where it stopped. The archive takes its place only when it is whole.
ReturnColde Download(const std::string& address, const Path& target, const std::string& digest) {
  const Path part = Path(target) += Unfinished;
  std::error_code none;
  const int64_t length = http::GetLength(address);
  if (length <= 0) return ReturnColde::ServerError;
  const auto present = std::filesystem::exists(part, none) ? int64_t(std::filesystem::file_size(part, none)) : 0;
  if (present < length && !http::GetFile(address, part, length)) // of one that finds no room nothing stays
    return std::filesystem::exists(part, none) ? ReturnColde::ServerError : ReturnColde::Fail;
  if (!Same(part, digest)) {
    std::filesystem::remove(part, none);
    return ReturnColde::Fail;
  }
  std::filesystem::rename(part, target, none);
  if (none) return ReturnColde::Fail;
  LogError("下载AB包：" + target.filename().string());
  return ReturnColde::Complete;
}

} // namespace

// Every step goes into the log as an error, so that it shows in reports of players.
Task<ReturnColde> AssetDownLoadMgr::CheckDownload() {
  if (!TakeShipped()) co_return ReturnColde::Fail;
  const ReturnColde copied = co_await Copy();
  if (copied != ReturnColde::Complete) co_return copied;
  co_return co_await Fetch();
}

// The list that came with the game stands in for a missing or an older one.
bool AssetDownLoadMgr::TakeShipped() {
  const auto shipped = ReadList(Use<Content>().Resource("MD5File"), "包体内部没有打入MD5文件");
  if (!shipped) return LogError("包体内部没有打入MD5文件"), false;
  shipped_ = *shipped;
  local_.reset();
  if (std::error_code none; std::filesystem::exists(ListFile(), none))
    local_ = JsonSerializ::DeserializeObj<MD5Info>(ListFile());
  lastGameVersion = (local_ ? *local_ : *shipped).gameVersion;
  isCoverd = local_ && local_->gameVersion.versionCode < shipped->gameVersion.versionCode;
  if (!local_ || isCoverd) {
    local_ = shipped;
    JsonSerializ::SerializeObj(ListFile(), *local_);
  }
  curGameVersion = local_->gameVersion;
  return true;
}

// What is missing or damaged comes from the game itself, if it has it. Newer archives come from the server again.
Task<ReturnColde> AssetDownLoadMgr::Copy() {
  return InBackground([wanted = local_->md5Dic, shipped = shipped_.md5Dic, from = PlatformLoadPath::GetArchiveDirPath(),
                       to = PlatformLoadPath::GetArchiveLocalPath()] {
    for (auto& [name, digest] : Differing(wanted)) {
      if (WorkMustStop()) return ReturnColde::Fail;
      const std::string* own = shipped.Find(name);
      if (!own || Same(to / name, *own)) continue;
      const auto bytes = ReadFile(from / name);
      if (!bytes || !WriteFile(to / name, *bytes)) {
        LogError("复制文件出错:" + name);
        return ReturnColde::Fail;
      }
      LogError("复制文件:" + name);
    }
    return ReturnColde::Complete;
  });
}

// Work has a name before it is waited for: GCC 12 destroys what a nameless one holds twice.
Task<ReturnColde> AssetDownLoadMgr::Fetch() {
  const std::string base = server + "/" + PlatformLoadPath::GetRunTimePlatformName();
  const auto ask = [=] { return http::GetText(base + "/" + md5FileName); };
  const auto text = co_await InBackground(ask);
  const auto list = ReadList(text, "读取Server MD5File错误 ：");
  if (!list) co_return ReturnColde::ServerError;
  if (list->gameVersion.versionCode < shipped_.gameVersion.versionCode) { // the game has brought newer archives
    LogError("没有需要更新的资源");
    co_return ReturnColde::DontNeedUpdate;
  }
  for (auto& [name, digest] : list->md5Dic)
    if (!IsPlain(name)) {
      LogError("This is no name of an archive: " + name);
      co_return ReturnColde::Fail;
    }
  const auto update = [wanted = list->md5Dic, present = *local_, base,
                       to = PlatformLoadPath::GetArchiveLocalPath()]() mutable {
    const Files missing = Differing(wanted);
    LogError(missing.empty() ? "没有需要更新的资源" : "开始下载更新资源");
    for (auto& [name, digest] : missing) {
      const ReturnColde one = Download(base + "/AssetBundle/" + name, to / name, digest);
      if (one != ReturnColde::Complete) return one;
      present.md5Dic.Set(name, digest); // should the next one break off, this one is no stranger at the next start
      JsonSerializ::SerializeObj(ListFile(), present);
    }
    return missing.empty() ? ReturnColde::DontNeedUpdate : ReturnColde::Complete;
  };
  ReturnColde result = co_await InBackground(update);
  if (result == ReturnColde::Complete && !JsonSerializ::SerializeObj(ListFile(), *(local_ = list)))
    result = ReturnColde::Fail;
  static constexpr const char* Names[] = {"DontNeedUpdate", "Complete", "ServerError", "Fail"};
  LogInfo(std::string("下载完毕：") + Names[int(result)]);
  co_return result;
}

} // namespace Orbek
