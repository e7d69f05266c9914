// What the painter has drawn once waits in the pages of an atlas to be drawn again: sprites, and glyphs of fonts.
#pragma once
#include "engine/core/area.h"
#include "engine/render/atlas.h"
#include <unordered_map>

namespace ember {

struct Sprite;
class FontFace;

struct StoredSprite {
  std::weak_ptr<const Sprite> sprite; // keeps its address from being used again
  Atlas::Place place;
  std::optional<vec4> middle; // its colour, when a sliced sprite's middle has only one
};

struct GlyphKey {
  int face;
  uint32_t glyph;
  int size, outline; // 1/64 pixels
  int shift;         // quarters of a pixel to the right
  bool operator==(const GlyphKey&) const = default;
};
struct StoredGlyph {
  Atlas::Place place;
  Area box; // in pixels, from its origin; empty for a space
};

class PictureStore {
public:
  // `full`: whatever waits for the pages is drawn now, and NextTurn called.
  explicit PictureStore(std::function<void()> full) : full_(std::move(full)) {}

  // Null for what can't be drawn. What they find stays until the next turn.
  const StoredSprite* Find(const std::shared_ptr<const Sprite>& sprite, float texelsPerPixel);
  const StoredGlyph* Find(const FontFace& face, const GlyphKey& key);

  void NextTurn() { atlas_.NextTurn(); }
  unsigned Texture(int page) const { return atlas_.Texture(page); }

private:
  struct SpriteKey {
    const Sprite* sprite;
    int halvings;
    bool operator==(const SpriteKey&) const = default;
  };
  struct Hash {
    size_t operator()(const SpriteKey& key) const;
    size_t operator()(const GlyphKey& key) const;
  };
  std::optional<Atlas::Place> Pack(const std::vector<uint8_t>& rgba, ivec2 size);

  Atlas atlas_;
  std::function<void()> full_;
  std::unordered_map<SpriteKey, StoredSprite, Hash> sprites_;
  std::unordered_map<GlyphKey, StoredGlyph, Hash> glyphs_;
};

} // namespace ember
