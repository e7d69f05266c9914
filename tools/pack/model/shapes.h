// The shapes of the model language as triangles.
#pragma once
#include "tools/pack/lines.h"

namespace ember::pack {

struct Triangles {
  std::vector<vec3> corners; // three each, seen against the clock from outside
  std::vector<bool> inside;  // one each: painted with the `inside` colour
};

// Whether the word is a shape; the keys that it knows are in the vocabulary.
bool IsShape(std::string_view word);
const std::vector<Key>* ShapeKeys(std::string_view word);
// Keys that say where a thing stands, and how often; groups and used models have them, too.
extern const std::vector<Key> PlaceKeys;

// For one of Mesh::levels: from afar, smooth and small rounds get by with a quarter of their triangles, and shadows
// need only the outline.
Triangles MakeShape(const Line& line, int level);

} // namespace ember::pack
