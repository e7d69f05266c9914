// Settings of the world that are one record each, as YAML: effects, times of day, materials.
#include "engine/core/read_fields.h"
#include "engine/core/save_graph.h"
#include "engine/world/light.h"
#include "engine/world/material.h"
#include "engine/world/particles.h"
#include "tools/pack/kind.h"
#include "tools/pack/yaml.h"

namespace ember::pack {
namespace {

template <class Record> void PackRecord(Job& job) {
  const Node node = ParseYaml(job.Text(), job.file, [&](int line, const std::string& what) { job.Error(line, what); });
  Record record;
  Read(node, record, {[&](const Node& where, const std::string& what) { job.Error(where.line, what); }});
  job.Add(job.name + job.file.substr(job.file.rfind('.')), GraphToBytes(record));
}

constexpr auto PackEffect = PackRecord<ParticleEffect>;
constexpr auto PackTimes = PackRecord<TimesOfDay>;
constexpr auto PackMaterial = PackRecord<Material>;
PACKS(".effect", PackEffect, "engine/world/particles.h")
PACKS(".light", PackTimes, "engine/world/light.h", "engine/render/world_renderer.h")
PACKS(".material", PackMaterial, "engine/world/material.h")

} // namespace
} // namespace ember::pack
