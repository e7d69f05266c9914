/*
 * Keeps pictures and named parameters for drawing. A picture holds its bytes until Texture is
 * asked for and uploads them then; a material counts its version up with each Set, so that users
 * can tell that something changed.
 */
#include "engine/world/material.h"
#include "engine/content/content.h"
#include "engine/core/save_graph.h"

namespace ember {

// The bytes must be four for each texel of size, since At and the upload go by size alone.
void Picture::Set(ivec2 size, std::span<const uint8_t> rgba) {
  size_ = size;
  rgba_.assign(rgba.begin(), rgba.end());
  changed_ = true;
}
vec4 Picture::At(ivec2 texel) const {
  if (rgba_.empty()) return vec4(0);
  texel = glm::clamp(texel, ivec2(0), size_ - 1);
  const uint8_t* at = &rgba_[size_t(texel.y * size_.x + texel.x) * 4];
  return vec4(at[0], at[1], at[2], at[3]) / 255.f;
}
const gl::Texture& Picture::Texture() const {
  // The flag is cleared first, so one Set costs one upload; a texture of the same size is reused.
  if (std::exchange(changed_, false)) {
    if (texture_.Size() == size_) texture_.Replace(ivec2(0), size_, rgba_.data());
    else texture_ = gl::Texture(size_, rgba_.data());
  }
  return texture_;
}

void Material::Set(std::string_view parameter, vec4 value) {
  values_.Set(std::string(parameter), value);
  ++version_;
}
void Material::Set(std::string_view parameter, std::shared_ptr<const Picture> picture) {
  // Removing the old entry keeps one picture for each name.
  std::erase_if(pictures_, [&](auto& entry) { return entry.first == parameter; });
  pictures_.emplace_back(parameter, std::move(picture));
  ++version_;
}
vec4 Material::Color(std::string_view parameter, vec4 otherwise) const {
  return values_.Get(std::string(parameter), otherwise);
}
std::shared_ptr<const Picture> Material::GetPicture(std::string_view parameter) const {
  for (auto& [name, picture] : pictures_)
    if (name == parameter) return picture;
  return nullptr;
}

// Merges: what only this material has stays.
void Material::CopyFrom(const Material& other) {
  for (auto& [name, value] : other.values_) values_.Set(name, value);
  for (auto& [name, picture] : other.pictures_) Set(name, picture);
  for (auto& [color, with] : other.paint) paint.Set(color, with);
  ++version_;
}

// One object for all who use it, so a change would show on each of them. Model copies it before it
// tints.
const std::shared_ptr<Material>& PlainMaterial() {
  static const auto plain = std::make_shared<Material>();
  return plain;
}

std::shared_ptr<Material> LoadMaterial(const std::string& name) {
  const auto bytes = Use<Content>().Resource(name + ".material");
  std::shared_ptr<Material> material = bytes ? GraphFromBytes<Material>(*bytes) : nullptr;
  // "Material/hair_red" becomes "hair_red". Without a slash, npos + 1 wraps to 0 and the whole
  // name stays.
  if (material) material->name = name.substr(name.rfind('/') + 1);
  return material;
}

} // namespace ember
