// Files that the game keeps: saved games, settings, downloads.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace ember {

using Path = std::filesystem::path;

// Where they live. Tests and the command line may choose another folder; it is created when something is written.
Path PersistentFolder();
void SetPersistentFolder(Path folder);

// The whole file, or nothing when it can't be read.
std::optional<std::string> ReadFile(const Path& file);

// Replaces the file in one step: whatever goes wrong, either the old content is there or the new one. Folders on the
// way are created. Logs a failure and returns false. Writes from several threads come one after the other.
bool WriteFile(const Path& file, std::string_view bytes);

} // namespace ember
