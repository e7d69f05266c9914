// Buttons and labels for developers. They are said anew in each frame, need no objects, and lie above everything:
//
//   if (Use<Immediate>().Button({0, 180, 100, 40}, "Hide buildings")) HideBuildings();
//
// Boxes are in canvas units from the top left of the screen.
#pragma once
#include "engine/core/area.h"
#include "engine/core/world.h"
#include "engine/text/text_layout.h"

namespace ember {

class Immediate : public System {
public:
  static constexpr Step Steps[] = {Step::Input, Step::Draw};
  void OnStep(Step step) override;
  Immediate();

  struct Box {
    float x, y, width, height;
    bool operator==(const Box&) const = default;
  };
  void Label(const Box& box, std::string text, glm::vec4 color = glm::vec4(1), float size = 24);
  // True in the frame in which it was pressed and let go.
  bool Button(const Box& box, std::string text, glm::vec4 color = glm::vec4(1), float size = 20);

  // Whether a button takes what happens at this point of the screen, in pixels from the bottom left.
  bool Covers(glm::vec2 pixels) const { return Under(pixels) != nullptr; }

private:
  struct Item {
    Box box;
    std::string text;
    glm::vec4 color;
    float size;
    bool button;
  };
  const Item* Under(glm::vec2 pixels) const;
  void Draw();
  std::vector<Item> items_, shown_; // of this frame, and of the last one, which is on the screen
  std::optional<Box> pressed_, clicked_;
};

} // namespace ember
