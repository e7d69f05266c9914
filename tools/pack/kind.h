// Kinds of sources that the packer knows. A kind is one function in a file of its own:
//
//   static void PackRecipe(Job& job) {
//     Recipe recipe = Parse(job.text, [&](int line, auto what) { job.Error(line, what); });
//     job.Add(job.name + ".ogg", Synthesise(recipe));
//   }
//   PACKS(".sound", PackRecipe)
//
// Each source file is a job. Jobs run on all cores at once, so they share nothing. One runs again when its source, a
// file that it read, or the code of its kind has changed.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace ember::pack {

struct Asset {
  std::string archive, name, bytes;
};

class Job {
public:
  // ---- the source ----
  std::string file;    // "content/sounds/chop.sound"; messages begin with it
  std::string archive; // "sounds"
  std::string name;    // "chop"
  std::string text;    // what stands in the file

  // Another source by its address ("kit/button") and extension; null when there is none. `file` gets its path.
  const std::string* Read(std::string_view address, std::string_view extension, std::string* file = nullptr);

  // ---- the results ----
  // A file of the archive; the name has an extension: "chop.ogg".
  void Add(std::string name, std::string bytes) { AddTo(archive, std::move(name), std::move(bytes)); }
  void AddTo(std::string archive, std::string name, std::string bytes);
  // For sources that hold many things: makes the asset on any core, and only when `key` has changed.
  void Add(std::string name, std::string key, std::function<std::string()> make);
  // The asset needs another one, "kit/toast": the archives are opened together.
  void Needs(std::string_view address);
  // Says what is wrong and what to do. Line 0: the file as a whole. Nothing of the job is packed then.
  void Error(int line, std::string what) { ErrorIn(file, line, std::move(what)); }
  void ErrorIn(std::string_view file, int line, std::string what);
};

using Function = void (*)(Job&);
bool Register(std::string_view extension, Function pack, std::string_view code, std::vector<std::string_view> alsoUses);

// The kind's code is this file, and its whole folder when that isn't tools/pack itself. Name the engine's files that
// shape the result too: PACKS(".svg", PackSvg, "engine/content/sprite.cpp").
#define PACKS(extension, function, ...)                                                                                \
  [[maybe_unused]] static const bool packs##function =                                                                 \
      ::ember::pack::Register(extension, function, __FILE__, {__VA_ARGS__});

} // namespace ember::pack
