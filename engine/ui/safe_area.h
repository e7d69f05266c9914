// Keeps its object clear of notches, round corners and the bar at the lower edge of a phone.
#pragma once
#include "engine/core/area.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
#include <optional>

namespace ember {

class SafeArea : public Component {
public:
  // What a finger reaches and nothing covers, as parts of the screen from the bottom left. Whoever knows the device
  // says it: all of the screen until then.
  static void Set(Area parts);
  static const Area& Free() { return free_; }

  void OnEnable() override;

private:
  void Fit();
  std::optional<Area> own_; // where the template hangs it, in what is free
  static inline Area free_{vec2(0), vec2(1)};
  inline static Event<> changed_;
};

} // namespace ember
