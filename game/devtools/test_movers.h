// For scenes in which movement is tried out: `./play --scene Trials`.
#pragma once
#include "game/spare/simple_navigate.h"

namespace Orbek {

// Walks a fixed way: three legs at its speed, the last in five seconds. The key A pauses it, B resumes, C stops.
class TeseSimpleNavigateMove : public SimpleMoveBase {
public:
  void OnStart() override;
  void OnFrame() override;
};

// Shows how its object is turned: up green, right red, forward blue.
class TestDrawLine : public Component {
public:
  void Example() const; // for one frame
  void OnCreate() override;
  void OnFrame() override { Example(); }
};

enum class AiDir : int { None, Up, Down, Left, Right };
enum class AiActionState : int { None, Idle, Walk };

// Notes which way a figure looks and what it does. Nothing reads either.
class AILogic : public Component {
public:
  AiDir _aiDir = AiDir::None;
  AiActionState _aiActionState = AiActionState::None;
  void SetAiActionState(AiActionState actionState) { _aiActionState = actionState; }
};

} // namespace Orbek
