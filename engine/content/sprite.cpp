#include "engine/content/sprite.h"
#include <cstring>

namespace ember {
namespace {
struct Head {
  int width, height;
  float border[4], density;
};
} // namespace

std::string Pack(const Sprite& sprite) {
  const Head head{sprite.width,
                  sprite.height,
                  {sprite.border.x, sprite.border.y, sprite.border.z, sprite.border.w},
                  sprite.density};
  std::string bytes(reinterpret_cast<const char*>(&head), sizeof head);
  bytes.append(reinterpret_cast<const char*>(sprite.rgba.data()), sprite.rgba.size());
  return bytes;
}

std::shared_ptr<const Sprite> UnpackSprite(std::string_view bytes) {
  Head head;
  if (bytes.size() < sizeof head) return nullptr;
  std::memcpy(&head, bytes.data(), sizeof head);
  bytes.remove_prefix(sizeof head);
  const auto sane = [](float size) { return size > 0 && size <= 8192; };
  if (head.width <= 0 || !sane(float(head.width) * head.density) || !sane(float(head.height) * head.density))
    return nullptr;
  auto sprite = std::make_shared<Sprite>();
  sprite->width = head.width;
  sprite->height = head.height;
  sprite->border = {head.border[0], head.border[1], head.border[2], head.border[3]};
  sprite->density = head.density;
  const ivec2 texels = sprite->Texels();
  if (bytes.size() != size_t(texels.x) * size_t(texels.y) * 4) return nullptr;
  const auto* texel = reinterpret_cast<const uint8_t*>(bytes.data()); // bytes of its own kind are copied at once
  sprite->rgba.assign(texel, texel + bytes.size());
  return sprite;
}

} // namespace ember
