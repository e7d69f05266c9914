/*
 * Builds the triangles of one shape from the numbers on its line. MakeShape finds the line's word
 * in the table of shapes and calls the Maker method listed there, which adds its faces to `made`
 * through Triangle, Quad or TwoSided. Higher levels give many shapes fewer faces, for views from
 * afar and for shadows. Some convex shapes add faces in any winding and let TurnOutward set it at
 * the end; the others must list their corners in the right order themselves. ShapeKeys tells which
 * keys each word accepts.
 */
#include "tools/pack/model/shapes.h"

namespace ember::pack {
namespace {

constexpr float Pi = 3.14159265f;

class Maker {
public:
  // Level 0 is the full shape, level 1 sets `far_`, and from level 2 `shadow_` is set as well.
  // `coarser_` reads `far_`, so it must stay declared after it. The line is held by reference and
  // must outlive the Maker.
  Maker(const Line& line, int level)
      : line_(line), size_(line.Vector("size", vec3(1))), far_(level > 0), shadow_(level > 1),
        coarser_(far_ && line.Has("smooth") ? 1 : 0) {}
  Triangles made;

  void Box();
  void Cylinder() { Cylinder(line_.Number("top", line_.Number("r", .5f))); }
  void Cone() { Cylinder(0); }
  void Lathe();
  void Ball() { Ball(-1); }
  void Dome() { Ball(-.05f); }
  void Tube();
  void Slab();
  void Leaf();
  void Blade();
  void Hull();
  void Sail();
  void Roof();

private:
  void Triangle(vec3 a, vec3 b, vec3 c) {
    // Shapes count on this: cone tips, fans that start at their own first corner and quads with a
    // repeated corner all yield triangles without area, which vanish here. `inside` gets one entry
    // for three corners, so both must grow together.
    if (glm::length(glm::cross(b - a, c - a)) < 1e-7f) return;
    made.corners.insert(made.corners.end(), {a, b, c});
    made.inside.push_back(inside_);
  }
  void Quad(vec3 a, vec3 b, vec3 c, vec3 d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
  }
  void TwoSided(vec3 a, vec3 b, vec3 c, vec3 d) {
    Quad(a, b, c, d);
    Quad(d, c, b, a);
  }
  // For convex shapes: turns every triangle away from a point inside.
  void TurnOutward(vec3 middle) {
    // The second vector is three times the way from `middle` to the triangle's centre; a normal
    // against it means the wrong winding. This goes over all of `made`, so it comes after the last
    // face.
    auto& v = made.corners;
    for (size_t i = 0; i < v.size(); i += 3)
      if (glm::dot(glm::cross(v[i + 1] - v[i], v[i + 2] - v[i]), v[i] + v[i + 1] + v[i + 2] - 3.f * middle) < 0)
        std::swap(v[i + 1], v[i + 2]);
  }
  static vec3 Round(int i, int sides) {
    // The half step turns flat sides, not corners, to the axes when there are four. The remainder
    // makes the last corner exactly the first, so the seam has no gap.
    const float angle = 2 * Pi * (float(i % sides) + .5f) / float(sides);
    return {std::cos(angle), 0, std::sin(angle)};
  }
  // Thin rounds need fewer sides from afar.
  int Sides(int given, float r) const { return far_ && r < .4f && given > 5 ? std::max(5, given * 3 / 4) : given; }
  void Cylinder(float top);
  void Ball(float lowest);

  const Line& line_;
  vec3 size_;
  bool far_, shadow_;
  int coarser_;
  // Copied to each triangle as it is made; Hull sets it for the inner planks and the deck.
  bool inside_ = false;
};

void Maker::Box() {
  const float bevel = line_.Number("bevel", 0);
  // One number tapers x and z alike, a second one is for z alone.
  const vec2 taper(line_.Number("taper", 1), line_.Number("taper", line_.Number("taper", 1), 1));
  // A corner, moved inwards by the bevel along all axes but one.
  const auto corner = [&](int x, int y, int z, int except) {
    vec3 p(x ? size_.x / 2 : -size_.x / 2, y ? size_.y : 0, z ? size_.z / 2 : -size_.z / 2);
    const vec3 inwards(x ? -bevel : bevel, y ? -bevel : bevel, z ? -bevel : bevel);
    for (int axis = 0; axis < 3; ++axis)
      if (axis != except) p[axis] += inwards[axis];
    // Taken after the bevel, so bevelled points get the taper of their true height: at .9 a taper
    // of .5 scales by .55.
    const float height = p.y / size_.y;
    return p * vec3(glm::mix(1.f, taper.x, height), 1, glm::mix(1.f, taper.y, height));
  };
  for (int e = 0; e < 2; ++e) {
    Quad(corner(e, 0, 0, 0), corner(e, 1, 0, 0), corner(e, 1, 1, 0), corner(e, 0, 1, 0));
    Quad(corner(0, e, 0, 1), corner(1, e, 0, 1), corner(1, e, 1, 1), corner(0, e, 1, 1));
    Quad(corner(0, 0, e, 2), corner(1, 0, e, 2), corner(1, 1, e, 2), corner(0, 1, e, 2));
  }
  // Twelve strips along the edges and eight triangles at the corners close the gaps between the
  // six shrunken sides.
  if (bevel > 0)
    for (int i = 0; i < 2; ++i)
      for (int j = 0; j < 2; ++j) {
        Quad(corner(i, j, 0, 0), corner(i, j, 1, 0), corner(i, j, 1, 1), corner(i, j, 0, 1));
        Quad(corner(i, 0, j, 0), corner(i, 1, j, 0), corner(i, 1, j, 2), corner(i, 0, j, 2));
        Quad(corner(0, i, j, 1), corner(1, i, j, 1), corner(1, i, j, 2), corner(0, i, j, 2));
        for (int k = 0; k < 2; ++k) Triangle(corner(i, j, k, 0), corner(i, j, k, 1), corner(i, j, k, 2));
      }
  TurnOutward({0, size_.y / 2, 0});
}

void Maker::Cylinder(float top) {
  const float r = line_.Number("r", .5f);
  const int sides = Sides(int(line_.Number("sides", 8)), r);
  const vec3 up(0, line_.Number("h", 1), 0);
  for (int i = 0; i < sides; ++i) {
    const vec3 a = Round(i, sides), b = Round(i + 1, sides);
    // With `top` 0 half of each quad and the whole upper fan have no area and are dropped: a cone
    // of 8 sides has 8 + 6 triangles, a cylinder 16 + 6 + 6.
    Quad(a * r, a * top + up, b * top + up, b * r);
    Triangle(Round(0, sides) * r, a * r, b * r); // the ends as fans from their first corner
    Triangle(Round(0, sides) * top + up, b * top + up, a * top + up);
  }
}

void Maker::Lathe() {
  const auto p = line_.Numbers("points"); // radius and height from bottom to top
  float widest = 0;
  for (size_t i = 0; i < p.size(); i += 2) widest = std::max(widest, p[i]);
  const int sides = Sides(int(line_.Number("sides", 8)), widest);
  for (int i = 0; i < sides; ++i) {
    const vec3 a = Round(i, sides), b = Round(i + 1, sides);
    // Six numbers are three points and make two bands. No ends are added, so the shape is closed
    // only where the outline starts and ends at radius 0. The winding follows from going upwards;
    // points listed downwards turn the faces inwards.
    for (size_t j = 0; j + 3 < p.size(); j += 2) {
      const vec3 low(0, p[j + 1], 0), high(0, p[j + 3], 0);
      Quad(a * p[j] + low, a * p[j + 2] + high, b * p[j + 2] + high, b * p[j] + low);
    }
  }
}

// `lowest` is a height on the unit sphere, before the radius: -1 cuts nothing, -.05 presses all
// below it into a flat floor. The floor lies just under the centre, so that TurnOutward can tell
// which way it faces.
void Maker::Ball(float lowest) {
  const vec3 radius = line_.Has("size") ? size_ * .5f : vec3(line_.Number("r", .5f));
  constexpr float G = 1.618034f; // an icosahedron, then each face in four
  static const vec3 Corners[] = {{-1, G, 0},  {1, G, 0},  {-1, -G, 0}, {1, -G, 0}, {0, -1, G},  {0, 1, G},
                                 {0, -1, -G}, {0, 1, -G}, {G, 0, -1},  {G, 0, 1},  {-G, 0, -1}, {-G, 0, 1}};
  static const int Faces[] = {0, 11, 5,  0, 5,  1, 0, 1, 7, 0, 7,  10, 0, 10, 11, 1, 5, 9, 5, 11,
                              4, 11, 10, 2, 10, 7, 6, 7, 1, 8, 3,  9,  4, 3,  4,  2, 3, 2, 6, 3,
                              6, 8,  3,  8, 9,  4, 9, 5, 2, 4, 11, 6,  2, 10, 8,  6, 7, 9, 8, 1};
  static const vec3 Poles[] = {{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}}; // an octahedron
  static const int PoleFaces[] = {2, 4, 0, 2, 0, 5, 2, 5, 1, 2, 1, 4, 3, 0, 4, 3, 5, 0, 3, 1, 5, 3, 4, 1};
  // From few faces to many: octahedron, icosahedron, and each again with every face in four.
  int step = 2 * int(line_.Number("detail", 1)) + 1;
  // Even steps start from the octahedron, odd ones from the icosahedron, and step / 2 is how often
  // faces are split. Detail 1 is step 3, or 80 faces. From afar a ball .5 wide goes to step 1 with
  // 20 faces, and for shadows to step 0 with 8. At level 1 larger balls keep their step unless
  // they are smooth.
  const float largest = 2 * std::max({radius.x, radius.y, radius.z});
  if (far_ && (coarser_ || shadow_ || largest < .65f))
    step = largest < (shadow_ ? .65f : .25f) ? 0 : std::max(step / 2, 1);
  std::vector<vec3> sphere;
  const float wider = step == 0 ? 1.15f : step == 2 ? 1.06f : 1; // or it would look thinner
  if (step % 2 == 0)
    for (int i : PoleFaces) sphere.push_back(Poles[i]);
  else
    for (int i : Faces) sphere.push_back(glm::normalize(Corners[i]));
  for (int i = 0; i < step / 2; ++i) {
    std::vector<vec3> finer;
    for (size_t i = 0; i < sphere.size(); i += 3) {
      const vec3 a = sphere[i], b = sphere[i + 1], c = sphere[i + 2];
      // The middles of the edges are pushed out onto the sphere; otherwise splitting would add
      // faces but no roundness.
      const vec3 x = glm::normalize(a + b), y = glm::normalize(b + c), z = glm::normalize(c + a);
      finer.insert(finer.end(), {a, x, z, x, b, y, z, y, c, x, y, z});
    }
    sphere = std::move(finer);
  }
  for (vec3& p : sphere) p *= wider;
  // This must follow the splitting, which would push flattened points back out to the sphere.
  for (vec3& p : sphere) p.y = std::max(p.y, lowest);
  for (size_t i = 0; i < sphere.size(); i += 3)
    Triangle(sphere[i] * radius, sphere[i + 1] * radius, sphere[i + 2] * radius);
  TurnOutward(vec3(0));
}

void Maker::Tube() {
  const auto p = line_.Numbers("points");
  const int count = int(p.size() / 3);
  const float first = line_.Number("r", .1f), last = line_.Number("r", first, 1);
  int sides = int(line_.Number("sides", 5)) - coarser_;
  // From afar tubes thinner than .06 at their thickest get three sides at most, others five, or
  // four for shadows.
  if (far_) sides = std::min(sides, std::max(first, last) < .06f ? 3 : shadow_ ? 4 : 5);
  // Clamping lets the first and last ring ask for a neighbour that isn't there; their direction is
  // then that of the single segment at that end.
  const auto point = [&](int i) {
    i = std::clamp(i, 0, count - 1);
    return vec3(p[3 * i], p[3 * i + 1], p[3 * i + 2]);
  };
  std::vector<std::vector<vec3>> rings;
  vec3 u(1, 0, 0);
  for (int i = 0; i < count; ++i) {
    const vec3 along = glm::normalize(point(i + 1) - point(i - 1));
    // The starting `u` must not run along the tube, or nothing would be left of it once the part
    // along the tube is taken out.
    if (i == 0 && std::abs(along.x) > .9f) u = vec3(0, 0, 1);
    // Each ring takes over `u` from the one before and only straightens it against the new
    // direction, so corner k stays in line and the tube doesn't twist.
    u = glm::normalize(u - along * glm::dot(u, along));
    const vec3 v = glm::cross(u, along);
    // The radius changes by point, not by distance. At least two points are needed, as one would
    // divide by zero.
    const float r = glm::mix(first, last, float(i) / float(count - 1));
    auto& ring = rings.emplace_back();
    for (int k = 0; k < sides; ++k) {
      const float angle = 2 * Pi * float(k) / float(sides);
      ring.push_back(point(i) + r * (std::cos(angle) * u + std::sin(angle) * v));
    }
  }
  for (int k = 0; k < sides; ++k) {
    const int l = (k + 1) % sides;
    // Three points with five sides give 20 triangles here and 3 for each end.
    for (int i = 0; i + 1 < count; ++i) Quad(rings[i][k], rings[i + 1][k], rings[i + 1][l], rings[i][l]);
    Triangle(rings.front()[0], rings.front()[k], rings.front()[l]); // the ends as fans from their first corner
    Triangle(rings.back()[0], rings.back()[l], rings.back()[k]);
  }
}

void Maker::Slab() {
  const auto p = line_.Numbers("points");
  const int count = int(p.size() / 2);
  const vec3 depth(0, 0, line_.Number("depth", .1f) / 2);
  vec3 middle(0);
  float area = 0;
  for (int i = 0; i < count; ++i) {
    const int j = (i + 1) % count;
    middle += vec3(p[2 * i], p[2 * i + 1], 0) / float(count);
    // Twice the signed area of the outline: 0 0, 1 0, 1 1 gives 1, and the same points the other
    // way round give -1. The sign lets outlines run either way, as a negative one swaps the ends
    // of every edge below.
    area += p[2 * i] * p[2 * j + 1] - p[2 * j] * p[2 * i + 1];
  }
  for (int i = 0; i < count; ++i) {
    const int j = (i + 1) % count;
    vec3 a(p[2 * i], p[2 * i + 1], 0), b(p[2 * j], p[2 * j + 1], 0);
    if (area < 0) std::swap(a, b);
    // Front and back are fans around the average of the points, so each edge must be in plain view
    // from there. A deeply bent outline would get overlapping faces.
    Triangle(middle + depth, a + depth, b + depth);
    Triangle(middle - depth, b - depth, a - depth);
    Quad(a + depth, a - depth, b - depth, b + depth);
  }
}

void Maker::Leaf() {
  const float length = size_.y, width = size_.x / 2, droop = line_.Number("droop", .3f),
              fold = line_.Number("fold", .3f);
  const int detail = int(line_.Number("detail", 4)), count = far_ ? std::min(detail, shadow_ ? 2 : 3) : detail;
  // The middle line starts at the origin, runs along +z and sinks ever faster: with length 1 and
  // droop .3 it ends at (0, -.3, .925).
  const auto keel = [&](float t) { return vec3(0, -droop * length * t * t, length * t * (1 - .25f * droop * t)); };
  // Half the width at `t`: about a third of `width` at the stem, all of it near t = .37, and a
  // twentieth at the tip. The offset of .05 keeps the stem from closing to a point.
  const auto half = [&](float t) { return width * std::sin(3.14f * std::pow(t * .93f + .05f, .75f)); };
  for (int i = 0; i < count; ++i) {
    const float a = float(i) / float(count), b = float(i + 1) / float(count);
    for (float side : {-1.f, 1.f})
      TwoSided(keel(a), keel(b), keel(b) + vec3(side * half(b), -fold * half(b), 0),
               keel(a) + vec3(side * half(a), -fold * half(a), 0));
  }
}

void Maker::Blade() {
  // The tip leans towards +z by `droop` times the height. The same triangle is added in both
  // windings so that it shows from both sides.
  const vec3 a(-size_.x / 2, 0, 0), b(size_.x / 2, 0, 0), tip(0, size_.y, line_.Number("droop", .3f) * size_.y);
  Triangle(a, b, tip);
  Triangle(b, a, tip);
}

void Maker::Sail() {
  const float belly = line_.Number("belly", .25f), taper = line_.Number("taper", 1);
  constexpr int Count = 4;
  const auto point = [&](int i, int j) {
    const float x = float(i) / Count, y = float(j) / Count;
    // The cloth bulges towards +z, most near the middle. The .2 keeps a fifth of the bulge at the
    // side edges, so they curve too. `taper` scales the width at the top only.
    return vec3((x - .5f) * size_.x * glm::mix(1.f, taper, y), y * size_.y,
                belly * (std::sin(3.14f * x) * .8f + .2f) * std::sin(3.14f * std::min(y * .85f + .1f, 1.f)));
  };
  for (int i = 0; i < Count; ++i)
    for (int j = 0; j < Count; ++j) TwoSided(point(i, j), point(i + 1, j), point(i + 1, j + 1), point(i, j + 1));
}

// Ribs from stern to bow (+z): keel, bilge, rail, inner rail, deck, and back on the other side.
void Maker::Hull() {
  const int count = int(line_.Number("detail", 9));
  const float deck = line_.Number("deck", size_.y * .7f), planks = std::min(.08f * size_.x, .12f);
  constexpr int Around = 9;
  std::vector<std::array<vec3, Around>> ribs;
  for (int i = 0; i <= count; ++i) {
    // From -1 at the stern to 1 at the bow; a detail of 9 gives ten ribs.
    const float q = 2 * float(i) / float(count) - 1;
    // The stern keeps .68 of the full width while the bow narrows to nothing, where the next line
    // leaves .02 so that the rib doesn't collapse.
    const float belly = q > 0 ? 1 - std::pow(q, 2.4f) : 1 - .32f * std::pow(-q, 2.5f);
    const float x = std::max(size_.x / 2 * belly, .02f);
    // The rail rises towards both ends, to 1.28 times the height at the stern and 1.336 at the
    // bow.
    const float rail = size_.y * (1 + .28f * q * q * (q > 0 ? 1.2f : 1.f));
    // The keel is level up to the middle, then climbs to half the height at the bow. The bilge
    // stays 28% of the way up from keel to rail.
    const float keel = size_.y * .5f * std::pow(std::max(q, 0.f), 4.f), bilge = keel + (rail - keel) * .28f;
    const float z = q * size_.z / 2, railZ = z + q * .04f * size_.z, inner = std::max(x - planks, .005f);
    // The deck follows half of the rail's rise but stays at least .02 below it.
    const float floor = std::min(deck + (rail - size_.y) * .5f, rail - .02f);
    // Half the width of the hull at deck height, interpolated between the same points as the outer
    // planks. With size 1 and the default deck, at q = 0 the floor is .7, the bilge .28 and the
    // rail 1: .5 * .883 = .44. The lower case is for decks below the bilge, and gives 0 where the
    // keel has risen above the deck.
    const float room = floor > bilge ? x * glm::mix(.72f, 1.f, (floor - bilge) / (rail - bilge))
                                     : .72f * x * std::max(floor - keel, 0.f) / std::max(bilge - keel, .01f);
    // `inner` is at least .005, which keeps the limits of the clamp in order.
    const float floorX = std::clamp(room - planks * .5f, .004f, inner); // the deck must fit inside the planks
    ribs.push_back({{{0, keel, z},
                     {x * .72f, bilge, z},
                     {x, rail, railZ},
                     {inner, rail, railZ},
                     {floorX, floor, z},
                     {-floorX, floor, z},
                     {-inner, rail, railZ},
                     {-x, rail, railZ},
                     {-x * .72f, bilge, z}}});
  }
  for (int i = 0; i < count; ++i)
    for (int k = 0; k < Around; ++k) {
      const int l = (k + 1) % Around;
      // Strips 3 to 5 run from the inner rail down to the deck, across it and up again. An open
      // hull leaves them out.
      inside_ = k >= 3 && k <= 5;
      if (inside_ && line_.Has("open")) continue;
      Quad(ribs[i][k], ribs[i][l], ribs[i + 1][l], ribs[i + 1][k]);
    }
  inside_ = false;
  // Each end needs only the five outer points. The repeated 1 makes the first quad a single
  // triangle, and the bow takes the corners backwards because it faces the other way.
  const auto close = [&](const std::array<vec3, Around>& r, bool bow) {
    const auto quad = [&](int a, int b, int c, int d) {
      bow ? Quad(r[d], r[c], r[b], r[a]) : Quad(r[a], r[b], r[c], r[d]);
    };
    quad(0, 8, 1, 1);
    quad(8, 7, 2, 1);
  };
  close(ribs.front(), false);
  close(ribs.back(), true);
}

void Maker::Roof() {
  // Half the length of the ridge. With hip 0 the end walls stand upright, with hip 1 the ridge
  // shrinks to a point and the roof is a pyramid.
  const float x = size_.x / 2, z = size_.z / 2, ridge = (1 - line_.Number("hip", 0)) * z;
  const vec3 a(-x, 0, -z), b(x, 0, -z), c(x, 0, z), d(-x, 0, z), back(0, size_.y, -ridge), front(0, size_.y, ridge);
  Quad(a, back, front, d);
  Quad(b, c, front, back);
  Triangle(d, front, c);
  Triangle(a, b, back);
  Quad(a, b, c, d);
  TurnOutward({0, size_.y * .3f, 0});
}

struct Shape {
  std::string_view word;
  // The type without arguments picks the public Cylinder over the private one that takes a radius.
  void (Maker::*make)();
  std::vector<Key> own;
};
constexpr int Many = 1000;
const std::vector<Shape> Shapes = {
    {"box", &Maker::Box, {{"size", 1, 3}, {"taper", 1, 2}, {"bevel", 1, 1}}},
    {"cyl", &Maker::Cylinder, {{"r", 1, 1}, {"h", 1, 1}, {"top", 1, 1}, {"sides", 1, 1}}},
    {"cone", &Maker::Cone, {{"r", 1, 1}, {"h", 1, 1}, {"sides", 1, 1}}},
    {"lathe", &Maker::Lathe, {{"points", 4, Many}, {"sides", 1, 1}}},
    {"ball", &Maker::Ball, {{"r", 1, 1}, {"size", 1, 3}, {"detail", 1, 1}}},
    {"dome", &Maker::Dome, {{"r", 1, 1}, {"size", 1, 3}, {"detail", 1, 1}}},
    {"tube", &Maker::Tube, {{"points", 6, Many}, {"r", 1, 2}, {"sides", 1, 1}}},
    {"slab", &Maker::Slab, {{"points", 6, Many}, {"depth", 1, 1}}},
    {"leaf", &Maker::Leaf, {{"size", 1, 2}, {"droop", 1, 1}, {"fold", 1, 1}, {"detail", 1, 1}}},
    {"blade", &Maker::Blade, {{"size", 1, 2}, {"droop", 1, 1}}},
    {"hull", &Maker::Hull, {{"size", 1, 3}, {"deck", 1, 1}, {"inside*", 1, 1}, {"open", 0, 0}, {"detail", 1, 1}}},
    {"sail", &Maker::Sail, {{"size", 1, 2}, {"belly", 1, 1}, {"taper", 1, 1}}},
    {"roof", &Maker::Roof, {{"size", 1, 3}, {"hip", 1, 1}}}};

const Shape* Find(std::string_view word) {
  for (const Shape& shape : Shapes)
    if (shape.word == word) return &shape;
  return nullptr;
}

} // namespace

const std::vector<Key> PlaceKeys = {{"at", 3, 3},      {"rot", 3, 3},    {"scale", 1, 3},
                                    {"mirror*", 1, 1}, {"repeat", 1, 4}, {"turn", 1, 1},
                                    {"ring", 1, 2},    {"arc", 1, 2},    {"wobble", 1, 1}};

bool IsShape(std::string_view word) { return Find(word) != nullptr; }

const std::vector<Key>* ShapeKeys(std::string_view word) {
  // Built at the first call and never changed, so the pointers given out stay valid. The
  // transparent comparison finds a string_view without making a string of it.
  static const auto all = [] {
    std::map<std::string, std::vector<Key>, std::less<>> keys;
    for (const Shape& shape : Shapes) {
      // A reference to the list in the map, so that the keys added below end up there.
      auto& of = keys[std::string(shape.word)] = shape.own;
      of.insert(of.end(), PlaceKeys.begin(), PlaceKeys.end());
      of.insert(of.end(),
                {{"jitter", 1, 1}, {"vary", 1, 1}, {"smooth", 0, 0}, {"near", 0, 0}, {"glow", 1, 1}, {"sway", 1, 1}});
    }
    return keys;
  }();
  const auto found = all.find(word);
  return found == all.end() ? nullptr : &found->second;
}

// The word must be one that IsShape knows, as the result of Find is used unchecked.
Triangles MakeShape(const Line& line, int level) {
  Maker maker(line, level);
  (maker.*Find(line.word)->make)();
  return std::move(maker.made);
}

} // namespace ember::pack
