// The engine's own commands. Points are pixels of the picture from its top left.
#include "engine/input/input.h"
#include "engine/platform/script.h"
#include "engine/render/gl.h"
#include "engine/world/camera.h"
#include <sstream>

namespace ember {
namespace {

double Now() { return World::Get().clock.UnscaledNow(); }
// Plays compares the clock with this time by "less than". The tiny bit taken off lets a wait end
// in the frame that reaches its time even if the sums of doubles differ slightly: a clock at
// 1.9999999999 still counts as 2.
void WaitUntil(double time) { Use<Script>().restsUntil = time - 1e-9; }

// Scripts count y from the top, Input from the bottom: on a screen 1280 high, "100,200" becomes
// 100, 1080.
vec2 Point(const std::string& text) {
  const vec2 point = PairFrom(text, ',', "X,Y");
  return {point.x, Use<Input>().ScreenSize().y - point.y};
}

// Moves the view round.
struct Circling : System {
  static constexpr Step Steps[] = {Step::Input};
  float speed = 0;
  void OnStep(Step) override {
    const Ref<Camera> camera = Camera::Main();
    if (!camera || speed == 0) return;
    // The direction turns by 2 radians a second and the step is speed times the frame's length, so
    // the path is a circle of radius speed / 2, whatever the frame rate. Speed 4 gives radius 2,
    // once round in about 3.14 seconds.
    const float angle = float(Now()) * 2, way = speed * World::Get().clock.UnscaledDelta();
    camera->Where().SetPosition(camera->Where().Position() + vec3(std::cos(angle), 0, std::sin(angle)) * way);
  }
};

} // namespace

SCRIPT_COMMAND(wait, "SECONDS", "the script goes on after so long") { WaitUntil(Now() + NumberFrom(arguments)); }
SCRIPT_COMMAND(until, "SECONDS", "it goes on so long after the start") { WaitUntil(NumberFrom(arguments)); }
SCRIPT_COMMAND(quit, "", "ends the run") {
  Use<Script>().Clear();
  World::Get().Quit();
}

SCRIPT_COMMAND(press, "X,Y", "a finger comes down there, and stays") {
  Use<Input>().Report(0, TouchPhase::Began, Point(arguments));
}
SCRIPT_COMMAND(tap, "X,Y", "a short touch") {
  for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) Use<Input>().Report(0, phase, Point(arguments));
  WaitUntil(Now() + 0.1);
}
SCRIPT_COMMAND(drag, "X,Y X,Y [SECONDS]", "a finger goes from here to there, in so long") {
  std::istringstream words(arguments);
  std::string from, to;
  // Stays when SECONDS is left out: the stream is at its end then, and reading leaves the variable
  // alone.
  double seconds = 0.3;
  words >> from >> to >> seconds;
  const vec2 a = Point(from), b = Point(to);
  Use<Input>().Report(0, TouchPhase::Began, a);
  // Asked once a frame, long after this command has returned, hence the copies. With 0.3 seconds,
  // the finger is midway after 0.15; from 0.3 on the part is held at 1, so the touch ends exactly
  // at b and the script goes on.
  Use<Script>().Wait([=, start = Now()] {
    const double part = seconds > 0 ? std::min((Now() - start) / seconds, 1.0) : 1;
    Use<Input>().Report(0, part < 1 ? TouchPhase::Moved : TouchPhase::Ended, glm::mix(a, b, float(part)));
    return part < 1;
  });
}
SCRIPT_COMMAND(wheel, "NOTCHES X,Y", "turns the mouse's wheel there") {
  std::istringstream words(arguments);
  std::string notches, point;
  words >> notches >> point;
  Use<Input>().ReportWheel(float(NumberFrom(notches)), Point(point));
}
SCRIPT_COMMAND(key, "NAME", "a key, such as Escape") { Use<Input>().ReportKey(arguments); }
SCRIPT_COMMAND(type, "TEXT", "types it") { Use<Input>().ReportText(arguments); }

SCRIPT_COMMAND(shot, "FILE.png", "saves a picture") {
  if (!gl::Ready()) throw std::runtime_error("a headless run draws nothing; use --offscreen");
  Use<Script>().picture = arguments;
  // The next command waits until the app has emptied the name. Otherwise it could change what this
  // picture shows, or a second shot could replace the name.
  Use<Script>().Wait([] { return !Use<Script>().picture.empty(); });
}
SCRIPT_COMMAND(view, "X,Z [DISTANCE]", "looks at this place, from so far") {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) throw std::runtime_error("nothing can be seen yet");
  std::istringstream words(arguments);
  std::string place, far;
  words >> place >> far;
  const vec2 middle = PairFrom(place, ',', "X,Z");
  const vec3 at(middle.x, 0, middle.y);
  const vec3 eye = camera->Where().Position(), forward = camera->Where().Forward();
  const float distance =
      far.empty() ? glm::distance(eye, Ray{eye, forward}.Meet(vec3(0)).value_or(eye)) : float(NumberFrom(far));
  // Stepping back along the present line of sight keeps the camera's direction and puts the place
  // in the middle of the view.
  camera->Where().SetPosition(at - forward * distance);
}
SCRIPT_COMMAND(circle, "SPEED", "moves the view round by so many units a second; 0: no more") {
  Use<Circling>().speed = float(NumberFrom(arguments));
}

} // namespace ember
