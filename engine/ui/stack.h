// Rows, columns and grids place the children of their object. Inactive children and those marked `free` don't count.
//
//   rect: {left: 0, right: 0, top: 0, height: fit}
//   Column: {spacing: 12, padding: 16, stretch: true}
#pragma once
#include "engine/text/text_layout.h"
#include "engine/ui/rect.h"

namespace ember {

class Stack : public Component {
public:
  // The room its children need with their spaces and the padding.
  virtual float Natural(int axis) const = 0;
  virtual float ChildLength(const Rect& child, int axis) const = 0;
  // Tells every child its place; called before one of them is read.
  void Arrange();

  void OnEnable() override { Rect::LayoutChanged(); }
  void OnDisable() override { Rect::LayoutChanged(); }
  FIELDS(spacing_, padding_, align_)

protected:
  virtual void Place(std::span<Rect* const> children) = 0;
  std::vector<Rect*> Children() const;
  float Padding(int axis) const { return axis == 0 ? padding_.x + padding_.z : padding_.y + padding_.w; }
  float InnerLength(int axis) const;
  Area Inner() const; // inside the padding, from the lower left corner
  static float Own(const Rect& child, int axis) { return child.OwnLength(axis); }
  static float Grow(const Rect& child) { return child.grow_; }
  static bool Fits(const Rect& child, int axis) { return child.fit_[axis]; }
  static void Put(Rect& child, vec2 lowerLeft) { child.slot_ = lowerLeft; }

  float spacing_ = 0;
  vec4 padding_{0}; // left, top, right, bottom; one number for all
  TextAlign align_ = TextAlign::TopLeft;

private:
  uint32_t arranged_ = 0;
};

class Line : public Stack {
public:
  float Natural(int axis) const override;
  float ChildLength(const Rect& child, int axis) const override;
  FIELDS_AFTER(Stack, stretch_)

protected:
  Line(int along, TextAlign align) : along_(along) { align_ = align; }
  void Place(std::span<Rect* const> children) override;

private:
  struct Share {
    float growth = 0;    // what one share of growing gets
    float shrinking = 0; // the part that children as large as their content give up when there isn't enough room
    bool firm = false;   // texts of one line give up nothing, as others can
  };
  bool GivesWay(const Rect& child, bool firm) const;
  const Share& Shares() const;
  const int along_;
  bool stretch_ = false; // children are as wide as the column, as high as the row
  mutable Share share_;
  mutable uint32_t shareVersion_ = 0;
};

class Row : public Line {
public:
  Row() : Line(0, TextAlign::Left) {}
};

class Column : public Line {
public:
  Column() : Line(1, TextAlign::TopLeft) {}
};

// Cells of one size, filled row by row.
class Grid : public Stack {
public:
  float Natural(int axis) const override;
  float ChildLength(const Rect& child, int axis) const override;
  FIELDS_AFTER(Stack, cell_, columns_)

protected:
  void Place(std::span<Rect* const> children) override;

private:
  int Columns(size_t children) const;
  vec2 cell_{100};
  int columns_ = 0; // 0: as many as there is room for
};

} // namespace ember
