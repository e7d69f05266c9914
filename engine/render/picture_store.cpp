/*
 * Keeps sprites and glyphs as pictures packed in the pages of an atlas and tells where each one
 * lies. Both Find methods look in a map first and report the page as used; on a miss they make the
 * texels, pack them and add an entry. When a picture doesn't fit, Pack has the owner draw what it
 * has gathered and tries once more. Entries vanish when the atlas empties their page, so a
 * returned pointer is good only until the next Find.
 */
#include "engine/render/picture_store.h"
#include "engine/content/sprite.h"
#include "engine/text/font_face.h"

namespace ember {
namespace {

// Half the size, each texel the mean of four.
std::vector<uint8_t> Halve(const std::vector<uint8_t>& from, ivec2& size) {
  // Rounds up, so 5 becomes 3 and 1 stays 1; the last column or row then counts twice in the mean.
  const ivec2 half = (size + 1) / 2;
  std::vector<uint8_t> to;
  to.reserve(size_t(half.x) * size_t(half.y) * 4);
  for (int y = 0; y < half.y; ++y)
    for (int x = 0; x < half.x; ++x)
      for (int channel = 0; channel < 4; ++channel) {
        const auto at = [&](int right, int down) {
          const int column = std::min(x * 2 + right, size.x - 1), row = std::min(y * 2 + down, size.y - 1);
          return int(from[size_t(row * size.x + column) * 4 + size_t(channel)]);
        };
        to.push_back(uint8_t((at(0, 0) + at(1, 0) + at(0, 1) + at(1, 1) + 2) / 4));
      }
  size = half;
  return to;
}

// The colour of a sliced sprite's middle when it has only one.
std::optional<vec4> PlainMiddle(const Sprite& sprite) {
  if (sprite.border == vec4(0)) return {};
  const ivec2 size = sprite.Texels();
  const ivec2 from(vec2(sprite.border.x, sprite.border.y) * sprite.density);
  const ivec2 to = size - ivec2(vec2(sprite.border.z, sprite.border.w) * sprite.density);
  const auto texel = [&](int x, int y) { return sprite.rgba.data() + size_t(y * size.x + x) * 4; };
  // Borders that meet leave no middle, and there would be no first texel to compare with.
  if (from.x >= to.x || from.y >= to.y) return {};
  const uint8_t* color = texel(from.x, from.y);
  for (int y = from.y; y < to.y; ++y)
    for (int x = from.x; x < to.x; ++x)
      if (!std::equal(color, color + 4, texel(x, y))) return {};
  return vec4(color[0], color[1], color[2], color[3]) / 255.f;
}

} // namespace

size_t PictureStore::Hash::operator()(const SpriteKey& key) const {
  return std::hash<const void*>()(key.sprite) * 31 + size_t(key.halvings);
}
size_t PictureStore::Hash::operator()(const GlyphKey& key) const {
  uint64_t hash = uint64_t(key.glyph) << 32 ^ uint64_t(key.size) << 12 ^ uint64_t(key.outline) << 4 ^
                  uint64_t(key.face) << 2 ^ uint64_t(key.shift);
  hash *= 0x9E3779B97F4A7C15;
  return hash ^ hash >> 32;
}

std::optional<Atlas::Place> PictureStore::Pack(const std::vector<uint8_t>& rgba, ivec2 size) {
  // Runs when a page is emptied: entries that still pointed there would show other pictures'
  // texels.
  const auto emptied = [this](int page) {
    std::erase_if(sprites_, [=](auto& entry) { return entry.second.place.page == page; });
    std::erase_if(glyphs_, [=](auto& entry) { return entry.second.place.page == page; });
  };
  if (auto place = atlas_.Add(rgba.data(), size, emptied)) return place;
  full_();
  return atlas_.Add(rgba.data(), size, emptied);
}

// Sprites that are drawn small are kept small too: they would flicker otherwise.
const StoredSprite* PictureStore::Find(const std::shared_ptr<const Sprite>& sprite, float texelsPerPixel) {
  // The small addition lets sizes just short of a power of two count as one: 1.95 texels a pixel
  // give one halving, 1.9 none.
  const int halvings = std::clamp(int(std::log2(std::max(texelsPerPixel, 1.f)) + 0.05f), 0, 5);
  const SpriteKey key{sprite.get(), halvings};
  if (auto found = sprites_.find(key); found != sprites_.end()) {
    atlas_.Use(found->second.place.page);
    return &found->second;
  }
  ivec2 size = sprite->Texels();
  // Must precede Halve and PlainMiddle, which index the texels by this size without a check.
  if (sprite->rgba.size() != size_t(size.x) * size_t(size.y) * 4) return nullptr;
  vec2 exact(size);
  std::vector<uint8_t> halved;
  for (int i = 0; i < halvings; ++i, exact *= 0.5f) halved = Halve(i == 0 ? sprite->rgba : halved, size);
  auto place = Pack(halvings == 0 ? sprite->rgba : halved, size);
  if (!place) return nullptr;
  // A width of 5 is halved to 3 texels but covers only 2.5, so the place ends at 2.5 / 3 of its
  // width.
  place->max = place->min + (place->max - place->min) * exact / vec2(size); // an odd size leaves half a texel over
  return &sprites_.emplace(key, StoredSprite{sprite, *place, PlainMiddle(*sprite)}).first->second;
}

const StoredGlyph* PictureStore::Find(const FontFace& face, const GlyphKey& key) {
  if (auto found = glyphs_.find(key); found != glyphs_.end()) {
    atlas_.Use(found->second.place.page);
    return &found->second;
  }
  const FontFace::Picture picture =
      face.Draw(key.glyph, float(key.size) / 64, float(key.shift) / 4, float(key.outline) / 64);
  // A glyph without coverage is stored too, with an empty box, so the font isn't asked again and
  // the painter skips it.
  StoredGlyph glyph;
  if (!picture.coverage.empty()) {
    std::vector<uint8_t> rgba;
    rgba.reserve(picture.coverage.size() * 4);
    // The same value in all four channels is white already multiplied by its alpha, ready to be
    // tinted.
    for (uint8_t coverage : picture.coverage) rgba.insert(rgba.end(), 4, coverage);
    const auto place = Pack(rgba, {picture.width, picture.height});
    if (!place) return nullptr;
    glyph = {*place, {{picture.left, picture.top - picture.height}, {picture.left + picture.width, picture.top}}};
  }
  return &glyphs_.emplace(key, glyph).first->second;
}

} // namespace ember
