// A job's sources as nodes. What is wrong with them goes to the job.
#pragma once
#include "tools/pack/kind.h"
#include "tools/pack/tables/texts.h"

namespace ember::pack {

Node ParseYaml(Job& job, const std::string& text, const std::string& file);
inline Node ParseYaml(Job& job) { return ParseYaml(job, job.Text(), job.file); }

std::function<void(const Node& where, const std::string& what)> ErrorsOf(Job& job);

// Finds the texts that others name.
TextNames TextsFor(Job& job);

} // namespace ember::pack
