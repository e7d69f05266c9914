#include "engine/render/fleck.h"

namespace ember {

constexpr int FleckTexels = 64, FleckShapes = 8;

ivec2 FleckSheetSize() { return {FleckTexels * FleckShapes, FleckTexels}; }

vec4 FleckArea(int shape) { return {float(shape) / FleckShapes, 0, float(shape + 1) / FleckShapes, 1}; }

// How much of the point is covered, from -1 to 1 across the fleck, y up.
static float Cover(int shape, vec2 p) {
  const float r = glm::length(p), angle = std::atan2(p.y, p.x);
  const auto edge = [](float distance) { return std::clamp(.5f - distance * FleckTexels / 2, 0.f, 1.f); };
  switch (shape) {
  case Fleck::Disc:
    return edge(r - .9f);
  case Fleck::Square:
    return edge(std::max(std::abs(p.x), std::abs(p.y)) - .6f);
  case Fleck::Star: { // four thin rays and a bright middle
    const float rays = std::max(0.f, 1 - std::abs(p.x) * 14 / (1.1f - std::abs(p.y))) * (1 - std::abs(p.y)) +
                       std::max(0.f, 1 - std::abs(p.y) * 14 / (1.1f - std::abs(p.x))) * (1 - std::abs(p.x));
    return std::min(1.f, rays + std::pow(std::max(0.f, 1 - r * 2.2f), 2.f)) * edge(r - .95f);
  }
  case Fleck::Leaf:
    return edge(std::abs(p.x) - .42f * std::pow(std::max(0.f, 1 - p.y * p.y), .8f) * (1 - .25f * p.y));
  case Fleck::Ring:
    return std::pow(std::max(0.f, 1 - std::abs(r - .8f) * 6), 1.5f);
  case Fleck::Drop: // round below, pointed above
    return edge(r - (p.y > 0 ? .55f + .4f * std::pow(std::max(0.f, std::sin(angle)), 14.f) : .55f));
  case Fleck::Streak:
    return std::pow(std::max(0.f, 1 - std::abs(p.x) * 7), 1.f) * std::max(0.f, 1 - std::abs(p.y));
  default: {
    const float soft = std::max(0.f, 1 - r * r);
    return soft * soft;
  }
  }
}

std::vector<uint8_t> FleckSheet() {
  std::vector<uint8_t> texels;
  for (int y = 0; y < FleckTexels; ++y)
    for (int x = 0; x < FleckTexels * FleckShapes; ++x) {
      const vec2 p = (vec2(x % FleckTexels, FleckTexels - 1 - y) + .5f) / (FleckTexels / 2.f) - 1.f;
      texels.insert(texels.end(), 4, uint8_t(std::lround(255 * Cover(x / FleckTexels, p))));
    }
  return texels;
}

} // namespace ember
