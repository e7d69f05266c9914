/*
 * Edits text files around a mark, lists and copies folders, and takes paths apart. The text edits
 * read the whole file through FindMark, change the string in memory and write it back in one go at
 * the end, so an edit that gives up early writes nothing. The folder functions treat a missing
 * root as an empty one.
 */
#include "game/spare/write_file_help.h"
#include "engine/core/log.h"
#include <algorithm>

namespace Orbek {
namespace fs = std::filesystem;
namespace {

// The place of the mark in the file's text; nothing, after a line in the log, when either is missing.
std::optional<size_t> FindMark(const Path& file, const std::string& mark, std::string& text) {
  const auto read = ReadFile(file);
  if (!read) return LogError(file.string() + "路径下文件不存在"), std::nullopt;
  text = *read;
  const size_t at = text.find(mark);
  // An empty mark would be found at 0 in any text, so it is turned away separately.
  if (at == text.npos || mark.empty()) return LogError(file.string() + "中没有找到标致" + mark), std::nullopt;
  return at;
}

// Goes on behind the text just put in, so a replacement that contains `what` isn't replaced again:
// "a" by "aa" turns "aba" into "aabaa". An empty `what` would match without end and changes
// nothing.
std::string Exchanged(std::string text, const std::string& what, const std::string& with) {
  for (size_t at = 0; !what.empty() && (at = text.find(what, at)) != text.npos; at += with.size())
    text.replace(at, what.size(), with);
  return text;
}

} // namespace

// ---- texts ----

void WriteFileHelp::WriteBelow(const Path& file, const std::string& belowContext, const std::string& context) {
  std::string text;
  if (!FindMark(file, belowContext, text)) return;
  // Takes the line break in front along, so that repeated calls don't pile up empty lines.
  if (const size_t old = text.find("\n" + context); old != text.npos) text.erase(old, context.size() + 1);
  // Looked up again, because the erased copy may have stood before the mark or contained it.
  const size_t mark = text.find(belowContext);
  if (mark == text.npos) return LogError(file.string() + "中没有找到标致" + belowContext);
  // Starts at the mark's last character, so a mark that ends in a line break finds its own. With
  // mark "a" and context "x", "a\nb" becomes "a\nx\nb".
  if (const size_t end = text.find('\n', mark + belowContext.size() - 1); end != text.npos)
    text.insert(end, "\n" + context);
  else {
    LogInfo("找不到结尾标识符号，添加到最后");
    text += "\n" + context;
  }
  WriteFile(file, text);
}

void WriteFileHelp::WriteFront(const Path& file, const std::string& frontContext, const std::string& context) {
  std::string text;
  const auto mark = FindMark(file, frontContext, text);
  if (!mark || text.find(context) != text.npos) return;
  // The context has to bring its own line break: with mark "b", "\nx" turns "a\nb" into "a\nx\nb".
  // A mark at the very start has nothing before it, so the context goes to 0.
  WriteFile(file, text.insert(*mark ? *mark - 1 : 0, context));
}

void WriteFileHelp::Replace(const Path& file, const std::string& contentStr, const std::string& newContextStr) {
  std::string text;
  if (FindMark(file, contentStr, text)) WriteFile(file, Exchanged(text, contentStr, newContextStr));
}

void WriteFileHelp::ReplaceContentBySymbo(const Path& file, const std::string& contentStr, const std::string& symbo,
                                          const std::string& newValue, const std::string& newSymbo) {
  std::string text;
  const auto mark = FindMark(file, contentStr, text);
  if (!mark || symbo.empty()) return;
  // Only the first character of `symbo` is looked for. In `version = "1"` with the mark `version`,
  // the signs are at 10 and 12, and those three characters are replaced.
  const size_t first = text.find(symbo[0], *mark + contentStr.size());
  // Adding 1 to npos would wrap to 0 and search from the start of the file, so a missing first
  // sign is passed on as it is.
  const size_t second = first == text.npos ? first : text.find(symbo[0], first + 1);
  if (second == text.npos) return LogError(file.string() + "中没有找到标致" + symbo);
  const std::string& sign = newSymbo.empty() ? symbo : newSymbo;
  WriteFile(file, text.replace(first, second + 1 - first, sign + newValue + sign));
}

// ---- folders ----

std::vector<Path> WriteFileHelp::FindBelowDirectory(const Path& root, bool onlyHaveFile) {
  std::vector<Path> found;
  GetEndDirectories(root, found, onlyHaveFile, true);
  return found;
}

void WriteFileHelp::GetEndDirectories(const Path& dir, std::vector<Path>& list, bool onlyHaveFile, bool hidden) {
  std::error_code none; // of a folder that is missing
  for (const fs::directory_entry& entry : fs::directory_iterator(dir, none)) {
    if (!entry.is_directory() || (!hidden && entry.path().filename().string().starts_with("."))) continue;
    const fs::directory_iterator inside(entry.path());
    // Only a folder without folders goes on the list; others are searched further. For root/a/b
    // and root/c that gives b and c, but neither a nor the root.
    const bool end = std::none_of(begin(inside), fs::end(inside), [](auto& each) { return each.is_directory(); });
    if (!end) GetEndDirectories(entry.path(), list, onlyHaveFile, true);
    else if (!onlyHaveFile || !fs::is_empty(entry.path())) list.push_back(entry.path());
  }
}

std::vector<Path> WriteFileHelp::FindAllFileInfoInDir(const Path& root) {
  std::vector<Path> files;
  std::error_code none;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root, none))
    if (entry.is_regular_file()) files.push_back(entry.path());
  return files;
}

void WriteFileHelp::CopyDirectory(const Path& from, const Path& to, const std::string& ingorStr) {
  try {
    fs::create_directories(to);
    const std::vector<Path> files = FindAllFileInfoInDir(from); // first: the copy may lie inside
    for (const Path& file : files) {
      // Every path ends in an empty string, so without the first test an empty `ingorStr` would
      // leave out all files.
      if (!ingorStr.empty() && file.string().ends_with(ingorStr)) continue;
      // Keeps the place below `from`: a/b/c.txt copied from a to d becomes d/b/c.txt. Since only
      // files are listed, empty folders aren't carried over.
      const Path copy = to / fs::relative(file, from);
      fs::create_directories(copy.parent_path());
      fs::copy_file(file, copy, fs::copy_options::overwrite_existing);
    }
  } catch (const std::exception& error) { LogError(error.what()); }
}

// ---- names ----

std::string WriteFileHelp::ObsPathToRelativePath(const std::string& obsPath) {
  const size_t at = obsPath.find("Assets");
  if (at != obsPath.npos) return obsPath.substr(at);
  LogError("路径非法，无法将" + obsPath + "转换为本地路径！");
  return "";
}

std::string WriteFileHelp::GetFolderFolderNameByFolderLevel(const std::string& fullPath, int folderLevel) {
  if (folderLevel < 1) return LogError("至少从1开始"), "";
  std::vector<std::string> parts(1);
  // A part is begun only after one that isn't empty, so leading and doubled separators add none.
  // One at the end leaves an empty part, which is removed below.
  for (const char sign : fullPath)
    if (sign != '/' && sign != '\\') parts.back() += sign;
    else if (!parts.back().empty()) parts.emplace_back();
  if (parts.back().empty()) parts.pop_back();
  // "a/b/c/d" gives d for 1, c for 2 and nothing from 3 on. The size becomes an int before 1 is
  // taken off, as an unsigned 0 would wrap round for an empty path.
  return folderLevel < int(parts.size()) - 1 ? parts[parts.size() - size_t(folderLevel)] : "";
}

} // namespace Orbek
