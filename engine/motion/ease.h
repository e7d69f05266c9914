// How a value gets from one place to another.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/maths.h"

namespace ember {

enum class Ease : int {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InExpo,
  OutExpo,
  InOutExpo,
  InBack, // swings out by a tenth first
  OutBack,
  InOutBack,
  InBounce,
  OutBounce,
  InOutBounce
};
NAMES(Ease, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart, InExpo,
      OutExpo, InOutExpo, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce)

// An authored one: points (time 0 to 1, value) with a smooth line through them. Templates write it as a list:
// [[0, 0], [0.6, 1.1], [1, 1]].
using Curve = std::vector<vec2>;

float Eased(Ease ease, float t);
float Eased(const Curve& curve, float t);

} // namespace ember
