// A model's text as triangles, with its parts, clips and anchors.
#pragma once
#include "engine/render/mesh.h"
#include "tools/pack/lines.h"

namespace ember::pack {

struct Triangle {
  vec3 corners[3], normals[3];
  float shade[3] = {1, 1, 1};
  int name = 0; // of its colour
  float tone = 1, glow = 0, sway = 0;
  int part = 0, shape = 0; // which of the model's
  bool smooth = false;
};

struct Built {
  std::vector<Triangle> triangles;
  Mesh mesh;          // everything but the triangles
  bool sheer = false; // one sees through it
};

struct Palette {
  std::vector<std::pair<std::string, vec3>> colors; // sRGB, 0 to 1
  int Find(std::string_view name) const;            // -1: none
};
Palette ParsePalette(std::string_view text, std::string_view file, const Complain& complain);

// Finds the `model` block of this name; null when there is none.
using FindModel = std::function<const Line*(const std::string& name)>;

std::vector<Line> ParseModels(std::string_view text, std::string_view file, const Complain& complain);

// For one of Mesh::levels.
Built BuildModel(const Line& model, const Palette& palette, const FindModel& find, int level, const Complain& complain);

} // namespace ember::pack
