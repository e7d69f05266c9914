// Settings of the world that are one record each, as YAML: effects, times of day, materials.
#include "engine/core/read_fields.h"
#include "engine/core/save_graph.h"
#include "engine/world/light.h"
#include "engine/world/material.h"
#include "engine/world/particles.h"
#include "tools/pack/job_nodes.h"

namespace ember::pack {
namespace {

template <class Record> void PackRecord(Job& job) {
  Record record;
  Read(ParseYaml(job), record, {ErrorsOf(job)});
  job.Add(job.name + job.file.substr(job.file.rfind('.')), GraphToBytes(record));
}

constexpr auto PackEffect = PackRecord<ParticleEffect>;
constexpr auto PackTimes = PackRecord<TimesOfDay>;
constexpr auto PackMaterial = PackRecord<Material>;
PACKS(".effect", PackEffect, "engine/world/particles.h")
PACKS(".light", PackTimes, "engine/world/light.h", "engine/render/scenery.h")
PACKS(".material", PackMaterial, "engine/world/material.h")

} // namespace
} // namespace ember::pack
