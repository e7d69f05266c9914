// A few large textures into which small pictures are packed as they are needed, so that most of a screen can be drawn
// in one call.
#pragma once
#include "engine/core/maths.h"
#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace ember {

class Atlas {
public:
  static constexpr int PageSize = 2048, MostPages = 4;

  Atlas();
  ~Atlas();
  Atlas(const Atlas&) = delete;

  struct Place {
    int page = 0;
    vec2 min{0}, max{0}; // 0 to 1 over the page, from its first row
  };
  // Packs a picture (premultiplied, four bytes a pixel) with a rim of its own edge. None when all pages are full of
  // things used in this turn. `emptied` hears of a page whose content was given up to make room.
  std::optional<Place> Add(const uint8_t* rgba, ivec2 size, const std::function<void(int page)>& emptied);

  // What is used in a turn stays until the next one.
  void Use(int page);
  void NextTurn() { ++turn_; }

  static vec2 White() { return vec2(2.f / PageSize); } // a white spot on every page
  unsigned Texture(int page) const;

private:
  struct Page;
  void AddPage();
  bool Pack(int page, ivec2 size, ivec2& at);
  void Clear(int page);
  std::vector<std::unique_ptr<Page>> pages_;
  std::vector<uint32_t> pixels_; // on their way to a page; kept, because fresh memory is slow
  int64_t turn_ = 1;
  bool blueFirst_;
};

} // namespace ember
