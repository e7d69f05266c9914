// A fight waits for the events of its clips: without them no blow would land, or it would never end.
#include "engine/world/meshes.h"
#include "tools/check/check.h"

namespace ember::check {
namespace {

struct Need {
  std::string_view clip;
  std::vector<std::string_view> events; // in this order, the last one last of all
};
const Need Needs[] = {{"attack", {"AttackTargetEvent", "AttackOver"}},
                      {"wounded", {"WoundedAnimationEnd"}},
                      {"firing", {"FiringArrow", "AttackOver"}}};

bool Has(const Clip& clip, const std::vector<std::string_view>& events) {
  size_t found = 0;
  for (const ClipEvent& event : clip.events)
    if (found < events.size() && event.name == events[found]) ++found;
  return found == events.size() && clip.events.back().name == events.back();
}

void CheckFighters(Checker& checker) {
  for (const std::string& name : Use<Content>().All("models", "mesh")) {
    const auto mesh = Use<Meshes>().Get(name);
    if (!mesh || !mesh->clips) continue;
    const Clips& clips = *mesh->clips;
    const auto can = [&](std::string_view clip) { return std::ranges::find(clips, clip, &Clip::name) != clips.end(); };
    if (!can("wounded") && !can("firing")) continue; // animals bite in their own way
    for (const Clip& clip : clips)
      for (const Need& need : Needs)
        if (clip.name == need.clip && !Has(clip, need.events))
          checker.Error("content/models", 0,
                        "clip " + clip.name + " of " + name + " must end with the event " +
                            std::string(need.events.back()) + ", after those of its blow");
  }
}
CHECKS(CheckFighters)

} // namespace
} // namespace ember::check
