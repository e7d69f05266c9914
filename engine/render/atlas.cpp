/*
 * Packs many small images into a few large textures. Add looks for room page by page, and when
 * there is none it empties the page that has gone unused longest, telling the caller first. Each
 * page remembers the turn of its last use, so those needed in the present turn are kept; callers
 * must report with Use what they draw again.
 */
#include "engine/render/atlas.h"
#include "engine/render/gl.h"
#include <cstring>
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>
#pragma GCC diagnostic pop

namespace ember {
namespace {

// Green and alpha stay, the outer two change places: 0xFF112233 becomes 0xFF332211.
uint32_t SwapRedAndBlue(uint32_t color) { return (color & 0xFF00FF00) | (color & 0xFF) << 16 | (color >> 16 & 0xFF); }

} // namespace

struct Atlas::Page {
  gl::Handle texture;
  int64_t used = 0; // in which turn
  // The packer keeps pointers into itself and into the nodes, so a page must not move in memory;
  // Atlas holds each by a pointer of its own. One node for each column is what the packer needs to
  // use the full width.
  stbrp_context packer;
  std::vector<stbrp_node> nodes = std::vector<stbrp_node>(PageSize);
};

// All pages at once, while the game starts: making one takes longer than a frame may.
Atlas::Atlas() : blueFirst_(gl::HasBlueFirst()) {
  while (pages_.size() < MostPages) AddPage();
}
Atlas::~Atlas() = default;

void Atlas::AddPage() {
  pages_.push_back(std::make_unique<Page>());
  GLuint texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  pages_.back()->texture = gl::Handle(texture, [](GLuint id) { glDeleteTextures(1, &id); });
  glTexStorage2D(GL_TEXTURE_2D, 1, blueFirst_ ? gl::BlueFirstStored : GL_RGBA8, PageSize, PageSize);
  for (auto filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
  for (auto wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
  Clear(int(pages_.size()) - 1);
}

void Atlas::Clear(int index) {
  Page& page = *pages_[size_t(index)];
  stbrp_init_target(&page.packer, PageSize, PageSize, page.nodes.data(), PageSize);
  // The first packed thing is a white spot in the corner.
  stbrp_rect white{0, 4, 4, 0, 0, 0};
  stbrp_pack_rects(&page.packer, &white, 1);
  const std::vector<uint8_t> pixels(4 * 4 * 4, 255);
  glBindTexture(GL_TEXTURE_2D, page.texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, white.x, white.y, 4, 4, blueFirst_ ? gl::BlueFirst : GL_RGBA, GL_UNSIGNED_BYTE,
                  pixels.data());
}

bool Atlas::Pack(int index, ivec2 size, ivec2& at) {
  stbrp_rect wanted{0, size.x, size.y, 0, 0, 0};
  if (!stbrp_pack_rects(&pages_[size_t(index)]->packer, &wanted, 1)) return false;
  at = {wanted.x, wanted.y};
  return true;
}

std::optional<Atlas::Place> Atlas::Add(const uint8_t* rgba, ivec2 size, const std::function<void(int page)>& emptied) {
  const ivec2 rimmed = size + 2;
  // Four rows are left for the white spot. Whatever passes this test fits an emptied page, so the
  // last Pack below can't fail.
  if (size.x <= 0 || size.y <= 0 || rimmed.x > PageSize || rimmed.y > PageSize - 4) return {};
  ivec2 at(0);
  int page = 0;
  while (page < MostPages && !Pack(page, rimmed, at)) ++page;
  if (page == MostPages) {
    const auto oldest =
        std::min_element(pages_.begin(), pages_.end(), [](auto& a, auto& b) { return a->used < b->used; });
    // If even the oldest was used in this turn, all were, and emptying one would spoil what is
    // still to be drawn.
    if ((*oldest)->used == turn_) return {};
    page = int(oldest - pages_.begin());
    // Before the page is cleared and filled anew, so the caller can forget its places there.
    emptied(page);
    Clear(page);
    Pack(page, rimmed, at);
  }

  const size_t texels = size_t(rimmed.x) * size_t(rimmed.y);
  if (pixels_.size() < texels) pixels_.resize(texels);
  // The rim repeats the nearest edge texels, so that linear filtering doesn't mix in a neighbour.
  // An image of two rows becomes four, taken from rows 0, 0, 1, 1.
  for (int y = 0; y < rimmed.y; ++y) {
    uint32_t* row = pixels_.data() + size_t(y) * size_t(rimmed.x);
    const uint8_t* from = rgba + size_t(std::clamp(y - 1, 0, size.y - 1)) * size_t(size.x) * 4;
    std::memcpy(row + 1, from, size_t(size.x) * 4);
    if (blueFirst_) std::transform(row + 1, row + 1 + size.x, row + 1, SwapRedAndBlue);
    // After the swap, so that the rim gets its colours in the same order.
    row[0] = row[1];
    row[rimmed.x - 1] = row[rimmed.x - 2];
  }
  glBindTexture(GL_TEXTURE_2D, pages_[size_t(page)]->texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, rimmed.x, rimmed.y, blueFirst_ ? gl::BlueFirst : GL_RGBA,
                  GL_UNSIGNED_BYTE, pixels_.data());
  Use(page);
  // The rim is left out: an image of 30 x 30 packed at 4,0 spans the texels from 5,1 to 35,31.
  return Place{page, vec2(at + 1) / float(PageSize), vec2(at + 1 + size) / float(PageSize)};
}

void Atlas::Use(int page) { pages_[size_t(page)]->used = turn_; }
unsigned Atlas::Texture(int page) const { return pages_[size_t(page)]->texture; }

} // namespace ember
