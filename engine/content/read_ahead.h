// Pictures that another thread reads before they are needed: a large one would hold up its frame.
#pragma once
#include "engine/content/sprite.h"
#include "engine/core/world.h"
#include <unordered_map>

namespace ember {

class ReadAhead : public System {
public:
  static constexpr std::array<Step, 0> Steps = {};
  void OnStep(Step) override {}

  // Whether Content gives this picture at once. If not it is on its way, and will some frames later.
  bool Ready(const std::string& address);
  // For Content, when it is first asked for a picture; null: it must read it itself.
  std::shared_ptr<const Sprite> Take(std::string_view address);

private:
  struct Picture {
    bool here = false;
    std::shared_ptr<const Sprite> sprite; // until it is taken
  };
  std::unordered_map<std::string, Picture> pictures_; // by address
};

} // namespace ember
