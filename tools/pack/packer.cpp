#include "tools/pack/packer.h"
#include "engine/content/archive.h"
#include "engine/core/node.h"
#include "tools/pack/tree.h"
#include "tools/pack/version.h"
#include "tools/pack/write_archive.h"
#include <map>
#include <set>
#include <sstream>

namespace ember::pack {

// What the last run has left for one source.
struct Record {
  uint64_t digest = 0, code = 0;
  std::vector<std::pair<std::string, uint64_t>> inputs;
  std::vector<Asset> assets; // without their bytes
  std::vector<std::string> needs;
};

class Packer {
public:
  Packer(const Path& content, const Path& out)
      : tree_(content), out_(out), archives_(out / "AllAssetBundles" / "Andriod"), index_(out / "index") {}

  Outcome Run() {
    if (Archive::Open(archives_ / "Andriod")) ReadIndex(); // what was packed with another key is of no use
    RunJobs();
    MakeLater();
    Group();
    if (!outcome_.ran.empty() || past_ != now_.size()) {
      std::filesystem::remove(index_); // should this run be cut off, the next one starts anew
      Write();
      WriteManifest();
      WriteList();
      WriteIndex();
    }
    Sort(outcome_.mistakes); // what a used template has wrong, each of its users tells
    return std::move(outcome_);
  }

private:
  using Archives = std::map<std::string, std::vector<Asset*>>; // by file name

  static std::string FileOf(const std::string& archive) { return Lower(archive) + ".ab"; }
  Path Place(const Asset& asset) const {
    return asset.archive == "streaming" ? out_ / asset.name : archives_ / FileOf(asset.archive);
  }
  bool There(const Asset& asset) {
    const Path file = Place(asset);
    const auto [known, isNew] = there_.try_emplace(file.string());
    if (isNew) known->second = std::filesystem::exists(file);
    return known->second;
  }

  bool StillGood(const Source& source, const Kind& kind, const Record& record) {
    if (record.digest != source.digest || record.code != kind.code) return false;
    for (auto& [key, digest] : record.inputs)
      if (tree_.DigestOf(key) != digest) return false;
    return std::all_of(record.assets.begin(), record.assets.end(), [this](const Asset& asset) { return There(asset); });
  }

  void RunJobs() {
    std::vector<size_t> due;
    for (size_t i = 0; i < tree_.sources.size(); ++i) {
      const Source& source = tree_.sources[i];
      const Kind* kind = FindKind(source.extension);
      if (source.part) continue;
      if (!kind) {
        outcome_.mistakes.push_back(
            {source.file, 0,
             "nothing packs files that end in \"" + source.extension + "\"; content/README.md lists what there is"});
        continue;
      }
      const auto known = before_.find(source.file);
      if (known != before_.end() && StillGood(source, *kind, known->second)) {
        for (Asset& asset : known->second.assets) asset.kept = true;
        now_[source.file] = known->second;
      } else due.push_back(i);
    }
    std::vector<std::unique_ptr<Job>> jobs(due.size());
    Parallel(due.size(), [&](size_t i) {
      jobs[i] = std::make_unique<Job>(tree_, due[i]);
      try {
        FindKind(tree_.sources[due[i]].extension)->pack(*jobs[i]);
      } catch (const std::exception& error) { jobs[i]->Error(0, error.what()); }
    });
    for (size_t i = 0; i < due.size(); ++i) {
      Job& job = *jobs[i];
      const Source& source = tree_.sources[due[i]];
      outcome_.ran.push_back(source.file);
      for (Mistake& mistake : job.mistakes_) outcome_.mistakes.push_back(std::move(mistake));
      if (job.mistakes_.empty())
        now_[source.file] = {source.digest, FindKind(source.extension)->code, std::move(job.inputs_),
                             std::move(job.assets_), std::move(job.needs_)};
    }
  }

  // Runs what jobs have left for any core, unless the present archive has it already.
  void MakeLater() {
    std::vector<std::pair<const std::string*, Asset*>> later;
    for (auto& [file, record] : now_) {
      const auto known = before_.find(file);
      for (Asset& asset : record.assets) {
        if (!asset.make) continue;
        if (known != before_.end() && known->second.code == record.code && There(asset))
          for (const Asset& old : known->second.assets)
            if (old.key == asset.key && old.name == asset.name && old.archive == asset.archive) asset.kept = true;
        if (!asset.kept) later.emplace_back(&file, &asset);
      }
    }
    std::vector<std::string> failures(later.size());
    Parallel(later.size(), [&](size_t i) {
      try {
        later[i].second->bytes = later[i].second->make();
      } catch (const std::exception& error) { failures[i] = later[i].second->name + ": " + error.what(); }
    });
    for (size_t i = 0; i < later.size(); ++i)
      if (!failures[i].empty()) outcome_.mistakes.push_back({*later[i].first, 0, failures[i]});
    for (const Mistake& mistake : outcome_.mistakes) now_.erase(mistake.file);
  }

  void Group() {
    std::map<std::pair<std::string, std::string>, const std::string*> owners;
    for (auto& [file, record] : now_)
      for (Asset& asset : record.assets) {
        const std::string archive = FileOf(asset.archive);
        const auto [owner, isNew] = owners.emplace(std::pair(archive, asset.name), &file);
        if (isNew) groups_[archive].push_back(&asset);
        else
          outcome_.mistakes.push_back(
              {file, 0,
               "makes " + asset.archive + "/" + asset.name + ", but so does " + *owner->second + "; rename one"});
      }
    // The next run shall find the mistake again.
    for (const Mistake& mistake : outcome_.mistakes) {
      const auto found = now_.find(mistake.file);
      if (found != now_.end()) found->second.digest = 0;
    }
  }

  void Write() {
    std::vector<Archives::value_type*> due;
    std::map<std::string, std::set<std::string>> old;
    for (auto& [file, record] : before_)
      for (const Asset& asset : record.assets) old[FileOf(asset.archive)].insert(asset.name);
    for (auto& [file, assets] : old)
      if (!groups_.contains(file)) std::filesystem::remove(archives_ / file);
    for (auto& group : groups_) {
      auto& [file, assets] = group;
      if (file == "streaming.ab") {
        for (const Asset* asset : assets)
          if (!asset->kept && !WriteFile(Place(*asset), asset->bytes))
            throw std::runtime_error("can't write " + Place(*asset).string());
        continue;
      }
      const bool allKept = std::all_of(assets.begin(), assets.end(), [](const Asset* asset) { return asset->kept; });
      if (!allKept || old[file].size() != assets.size()) due.push_back(&group);
    }
    std::filesystem::create_directories(archives_);
    Parallel(due.size(), [&](size_t i) { WriteArchive(archives_ / due[i]->first, due[i]->second); });
    for (auto* group : due) outcome_.written.push_back(group->first);
  }

  // Lists every archive with those that must be open for it.
  void WriteManifest() {
    std::unordered_map<std::string, std::string> archiveOf; // by address without extension
    for (auto& [file, assets] : groups_)
      for (const Asset* asset : assets)
        archiveOf[AddressKey(asset->archive + "/" + Path(asset->name).replace_extension().string(), "")] = file;
    std::map<std::string, std::vector<std::string>> needs;
    for (auto& [file, record] : now_)
      for (const Asset& asset : record.assets)
        for (const std::string& address : record.needs) {
          const auto found = archiveOf.find(AddressKey(address, ""));
          auto& mine = needs[FileOf(asset.archive)];
          if (found != archiveOf.end() && std::find(mine.begin(), mine.end(), found->second) == mine.end())
            mine.push_back(found->second);
        }
    // Where archives need each other, one of them opens the other only when it is asked for something.
    const std::function<bool(const std::string&, const std::string&)> leadsTo = [&](auto& from, auto& to) {
      return from == to || std::any_of(needs[from].begin(), needs[from].end(),
                                       [&](const std::string& next) { return leadsTo(next, to); });
    };
    std::map<std::string, std::vector<std::string>> wanted;
    std::swap(wanted, needs);
    Node manifest;
    manifest.is = Node::Is::Map;
    for (auto& [file, assets] : groups_) {
      if (file == "streaming.ab") continue;
      Node& list = manifest.Set(file, Node());
      list.is = Node::Is::List;
      for (const std::string& needed : wanted[file])
        if (!leadsTo(needed, file)) {
          needs[file].push_back(needed);
          list.items.emplace_back(needed);
        }
    }
    Asset asset{"", "manifest", Pack(manifest)};
    WriteArchive(archives_ / "Andriod", {&asset});
  }

  // The archives that there are, for updates of installed games. It lies in the resources' own archive, which it
  // therefore leaves out; a copy for the server lies beside the archives.
  void WriteList() {
    const auto version = std::ranges::find(tree_.sources, ".version", &Source::extension);
    if (version == tree_.sources.end()) return;
    Asset list{"resources", "MD5File", ArchiveList(*version, archives_, FileOf("resources"))};
    std::vector<Asset*> assets = groups_[FileOf("resources")];
    for (Asset* asset : assets) asset->kept = true; // it has just been written
    assets.push_back(&list);
    WriteArchive(archives_ / FileOf("resources"), assets);
    if (!WriteFile(archives_ / "MD5File.txt", list.bytes)) throw std::runtime_error("can't write the list of archives");
  }

  // ---- the index: a line a fact, its first letter says which ----

  void ReadIndex() {
    std::istringstream lines(ReadFile(index_).value_or(""));
    Record* record = nullptr;
    for (std::string line; std::getline(lines, line);) {
      std::vector<std::string> words;
      std::istringstream parts(line.substr(2));
      for (std::string word; std::getline(parts, word, '\t');) words.push_back(word);
      words.resize(3);
      const auto number = [&](int i) { return std::strtoull(words[size_t(i)].c_str(), nullptr, 10); };
      if (line[0] == 's') {
        record = &before_[words[0]];
        record->digest = number(1);
        record->code = number(2);
      } else if (line[0] == 'i') record->inputs.emplace_back(words[0], number(1));
      else if (line[0] == 'a') record->assets.push_back({words[0], words[1], "", words[2]});
      else if (line[0] == 'n') record->needs.push_back(words[0]);
    }
    past_ = before_.size();
  }

  void WriteIndex() {
    std::ostringstream lines;
    for (auto& [file, record] : now_) {
      lines << "s\t" << file << '\t' << record.digest << '\t' << record.code << '\n';
      for (auto& [key, digest] : record.inputs) lines << "i\t" << key << '\t' << digest << '\n';
      for (const Asset& a : record.assets) lines << "a\t" << a.archive << '\t' << a.name << '\t' << a.key << '\n';
      for (const std::string& need : record.needs) lines << "n\t" << need << '\n';
    }
    WriteFile(index_, lines.str());
  }

  const Tree tree_;
  const Path out_, archives_, index_;
  std::map<std::string, Record> before_, now_; // by source
  size_t past_ = 0;
  std::unordered_map<std::string, bool> there_;
  Archives groups_;
  Outcome outcome_;
};

Outcome PackAll(const Path& content, const Path& out) { return Packer(content, out).Run(); }

} // namespace ember::pack
