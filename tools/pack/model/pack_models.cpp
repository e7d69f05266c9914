// *.model: each `model NAME` block becomes a mesh of that name. *.palette: the colours that models may use.
#include "tools/pack/kind.h"
#include "tools/pack/model/model.h"
#include <memory>

namespace ember::pack {
namespace {

constexpr std::string_view PaletteAddress = "models/world";

// The function holds the job by reference, so it must not outlive it.
Complain To(Job& job) {
  return [&job](Place place, const std::string& what) { job.ErrorIn(place.file, place.line, what); };
}

void PackModels(Job& job) {
  const Complain complain = To(job);
  std::string file;
  const std::string* colors = job.Read(PaletteAddress, ".palette", &file);
  if (!colors) return job.Error(0, "models need the colours of content/models/world.palette");
  const Palette palette = ParsePalette(*colors, file, complain);

  const std::vector<Line> own = ParseModels(job.Text(), job.file, complain);
  struct Other {
    std::string file;
    std::vector<Line> models;
  };
  std::map<std::string, std::unique_ptr<Other>> others; // lines point to their file's name
  const auto in = [](const std::vector<Line>& models, std::string_view name) -> const Line* {
    for (const Line& model : models)
      if (model.what == name) return &model;
    return nullptr;
  };
  // A name with a slash is a file and a model: "stone/arch" reads models/stone and looks for arch
  // in it. A bare name is sought in this file first, then in the files loaded so far, in the order
  // of their names. The pointer leads into `own` or `others` and lasts only as long as they do.
  const FindModel find = [&](const std::string& name) -> const Line* {
    const size_t slash = name.find('/');
    if (slash == name.npos) {
      const Line* found = in(own, name);
      for (auto other = others.begin(); !found && other != others.end(); ++other) // what a model from there uses
        found = in(other->second->models, name);
      return found;
    }
    // The entry is made before the file is read, so one that can't be read stays behind as an
    // empty list and is not asked for again.
    auto& other = others[name.substr(0, slash)];
    if (!other) {
      other = std::make_unique<Other>();
      if (const std::string* text = job.Read("models/" + name.substr(0, slash), ".model", &other->file))
        other->models = ParseModels(*text, other->file, complain);
    }
    return in(other->models, name.substr(slash + 1));
  };
  for (const Line& model : own) {
    // The lambda shares ownership, so the model lives on after this function returns, for as long
    // as the lambda does. The key is taken at once.
    const auto packed = std::make_shared<PackedModel>(model, palette, find, complain);
    job.Add(model.what + ".mesh", packed->Key(), [packed] { return packed->Finish(); });
  }
}
PACKS(".model", PackModels, "tools/pack/lines.cpp", "engine/render/mesh.cpp", "engine/render/mesh.h",
      "engine/render/noise.h", "engine/motion/clip_text.cpp")

void CheckPalette(Job& job) { ParsePalette(job.Text(), job.file, To(job)); }
PACKS(".palette", CheckPalette, "tools/pack/lines.cpp")

} // namespace
} // namespace ember::pack
