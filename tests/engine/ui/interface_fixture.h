// A screen with one canvas, and a finger on it.
#pragma once
#include "engine/core/template.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "tests/engine/in_world.h"

namespace ember {

// Tests describe objects as JSON, load them under the canvas, and move a finger in canvas units.
struct InterfaceTest : InWorld {
  Input& input = world.Use<Input>();
  SceneObject* canvas = nullptr;

  InterfaceTest() {
    SceneObject& root = world.Persistent().AddChild("UIRoot");
    root.transform.SetPosition({0, 100, 0});
    canvas = &root.AddChild("Canvas");
    canvas->Add<Canvas>();
  }
  SceneObject& Load(const char* json, SceneObject* under = nullptr) {
    // A mistake in the JSON fails the test but doesn't stop it.
    return (under ? *under : *canvas).Adopt(Build(world, ParseJson(json), [](const Node&, const std::string& what) {
      ADD_FAILURE() << what;
    }));
  }
  // The path must exist, since what Find returns is dereferenced unchecked.
  Rect& Get(const char* path) { return *Rect::Of(*canvas->Find(path)); }
  void Frame(double seconds = 1 / 60.0) { world.Frame(seconds); }

  // Points in canvas units from the bottom left.
  void Finger(TouchPhase phase, vec2 point) {
    // From canvas units to pixels: on a screen of 1080 pixels with a canvas 720 wide, 360 becomes
    // 540. The frame that follows handles the touch before the next is reported.
    input.Report(0, phase, point * input.ScreenSize() / CanvasSize());
    Frame();
  }
  void Down(vec2 point) { Finger(TouchPhase::Began, point); }
  void Move(vec2 point) { Finger(TouchPhase::Moved, point); }
  void Up(vec2 point) { Finger(TouchPhase::Ended, point); }
  // Press and release fall in two frames.
  void Tap(vec2 point) { Down(point), Up(point); }
};

} // namespace ember
