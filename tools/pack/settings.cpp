// Settings of the game, as YAML. They are packed as they are written: only the game knows their fields.
#include "tools/pack/job_nodes.h"

namespace ember::pack {
namespace {

void PackSettings(Job& job) { job.Add(job.name, Pack(ParseYaml(job))); }
PACKS(".settings", PackSettings, "engine/core/node.cpp", "tools/pack/yaml.cpp")

} // namespace
} // namespace ember::pack
