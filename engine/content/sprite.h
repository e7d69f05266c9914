// A picture for the interface, ready for the graphics card.
#pragma once
#include "engine/core/maths.h"
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace ember {

struct Sprite {
  int width = 0, height = 0; // in design pixels
  vec4 border{0};            // left, top, right, bottom, in design pixels; all 0 when it isn't cut in nine
  float density = 1;         // texels a design pixel
  std::vector<uint8_t> rgba; // rows from the top, colours multiplied by alpha

  ivec2 Texels() const { return ivec2(vec2(width, height) * density + 0.5f); }
};

// The form that archives hold, in entries named *.sprite. Damaged bytes give none.
std::string Pack(const Sprite& sprite);
std::shared_ptr<const Sprite> UnpackSprite(std::string_view bytes);

} // namespace ember
