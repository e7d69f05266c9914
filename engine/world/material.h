// Named parameters of how something is drawn. Names that a shader doesn't know are accepted and ignored.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/maths.h"
#include "engine/render/gl.h"
#include <span>

namespace ember {

// A picture made at run time, such as the fog's. Replaced as a whole, on rare events.
class Picture {
public:
  // Four bytes a texel, first row first.
  void Set(ivec2 size, std::span<const uint8_t> rgba);
  ivec2 Size() const { return size_; }
  vec4 At(ivec2 texel) const;         // 0 to 1; clamped to the edges
  const gl::Texture& Texture() const; // uploaded when it is needed

private:
  ivec2 size_{0};
  std::vector<uint8_t> rgba_;
  mutable gl::Texture texture_;
  mutable bool changed_ = false;
};

class Material {
public:
  std::string name = "simple"; // tells what may be tinted
  // Exchanges the model's own colours by name, such as {fur: fur_gold}.
  OrderedMap<std::string, std::string> paint;

  void Set(std::string_view parameter, vec4 value); // colours, too
  void Set(std::string_view parameter, float value) { Set(parameter, vec4(value, 0, 0, 0)); }
  void Set(std::string_view parameter, int value) { Set(parameter, float(value)); }
  void Set(std::string_view parameter, std::shared_ptr<const Picture> picture);

  vec4 Color(std::string_view parameter, vec4 otherwise = vec4(0)) const;
  float Float(std::string_view parameter, float otherwise = 0) const { return Color(parameter, vec4(otherwise)).x; }
  std::shared_ptr<const Picture> GetPicture(std::string_view parameter) const;

  // Takes over every parameter of the other; the name stays.
  void CopyFrom(const Material& other);

  // Grows with each change.
  int Version() const { return version_; }

  FIELDS(name, paint)

private:
  OrderedMap<std::string, vec4> values_;
  std::vector<std::pair<std::string, std::shared_ptr<const Picture>>> pictures_;
  int version_ = 0;
};

// What models have unless they are given another.
const std::shared_ptr<Material>& PlainMaterial();
// A material from the content, such as "Material/hair_red". Null when there is none.
std::shared_ptr<Material> LoadMaterial(const std::string& name);

} // namespace ember
