// For scenes in which something is tried out: `./play --scene Trials`.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/text_input.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Frames per second and how near the camera is, in big red numbers.
class ShowUpDataNum : public Component {
public:
  bool TestMesh = false; // a blue strip on the ground, from the middle to the right
  float m_LineWidth = 0.1f;
  FIELDS(TestMesh, m_LineWidth)
  void OnFrame() override;

private:
  float m_Time = 1 / 60.f;
};

// Turns the main camera by typed angles and four presets.
class TestScamera : public Component {
public:
  Ref<TextInput> m_X, m_Y, m_Z;
  Ref<DropDown> m_Select;
  Ref<Button> m_Affirm, Model01Btn, Model02Btn, Model03Btn, Model04Btn;
  FIELDS(m_X, m_Y, m_Z, m_Select, m_Affirm, Model01Btn, Model02Btn, Model03Btn, Model04Btn)
  void OnCreate() override;

private:
  void View(vec3 angles, bool orthographic);
};

} // namespace Orbek
