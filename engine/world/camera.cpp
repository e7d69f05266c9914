/*
 * World points go through view and projection to the screen, and rays come back through the
 * inverse of the same matrices. Enabled cameras enter a list of the stage, in which Main looks.
 */
#include "engine/world/camera.h"
#include "engine/input/input.h"
#include "engine/world/stage.h"

namespace ember {
COMPONENT(Camera)

std::optional<vec3> Ray::Meet(vec3 point, vec3 normal) const {
  const float towards = glm::dot(direction, normal);
  // Parallel to the plane there is no single meeting point, and the division below would blow up.
  if (std::abs(towards) < 1e-6f) return {};
  const float distance = glm::dot(point - from, normal) / towards;
  if (distance < 0) return {};
  return At(distance);
}

mat4 Camera::ViewMatrix() const {
  const vec3 eye = Where().Position();
  return glm::lookAt(eye, eye + Where().Forward(), Where().Up());
}
mat4 Camera::ProjectionMatrix() const {
  const vec2 screen = glm::max(Use<Input>().ScreenSize(), vec2(1));
  const float aspect = screen.x / screen.y;
  if (orthographic) return glm::ortho(-size * aspect, size * aspect, -size, size, nearest, farthest);
  return glm::perspective(glm::radians(fieldOfView), aspect, nearest, farthest);
}

vec3 Camera::ToView(vec3 world) const {
  const vec4 seen = ViewMatrix() * vec4(world, 1), p = ProjectionMatrix() * seen;
  const float w = std::abs(p.w) < 1e-6f ? 1e-6f : p.w;
  // The view looks along -z, so the sign is turned to make distances in front positive.
  return {p.x / w * .5f + .5f, p.y / w * .5f + .5f, -seen.z};
}
vec3 Camera::ToScreen(vec3 world) const { return ToView(world) * vec3(Use<Input>().ScreenSize(), 1); }

Ray Camera::ToRay(vec2 screen) const {
  const vec2 p = screen / glm::max(Use<Input>().ScreenSize(), vec2(1)) * 2.f - 1.f;
  const mat4 back = glm::inverse(ProjectionMatrix() * ViewMatrix());
  // The same pixel on the nearest and the farthest plane; both need dividing by w before their
  // difference is a direction.
  const vec4 first = back * vec4(p, -1, 1), last = back * vec4(p, 1, 1);
  const vec3 from = vec3(first) / first.w;
  return {from, Normalised(vec3(last) / last.w - from)};
}

Ref<Camera> Camera::Main() {
  Camera* found = nullptr;
  // Of several main cameras the last in the list wins.
  for (Camera* camera : Use<Stage>().cameras)
    if (camera->main) found = camera;
  return found;
}

void Camera::OnEnable() { Use<Stage>().cameras.Enter(*this); }
void Camera::OnDisable() { Use<Stage>().cameras.Leave(*this); }

} // namespace ember
