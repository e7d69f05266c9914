// The rectangle of an interface object: where it hangs in its parent and how large it is.
//
//   rect: fill                                        as large as the parent
//   rect: [520, 96]                                   this large, in the middle
//   rect: {anchor: top-right, size: [88, 88]}         in a corner, at an edge or in the center
//   rect: {anchor: top, size: [520, 96], pos: [0, -24]}   24 below the middle of the upper edge
//   rect: {left: 40, right: 40, top: 76, height: 96}  distances from the parent's edges; two opposite ones stretch it
//   rect: {inset: 4}                                  this much smaller than the parent on each side
//   rect: {left: 0, top: 0, width: 400, height: fit}  as high as its text, its picture or its row needs
//
// Further keys:
//   x, y            like pos, one at a time; y grows upwards
//   pivot           the point about which it turns and scales, and which world positions speak of: center unless
//                   given; a name as for `anchor`, or [0..1, 0..1] from the bottom left
//   anchors         [x0, y0, x1, y1], parts of the parent that stand in for its edges
//   least, most     bounds for sizes that fit: [width, height], 0 for none
//   grow            in a row or column: takes this share of the room that is left
//   free            a row, column or grid passes it over
//
// Layout happens on demand: whoever reads a size or a position gets it as it is after everything set before.
#pragma once
#include "engine/core/area.h"
#include "engine/core/world.h"

namespace ember {

class Button;
class Graphic;
class Group;
class Mask;
class Stack;

class Rect : public Component, public Placement {
public:
  // The rectangle of an object, or null.
  static Rect* Of(const SceneObject& object) { return static_cast<Rect*>(object.transform.GetPlacement()); }
  // The rectangle of the object above it, or null.
  Rect* Above() const;

  // ---- size, in canvas units ----
  vec2 Size() const { return {Length(0), Length(1)}; }
  float Width() const { return Length(0); }
  float Height() const { return Length(1); }
  void SetSize(vec2 size);
  void SetWidth(float width) { SetLength(0, width); }
  void SetHeight(float height) { SetLength(1, height); }
  // Whether it takes the size of its content.
  void SetFit(bool width, bool height);
  bool Fits() const { return fit_[0] || fit_[1]; }

  // ---- place ----
  // Its distance from the point or edge where it hangs. Local and world position are the transform's.
  vec2 AnchoredPosition() const;
  void SetAnchoredPosition(vec2 position);
  // Stretches it between parts of the parent, 0 to 1 from the bottom left; its size and place start at none.
  void SetAnchors(vec2 min, vec2 max);
  void Fill() { SetAnchors({0, 0}, {1, 1}); }
  // The part of the parent where it hangs. Moving it leaves its size and its distance from there as they are.
  Area Anchors() const { return {anchorMin_, anchorMax_}; }
  void MoveAnchors(Area to);
  // Hangs its middle on a part of the parent's width.
  void SetHang(float part);

  // Around its own origin, the pivot.
  Area LocalArea() const;
  // Whether a world point lies in it.
  bool Contains(vec3 world) const;

  // ---- for the parts of the interface ----
  // What hangs on the object; ended ones excepted.
  struct Parts {
    std::vector<Graphic*> graphics;
    Group* group = nullptr;
    Mask* mask = nullptr;
    Stack* stack = nullptr;
    Button* button = nullptr;
  };
  const Parts& GetParts() const;
  // Something that sizes depend on has changed.
  static void LayoutChanged() { ++changes_; }
  static uint32_t LayoutVersion() { return changes_; }

  void OnAttach() override;
  void OnDisable() override;
  void Read(const Node& node, const ReadOptions& options) override;
  ~Rect() override;
  FIELDS(anchorMin_, anchorMax_, pivot_, hold_, size_, position_, fit_, least_, most_, grow_, free_)

private:
  friend class Stack;
  void Settle() override;
  void Moved() override;
  void Rearranged() override;

  float Length(int axis) const;
  float OwnLength(int axis) const; // before a row or column stretches it
  void SetLength(int axis, float length);
  float Natural(int axis) const;
  Stack* StackAbove() const; // the row, column or grid that places it
  vec2 Unmoved() const;      // its local position if the anchored one were 0

  vec2 anchorMin_{0.5f}, anchorMax_{0.5f}, pivot_{0.5f};
  vec2 hold_{0.5f};  // the point of the rectangle that hangs on the anchors: it stays when the size changes
  vec2 size_{0};     // beyond the distance between the anchors
  vec2 position_{0}; // of the held point, from the same part of the way between the anchors
  std::array<int, 2> fit_{0, 0};
  vec2 least_{0}, most_{0};
  float grow_ = 0;
  bool free_ = false;

  static inline uint32_t changes_ = 1;
  // What was worked out, and at which change.
  mutable float length_[2] = {0, 0};
  mutable uint32_t lengthVersion_[2] = {0, 0};
  uint32_t placeVersion_ = 0;
  vec2 slot_{0}; // its lower left corner in the row, column or grid above
  mutable Parts parts_;
  mutable bool partsKnown_ = false;
};

} // namespace ember
