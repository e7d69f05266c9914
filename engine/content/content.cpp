#include "engine/content/content.h"
#include "engine/content/read_ahead.h"
#include "engine/core/log.h"
#include "engine/core/pool.h"
#include "engine/core/task.h"
#include "engine/core/timed.h"
#include "engine/core/words.h"

namespace ember {
namespace {

constexpr std::string_view Platform = "Andriod"; // names the folder of the archives and the manifest in it

std::string FileOf(std::string_view archive) { return Lower(archive) + ".ab"; }

struct Address {
  std::string archive, name;
  explicit Address(std::string_view text) {
    const size_t slash = text.find('/');
    archive = text.substr(0, slash);
    name = slash == text.npos ? text : text.substr(slash + 1);
  }
};

} // namespace

Content::Content() {
  World::Get().Use<Pool>().source = [this](const std::string& name) { return Template(name); };
  std::error_code unknown;
  folder_ = std::filesystem::read_symlink("/proc/self/exe", unknown).parent_path() / "content";
}

void Content::SetFolder(Path folder) {
  folder_ = std::move(folder);
  opened_.clear();
  manifest_ = {};
}

// ---- archives ----

const Node& Content::Manifest() {
  if (!manifest_) {
    const Path file = folder_ / "AllAssetBundles" / Platform / Platform;
    auto archive = Archive::Open(file);
    if (auto packed = archive ? archive->Read("manifest") : std::nullopt) manifest_ = Unpack(*packed);
    if (!manifest_) {
      LogError("There is no content in " + folder_.string() + "; pack it with tools/content.");
      manifest_.is = Node::Is::Map;
      if (std::error_code none; std::filesystem::exists(file, none)) Damaged(file.filename());
    }
  }
  return manifest_;
}

Content::Opened* Content::Load(std::string_view archive) {
  const std::string file = FileOf(archive);
  const auto open = opened_.find(file);
  if (open != opened_.end()) {
    ++open->second.uses;
    return &open->second;
  }
  auto opened = Archive::Open(folder_ / "AllAssetBundles" / Platform / file);
  if (!opened) {
    LogError("加载 " + file + " 出错！");
    if (Manifest().Find(file)) Damaged(file);
    return nullptr;
  }
  // What it needs opens before it serves anything, and is held once for as long as it is open.
  if (const Node* needs = Manifest().Find(file))
    for (const Node& needed : needs->items) Load(Path(needed.text).stem().string());
  Opened& made = opened_[file];
  made.archive = std::move(opened);
  made.uses = 1;
  return &made;
}

void Content::Close(const std::string& file) {
  opened_.erase(file);
  if (const Node* needs = Manifest().Find(file))
    for (const Node& needed : needs->items) Release(Path(needed.text).stem().string());
}

bool Content::Use(std::string_view archive) { return Load(archive) != nullptr; }

void Content::Release(std::string_view archive) {
  const std::string file = FileOf(archive);
  const auto open = opened_.find(file);
  if (open == opened_.end()) return;
  if (--open->second.uses <= 0) Close(file);
  else LogInfo("卸载ab包:" + file + "失败，还有" + std::to_string(open->second.uses) + "次引用");
}
void Content::ForceRelease(std::string_view archive) {
  const std::string file = FileOf(archive);
  if (opened_.contains(file)) Close(file);
}

int Content::Uses(std::string_view archive) const {
  const auto open = opened_.find(FileOf(archive));
  return open == opened_.end() ? 0 : open->second.uses;
}
std::vector<std::string> Content::Archives() {
  std::vector<std::string> all;
  for (auto& [file, needs] : Manifest().fields) all.push_back(Path(file).stem().string());
  return all;
}

void Content::Damaged(const std::string& file) {
  damaged(file);
  throw DamagedContent(file + " is damaged");
}

// ---- assets ----

std::optional<std::string> Content::Bytes(std::string_view archive, const std::string& name) {
  Opened* opened = Load(archive);
  auto bytes = opened ? opened->archive->Read(name) : std::nullopt;
  if (!bytes && opened && opened->archive->Has(name) && !name.ends_with(".ogg")) Damaged(FileOf(archive));
  return bytes;
}

std::shared_ptr<const std::string> Content::Read(std::string_view text) {
  const Address address(text);
  if (auto bytes = Bytes(address.archive, address.name)) return std::make_shared<const std::string>(std::move(*bytes));
  LogError("加载:" + address.archive + ":" + address.name + "错误！！");
  return nullptr;
}

std::shared_ptr<const Node> Content::Template(std::string_view text) {
  const Timed timed("templates read");
  const Address address(text);
  if (const auto bytes = Bytes(address.archive, address.name + ".template"))
    if (Node node = Unpack(*bytes)) return std::make_shared<const Node>(std::move(node));
  LogError("加载:" + std::string(text) + "错误！！");
  return nullptr;
}

std::shared_ptr<const Sprite> Content::Sprite(std::string_view text) {
  const Address address(text);
  Opened* opened = Load(address.archive);
  if (!opened) return nullptr;
  const auto [known, isNew] = opened->sprites.try_emplace(address.name);
  if (!isNew) return known->second;
  const Timed timed("pictures read");
  known->second = ember::Use<ReadAhead>().Take(text);
  if (!known->second)
    if (auto bytes = opened->archive->Read(address.name + ".sprite")) known->second = UnpackSprite(*bytes);
  return known->second;
}

bool ReadAhead::Ready(const std::string& text) {
  const std::string key = Lower(text); // archives are written either way
  const auto [known, isNew] = pictures_.try_emplace(key);
  if (!isNew) return known->second.here;
  const Address address(text);
  OnWorker([this, key, name = address.name + ".sprite",
            file = ember::Use<Content>().Folder() / "AllAssetBundles" / Platform / FileOf(address.archive)] {
    const auto archive = Archive::Open(file); // its own: they serve one thread
    const auto bytes = archive ? archive->Read(name) : std::nullopt;
    OnMainThread([this, key, sprite = bytes ? UnpackSprite(*bytes) : nullptr] {
      Picture& picture = pictures_[key];
      if (!std::exchange(picture.here, true)) picture.sprite = sprite;
    });
  });
  return false;
}

std::shared_ptr<const Sprite> ReadAhead::Take(std::string_view address) {
  Picture& picture = pictures_[Lower(address)];
  picture.here = true;
  return std::exchange(picture.sprite, nullptr);
}

std::vector<std::string> Content::All(std::string_view archive, std::string_view extension) {
  std::vector<std::string> all;
  Opened* opened = Load(archive);
  if (!opened) {
    LogError("加载:" + std::string(archive) + "错误！！");
    return all;
  }
  const std::string ending = "." + std::string(extension);
  for (const std::string& name : opened->archive->Names())
    if (name.ends_with(ending)) all.push_back(name.substr(0, name.size() - ending.size()));
  return all;
}

bool Content::Has(std::string_view text) {
  const Address address(text);
  const std::string file = FileOf(address.archive);
  if (!opened_.contains(file) && !Manifest().Find(file)) return false;
  if (!opened_.contains(file) && !Load(address.archive)) return false;
  return opened_[file].archive->Has(address.name);
}

// ---- files ----

std::optional<std::string> Content::Resource(std::string_view path) { return Bytes("resources", std::string(path)); }
std::optional<std::string> Content::Streaming(std::string_view path) const { return ReadFile(folder_ / path); }

} // namespace ember
