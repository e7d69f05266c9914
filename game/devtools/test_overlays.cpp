/*
 * Two components for trying out the camera in a scene. One draws its labels and strip anew each
 * frame; the other connects its controls once, on creation, to handlers that look up the main
 * camera at each event.
 */
#include "game/devtools/test_overlays.h"
#include "engine/core/format.h"
#include "engine/ui/immediate.h"
#include "engine/world/camera.h"
#include "engine/world/draw_once.h"
#include "engine/world/touch_camera.h"
#include <cstdlib>

namespace Orbek {
COMPONENT(ShowUpDataNum)
COMPONENT(TestScamera)

void ShowUpDataNum::OnFrame() {
  constexpr vec4 Red{1, 0, 0, 1};
  // Moves a tenth of the way to the newest frame time, so the number doesn't flicker. One frame of
  // 0.1 s after steady 1/60 s gives 0.025, shown as about 40 rather than 10.
  m_Time += (InWorld().clock.UnscaledDelta() - m_Time) * 0.1f;
  Use<Immediate>().Label({100, 200, 300, 100}, ToText(int(1 / m_Time)), Red, 100);
  const auto camera = Camera::Main();
  if (const TouchCamera* touch = camera ? camera->Get<TouchCamera>() : nullptr)
    Use<Immediate>().Label({100, 300, 300, 100}, ToText(int(touch->Zoom())), Red, 100);
  if (!TestMesh) return;
  constexpr float Length = 100;
  Material blue;
  blue.Set("_Color", {0, 0, 1, 1});
  // The scale is applied before this shift, so the 50 units aren't multiplied by it.
  const mat4 place = glm::translate(mat4(1), {Length / 2, 0, 0});
  DrawOnce(LoadMesh("cell"), glm::scale(place, {Length, 1, 2 * m_LineWidth}), blue, true);
}

void TestScamera::OnCreate() {
  m_Select->changed.Listen(*this, [](int choice) {
    const auto camera = Camera::Main();
    camera->Where().SetPosition({0, 17, 0});
    camera->orthographic = choice != 0;
  });
  m_Affirm->clicked.Listen(*this, [this] {
    // An empty or non-numeric field counts as 0.
    const auto angle = [](const Ref<TextInput>& input) { return std::strtof(input->Get().c_str(), nullptr); };
    Camera::Main()->Where().SetEuler({angle(m_X), angle(m_Y), angle(m_Z)});
  });
  Model01Btn->clicked.Listen(*this, [this] { View({40, -31, 0}, false); });
  Model02Btn->clicked.Listen(*this, [this] { View({40, -31, 0}, true); });
  Model03Btn->clicked.Listen(*this, [this] { View({60, -31, 0}, false); });
  Model04Btn->clicked.Listen(*this, [this] { View({60, -31, 0}, true); });
}

void TestScamera::View(vec3 angles, bool orthographic) {
  const auto camera = Camera::Main();
  camera->Where().SetPosition({0, 17, 0});
  camera->Where().SetEuler(angles);
  camera->orthographic = orthographic;
}

} // namespace Orbek
