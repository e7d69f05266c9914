// Vectors, rotations and the small functions that the game counts on. The ground is y = 0, y is up. On the
// island x runs to the right of the screen and z towards the viewer; what faces +z faces the viewer.
#pragma once
#include <glm/glm.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

namespace ember {

using glm::ivec2;
using glm::mat3;
using glm::mat4;
using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

inline constexpr quat NoRotation = quat(1, 0, 0, 0);

// Euler angles in degrees, applied about z, then x, then y.
quat FromEuler(vec3 degrees);
vec3 ToEuler(quat rotation);
// The rotation that turns +z to `forward`; none for a zero vector.
quat LookRotation(vec3 forward, vec3 up = {0, 1, 0});
// Zero for vectors of length 1e-5 or less.
vec3 Normalised(vec3 v);
vec3 MoveTowards(vec3 from, vec3 to, float step);
float MoveTowards(float from, float to, float step);
// The factor is clamped to 0..1.
vec3 Lerp(vec3 a, vec3 b, float t);
float Lerp(float a, float b, float t);
quat Slerp(quat a, quat b, float t);
// Points closer than 1e-5 count as one.
bool SamePoint(vec3 a, vec3 b);

} // namespace ember
