#include "tools/pack/kind.h"
#include "tools/pack/sound/recipe.h"
#include "tools/pack/sound/score.h"

namespace ember::pack {
namespace {

void PackSound(Job& job) {
  const Samples samples = Synthesise(job.Text(), [&](int line, const std::string& what) { job.Error(line, what); });
  if (!samples.values.empty()) job.Add(job.name + ".ogg", ToOgg(samples, .4f));
}
PACKS(".sound", PackSound)

void PackScore(Job& job) {
  const Samples samples = Perform(job.Text(), [&](int line, const std::string& what) { job.Error(line, what); });
  if (!samples.values.empty()) job.Add(job.name + ".ogg", ToOgg(samples, .3f));
}
PACKS(".score", PackScore)

} // namespace
} // namespace ember::pack
