// For build tools: edits text files at marks, and finds its way through folders. What can't be done is logged, and the
// file stays as it was.
#pragma once
#include "engine/core/files.h"
#include "game/tables/orbek.h"
#include <vector>

namespace Orbek {

struct WriteFileHelp {
  // On a line of its own after that of the mark; an older copy goes first.
  static void WriteBelow(const Path& file, const std::string& belowContext, const std::string& context);
  // Right before the sign in front of the mark, unless the file has it already.
  static void WriteFront(const Path& file, const std::string& frontContext, const std::string& context);
  static void Replace(const Path& file, const std::string& contentStr, const std::string& newContextStr);
  // `version = "1"` becomes `version = "2"`: after the mark, what stands between two such signs. The file keeps the
  // sign unless there is a new one.
  static void ReplaceContentBySymbo(const Path& file, const std::string& contentStr, const std::string& symbo,
                                    const std::string& newValue, const std::string& newSymbo = "");
  static void WriteFile(const Path& file, const std::string& context) { ember::WriteFile(file, context); }

  // Folders at any depth that have none themselves; with `onlyHaveFile` those that aren't empty.
  static std::vector<Path> FindBelowDirectory(const Path& root, bool onlyHaveFile);
  // The same into a list, without hidden ones (".name") at the first level unless they are wanted.
  static void GetEndDirectories(const Path& dir, std::vector<Path>& list, bool onlyHaveFile, bool hidden = false);
  static std::vector<Path> FindAllFileInfoInDir(const Path& root);
  // Overwrites what is there, and leaves out files whose names end in `ingorStr`.
  static void CopyDirectory(const Path& from, const Path& to, const std::string& ingorStr);

  static std::string ObsPathToRelativePath(const std::string& obsPath); // from its first "Assets" on
  // Level 1 is the last part of a path, 2 the one before it; the first two have none.
  static std::string GetFolderFolderNameByFolderLevel(const std::string& fullPath, int folderLevel);
};

} // namespace Orbek
