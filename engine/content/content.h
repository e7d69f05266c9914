// Everything authored, as the packer left it. Assets are addressed as "archive/name", such as "kit/toast"; a template
// that has an archive of its own goes by its name alone, such as "UITips". The archive part may be in any case.
//
// Archives open at the first question and stay open. Each load counts as a use, each release takes one back, and the
// last one closes the archive. What was taken from it stays usable for as long as someone keeps it.
#pragma once
#include "engine/content/archive.h"
#include "engine/content/sprite.h"
#include "engine/core/node.h"
#include "engine/core/world.h"

namespace ember {

// Something that was packed can't be read any more. Nobody can go on without it.
struct DamagedContent : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Content : public System {
public:
  static constexpr std::array<Step, 0> Steps = {};
  void OnStep(Step) override {}
  Content(); // also lets the pools take their templates from here

  // The folder that the packer wrote; "content" beside the program unless set.
  void SetFolder(Path folder);
  const Path& Folder() const { return folder_; }

  // ---- assets ----
  // What is missing gives none and is logged, except for sprites: many icons are optional. What is damaged raises
  // `damaged` and throws; only pictures and sounds are missing then.
  std::shared_ptr<const std::string> Read(std::string_view address); // with extension: "models/hut.mesh"
  std::shared_ptr<const Node> Template(std::string_view address);
  std::shared_ptr<const ember::Sprite> Sprite(std::string_view address); // the same one each time
  // The names of an archive's assets with this extension, both without it: All("flame", "sprite").
  std::vector<std::string> All(std::string_view archive, std::string_view extension);
  // Whether it exists, without a word in the log. With extension.
  bool Has(std::string_view address);

  // ---- archives ----
  // One more use; false when there is no such archive.
  bool Use(std::string_view archive);
  void Release(std::string_view archive);
  void ForceRelease(std::string_view archive); // whatever its uses
  int Uses(std::string_view archive) const;    // 0: not open
  std::vector<std::string> Archives();         // all that were packed

  // ---- files without an archive ----
  // Built-in resources by path, such as "ModulesAssets/GameSetting". Nothing when there is none.
  std::optional<std::string> Resource(std::string_view path);
  // Read-only files that come with the game, such as maps.
  std::optional<std::string> Streaming(std::string_view path) const;

  Event<const std::string&> damaged; // the file
  [[noreturn]] void Damaged(const std::string& file);

private:
  struct Opened {
    std::unique_ptr<Archive> archive;
    int uses = 0;
    std::unordered_map<std::string, std::shared_ptr<const ember::Sprite>> sprites;
  };
  Opened* Load(std::string_view archive);
  std::optional<std::string> Bytes(std::string_view archive, const std::string& name);
  void Close(const std::string& file);
  const Node& Manifest();

  Path folder_;
  std::unordered_map<std::string, Opened> opened_; // by file name
  Node manifest_;
};

} // namespace ember
