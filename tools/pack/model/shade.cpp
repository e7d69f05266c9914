/*
 * Casts rays through a model's own triangles, to darken corners that others close in and to drop
 * triangles that no outside view reaches. Both jobs first copy the triangles into a Tree, so they
 * can change or erase the originals while rays still meet the whole model. Shade averages how far
 * rays get from each corner, and DropUnseen asks whether a ray gets all the way out.
 * DropUnseenInParts runs the latter on one part at a time.
 */
#include "tools/pack/model/shade.h"
#include <tuple>

namespace ember::pack {
namespace {

constexpr int Rays = 40;
constexpr float Reach = 1.3f; // what is farther away shades nothing
constexpr float Floor = .2f;  // never black: light bounces

// Triangles in boxes in boxes, so that a ray meets few of them.
class Tree {
public:
  // Faces are kept as a corner and two edges, as Meet wants them. Build reorders them, so their
  // places no longer match those in `triangles`. Without triangles there are no boxes, and rays go
  // their full length.
  explicit Tree(const std::vector<Triangle>& triangles) {
    for (const Triangle& t : triangles)
      faces_.push_back({t.corners[0], t.corners[1] - t.corners[0], t.corners[2] - t.corners[0]});
    if (!faces_.empty()) Build(0, int(faces_.size()));
  }

  // How far the ray gets, at most `length`. Faces are drawn from their front only: with `drawn`, those that would not
  // be drawn for someone at the end of the ray are left out.
  float Cast(vec3 from, vec3 direction, float length, bool drawn = false) const {
    const vec3 inverse = 1.f / direction;
    // Boxes lie in the order parent, first half, second half. A hit steps to the next entry, which
    // is the first child or whatever follows a leaf; a miss jumps over all that the box holds. No
    // stack is needed.
    for (size_t i = 0; i < boxes_.size();) {
      const Node& node = boxes_[i];
      const vec3 a = (node.low - from) * inverse, b = (node.high - from) * inverse;
      const vec3 enter = glm::min(a, b), leave = glm::max(a, b);
      // Starting at 0 leaves out boxes behind the ray. Meet shortens `length` with each nearer
      // hit, so boxes beyond that hit are skipped too.
      const float first = std::max({enter.x, enter.y, enter.z, 0.f}), last = std::min({leave.x, leave.y, leave.z});
      if (!(first <= last && first < length)) {
        i = node.after;
        continue;
      }
      for (int face = node.first; face < node.first + node.count; ++face)
        Meet(faces_[size_t(face)], from, direction, length, drawn);
      ++i;
    }
    return length;
  }

private:
  struct Face {
    vec3 corner, u, v;
    vec3 Middle() const { return corner + (u + v) / 3.f; }
  };
  struct Node {
    vec3 low, high;
    int first, count; // of its faces; none in boxes that hold others
    size_t after;     // the next box for rays that miss this one
  };

  // Ten faces split into 5 and 5, then each into 2 and 3: seven boxes, where the root's `after` is
  // 7 and that of the first half is 4.
  void Build(int first, int count) {
    const size_t place = boxes_.size();
    vec3 low(1e9f), high(-1e9f);
    for (int i = first; i < first + count; ++i) {
      const Face& f = faces_[size_t(i)];
      for (vec3 p : {f.corner, f.corner + f.u, f.corner + f.v}) low = glm::min(low, p), high = glm::max(high, p);
    }
    const bool leaf = count <= 4;
    // The margin gives flat boxes some thickness. Boxes are found again by `place`, as the vector
    // may move while the children are added.
    boxes_.push_back({low - 1e-5f, high + 1e-5f, first, leaf ? count : 0, 0});
    if (!leaf) {
      const vec3 size = high - low;
      const int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : size.y > size.z ? 1 : 2;
      const auto begin = faces_.begin() + first;
      // Halving by count along the longest side ends even when all middles coincide.
      std::nth_element(begin, begin + count / 2, begin + count,
                       [=](const Face& a, const Face& b) { return a.Middle()[axis] < b.Middle()[axis]; });
      Build(first, count / 2);
      Build(first + count / 2, count - count / 2);
    }
    boxes_[place].after = boxes_.size();
  }

  static void Meet(const Face& face, vec3 from, vec3 direction, float& length, bool drawn) {
    const vec3 h = glm::cross(direction, face.v);
    const float determinant = glm::dot(face.u, h);
    // The determinant is near zero for rays along the face and for faces without area. It is
    // positive when the ray runs against the normal; someone at its far end would then see the
    // back.
    if (std::abs(determinant) < 1e-9f || (drawn && determinant > 0)) return;
    const vec3 s = from - face.corner, q = glm::cross(s, face.u);
    const float u = glm::dot(s, h) / determinant, v = glm::dot(direction, q) / determinant;
    if (u < 0 || v < 0 || u + v > 1) return;
    const float distance = glm::dot(face.v, q) / determinant;
    if (distance > 0 && distance < length) length = distance;
  }

  std::vector<Face> faces_;
  std::vector<Node> boxes_;
};

} // namespace

void Shade(std::vector<Triangle>& triangles, bool ground) {
  const Tree tree(triangles);
  std::map<std::array<long, 6>, float> known; // corners are shared
  for (Triangle& triangle : triangles)
    for (int k = 0; k < 3; ++k) {
      const vec3 corner = triangle.corners[k], up = triangle.normals[k];
      // Corners share a result when place and normal round alike. The normal belongs in the key
      // because the two sides of a sharp edge see different parts of the sky.
      const std::array<long, 6> key = {lround(corner.x * 300), lround(corner.y * 300), lround(corner.z * 300),
                                       lround(up.x * 9),       lround(up.y * 9),       lround(up.z * 9)};
      if (const auto found = known.find(key); found != known.end()) {
        triangle.shade[k] = found->second;
        continue;
      }
      const vec3 middle = (triangle.corners[0] + triangle.corners[1] + triangle.corners[2]) / 3.f;
      // Starting a little inside the triangle and above it keeps rays from meeting their own face
      // or starting within a neighbour at the edge.
      const vec3 from = glm::mix(corner, middle, .06f) + up * .012f;
      const vec3 u = glm::normalize(glm::cross(up, std::abs(up.y) > .9f ? vec3(1, 0, 0) : vec3(0, 1, 0)));
      const vec3 v = glm::cross(up, u);
      float open = 0;
      for (int ray = 0; ray < Rays; ++ray) { // denser towards the normal, as light falls in
        const float angle = float(ray) * 2.399963f, share = (float(ray) + .5f) / Rays, out = std::sqrt(share);
        const vec3 direction = u * (std::cos(angle) * out) + v * (std::sin(angle) * out) + up * std::sqrt(1 - share);
        float length = Reach;
        // The ground is y = 0. From a height of .5, a direction with y = -.5 meets it after 1,
        // which counts as 1 / 1.3 = .77 open.
        if (ground && direction.y < 0) length = std::min(length, std::max(from.y, 0.f) / -direction.y);
        open += tree.Cast(from, direction, length) / Reach;
      }
      // The power lifts the middle tones: half open gives .2 + .8 * .57 = .66, while fully open
      // stays 1.
      triangle.shade[k] = known[key] = Floor + (1 - Floor) * std::pow(open / Rays, .8f);
    }
}

void DropUnseen(std::vector<Triangle>& triangles, bool turns) {
  const Tree tree(triangles);
  constexpr float Far = 50;
  constexpr int Turns = 12;
  std::vector<float> heights = {24, 40, 55, 75}; // from the low sun, whose shadows need it, to the highest camera
  if (turns) heights.insert(heights.end(), {4, -16, -40, -65});
  std::vector<vec3> views;
  for (float height : heights)
    for (int i = 0; i < Turns; ++i) {
      // Each height starts its round at another angle, 9.6 degrees for 24 and 16 for 40, so the
      // views don't line up above each other.
      const float up = glm::radians(height), round = 6.2832f * (float(i) + height / 75) / Turns;
      views.push_back({std::cos(up) * std::cos(round), std::sin(up), std::cos(up) * std::sin(round)});
    }
  const auto seen = [&](const Triangle& triangle) {
    const vec3* c = triangle.corners;
    const vec3 middle = (c[0] + c[1] + c[2]) / 3.f, out = glm::normalize(glm::cross(c[1] - c[0], c[2] - c[0]));
    // One free view from one of four points is enough to keep a triangle that is partly covered.
    for (vec3 point : {middle, glm::mix(c[0], middle, .1f), glm::mix(c[1], middle, .1f), glm::mix(c[2], middle, .1f)})
      for (vec3 view : views)
        if (glm::dot(view, out) > 0 && tree.Cast(point + out * .002f, view, Far, true) == Far) return true;
    return false;
  };
  std::erase_if(triangles, [&](const Triangle& triangle) { return !seen(triangle); });
}

void DropUnseenInParts(std::vector<Triangle>& triangles) {
  // Each part gets a tree of its own, so no part hides another. The triangles come back sorted by
  // part.
  std::map<int, std::vector<Triangle>> parts;
  for (const Triangle& triangle : triangles) parts[triangle.part].push_back(triangle);
  triangles.clear();
  for (auto& [part, own] : parts) {
    DropUnseen(own, true);
    triangles.insert(triangles.end(), own.begin(), own.end());
  }
}

} // namespace ember::pack
