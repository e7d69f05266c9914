// Kinds of sources that the packer knows. A kind is one function in a file of its own:
//
//   static void PackRecipe(Job& job) {
//     Recipe recipe = Parse(job.Text(), [&](int line, auto what) { job.Error(line, what); });
//     job.Add(job.name + ".ogg", Synthesise(recipe));
//   }
//   PACKS(".sound", PackRecipe)
//
// Each source file is a job. Jobs run on all cores at once, so they share nothing. One runs again when its source, a
// file that it read, or the code of its kind has changed.
#pragma once
#include "tools/pack/mistake.h"
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace ember::pack {

class Tree;
struct Source;

// What a job has made.
struct Asset {
  std::string archive, name, bytes;
  std::string key = {};                   // what it was made of, when `make` makes it later
  std::function<std::string()> make = {}; // `bytes` follow
  bool kept = false;                      // still good in the present archive
};

class Job {
public:
  Job(const Tree& tree, size_t source);

  // ---- the source ----
  std::string file;    // "content/sounds/chop.sound"; messages begin with it
  std::string archive; // "sounds"
  std::string name;    // "chop"
  const std::string& Text() const;

  // Another source by its address ("kit/button") and extension; null when there is none. `path` gets its file.
  const std::string* Read(std::string_view address, std::string_view extension, std::string* path = nullptr);
  // All sources of an archive, in the order of their names.
  std::vector<const Source*> All(std::string_view archive);

  // ---- the results ----
  // A file of the archive; the name has an extension: "chop.ogg". The archive "streaming" is a folder of plain files.
  void Add(std::string name, std::string bytes) { AddTo(archive, std::move(name), std::move(bytes)); }
  void AddTo(std::string archive, std::string name, std::string bytes);
  // For sources that hold many things: makes the asset on any core, and only when `key` has changed.
  void Add(std::string name, std::string key, std::function<std::string()> make);
  // The asset uses another one, "kit/toast": their archives are opened together. Unknown addresses don't matter.
  void Needs(std::string_view address);
  // Says what is wrong and what to do. Line 0: the file as a whole. Nothing of the job is packed then.
  void Error(int line, std::string what) { ErrorIn(file, line, std::move(what)); }
  void ErrorIn(std::string_view file, int line, std::string what);

private:
  friend class Packer;
  const Tree& tree_;
  size_t source_;
  std::vector<std::pair<std::string, uint64_t>> inputs_; // further files with their digests
  std::vector<Asset> assets_;
  std::vector<std::string> needs_;
  std::vector<Mistake> mistakes_;
};

using Function = void (*)(Job&);
struct Kind {
  Function pack;
  uint64_t code; // digest of the source code that shapes the result
};
bool Register(std::string_view extension, Function pack, std::string_view code, std::vector<std::string_view> alsoUses);
const Kind* FindKind(std::string_view extension);

// An extension, or a folder whose sources are one job: "texts/".
// The kind's code is this file, and its whole folder when that isn't tools/pack itself. Name other files that shape
// the result too: PACKS(".svg", PackSvg, "engine/content/sprite.cpp").
#define PACKS(extension, function, ...)                                                                                \
  [[maybe_unused]] static const bool packs##function =                                                                 \
      ::ember::pack::Register(extension, function, __FILE__, {__VA_ARGS__});

} // namespace ember::pack
