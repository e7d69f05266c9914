#include "tools/pack/ground/land.h"
#include "tools/pack/tree.h"

namespace ember::pack {
namespace {

constexpr int Texels = 24, Largest = 2048; // a unit; across

using glm::mix;

vec3 Hex(uint32_t rgb) { return vec3(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255) / 255.f; }

struct Paints {
  vec3 sand, grass, soil, warmRock, rock;
  vec3 wetSand = Hex(0xd3b07a), lightGrass = Hex(0xa8cc58), darkGrass = Hex(0x7dad45), rim = Hex(0x7aa845),
       dirt = Hex(0xe2c184), furrow = Hex(0xa06c49), bed = Hex(0x8fc7a8);

  vec3* Find(std::string_view name) {
    const std::pair<std::string_view, vec3*> all[] = {{"sand", &sand},
                                                      {"wet_sand", &wetSand},
                                                      {"grass", &grass},
                                                      {"light_grass", &lightGrass},
                                                      {"dark_grass", &darkGrass},
                                                      {"rim", &rim},
                                                      {"path", &dirt},
                                                      {"soil", &soil},
                                                      {"furrow", &furrow},
                                                      {"seabed", &bed},
                                                      {"rock", &rock},
                                                      {"rock_warm", &warmRock}};
    for (auto& [known, color] : all)
      if (known == name) return color;
    return nullptr;
  }
};

vec3 PaintAt(const Land& land, const Paints& paints, vec2 p) {
  const float shore = land.Shore(p);
  if (shore < -1.3f) return paints.bed;
  constexpr float Edge = .05f;
  const float rough = RoughNoise(p * 1.3f), fine = Noise(p * 3.1f);
  const float grass = shore - 1.85f + (rough - .5f) * .9f;
  vec3 c = mix(paints.wetSand, paints.sand, Step(.18f, .55f, shore + (fine - .5f) * .2f));
  c *= .985f + .03f * fine;
  c = mix(paints.bed, c, Step(-1.2f, 0.f, shore));
  if (grass > -.2f) { // two-tone patches with crisp edges
    vec3 g = mix(paints.grass, paints.lightGrass, Step(-Edge, Edge, RoughNoise(p * .55f + 7.f) - .53f));
    g = mix(g, paints.darkGrass, Step(-Edge, Edge, RoughNoise(p * .7f + 31.f) - .6f));
    g *= .975f + .05f * Noise(p * 9.f);
    c = mix(c, mix(paints.rim, g, Step(.1f, .16f, grass)), Step(-.03f, .03f, grass));
  }
  if (grass > 0) {
    const float path = land.Path(p) + (rough - .5f) * .55f + (fine - .5f) * .12f;
    c = mix(c, paints.rim, Step(.13f, .09f, path) * .7f);
    c = mix(c, paints.dirt * (.97f + .05f * fine), Step(.03f, -.03f, path));
  }
  const float field = land.Field(p) + (fine - .5f) * .08f;
  c = mix(c, paints.rim * .9f, Step(.12f, .07f, field));
  c = mix(c, mix(paints.soil, paints.furrow, Step(-.3f, .3f, std::sin(p.x * 15.f))), Step(.03f, -.03f, field));
  if (shore > 2.1f) {
    const float height = land.Height(p);
    const float slope =
        glm::length(vec2(land.Height(p + vec2(.12f, 0)) - height, land.Height(p + vec2(0, .12f)) - height)) / .12f;
    c = mix(c, mix(paints.warmRock, paints.rock, Step(.4f, .6f, fine)), Step(.55f, .8f, slope));
  }
  return c;
}

} // namespace

void PaintGround(Island& island, const Land& land, const std::vector<Line>& lines, const FindColor& color,
                 const Complain& complain) {
  Paints paints{color("sand"), color("grass"), color("soil"), color("rock_warm"), color("rock")};
  for (const Line& line : lines)
    if (line.word == "color" && line.words.size() > 1) {
      if (vec3* found = paints.Find(line.what)) *found = color(line.words[1]);
      else complain(line.place, "the ground has no `" + line.what + "`");
    }
  const int size = island.paintSize = std::min(int(island.size) * Texels, Largest);
  island.paint.resize(size_t(size) * size_t(size) * 4);
  Parallel(size_t(size), [&](size_t y) {
    for (int x = 0; x < size; ++x) {
      const vec3 c = PaintAt(land, paints, TexelAt(island, x, int(y), size));
      char* texel = &island.paint[(y * size_t(size) + size_t(x)) * 4];
      for (int i = 0; i < 3; ++i) texel[i] = ToByte(c[i]);
      texel[3] = char(255);
    }
  });
}

} // namespace ember::pack
