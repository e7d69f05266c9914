/*
 * Thins the triangles of each shape by merging neighbouring corners, the least harmful pair first.
 * Surface welds corners into points and gathers the planes of the faces around each. Suggest rates
 * a merge by how far the new point would lie from the planes of both, and a queue hands out the
 * steps by that error until it exceeds the shift. Points and faces are emptied or marked as gone,
 * not removed, since steps and faces refer to them by index.
 */
#include "tools/pack/model/coarsen.h"
#include <queue>
#include <set>
#include <span>
#include <tuple>

namespace ember::pack {
namespace {

constexpr float Sharp = .4f; // cosine of the angle from which an edge stays one

// Faces that met at a point, and an ideal place for it: where the squares of the distances to them, each by its area,
// are least.
struct Planes {
  std::vector<glm::dvec4> all;
  glm::dmat3 squares{0};
  glm::dvec3 slope{0};
  double weight = 0;
  void Add(glm::dvec3 normal, glm::dvec3 on, double area) {
    const glm::dvec4 plane(normal, -glm::dot(normal, on));
    all.push_back(plane);
    // The sum of area * (normal * x + w)^2 is least where squares * x = -slope. Both are plain
    // sums, so merged points just add theirs.
    squares += area * glm::outerProduct(normal, normal);
    slope += area * plane.w * normal;
    weight += area;
  }
  void Add(const Planes& other) {
    // Planes known already are left out, or a flat area of many faces would drown the others in
    // the mean of Error.
    for (const glm::dvec4& plane : other.all)
      if (std::ranges::none_of(all, [&](auto& own) { return glm::distance(own, plane) < 1e-4; })) all.push_back(plane);
    squares += other.squares;
    slope += other.slope;
    weight += other.weight;
  }
  // How far they are from a point, as a mean that heeds the farthest.
  double Error(glm::dvec3 from) const {
    double farthest = 0, squares = 0;
    for (const glm::dvec4& plane : all) {
      const double distance = std::abs(glm::dot(plane, glm::dvec4(from, 1)));
      farthest = std::max(farthest, distance);
      squares += distance * distance;
    }
    // The mean alone would hide one far plane among many near ones: .06 from one and 0 from eight
    // others is a mean of .02, but half the farthest makes it .03.
    return std::max(std::sqrt(squares / double(std::max<size_t>(all.size(), 1))), farthest / 2);
  }
  glm::dvec3 Ideal(glm::dvec3 near) const { // pulled there where it is free
    // On a flat surface or along a straight edge the planes leave a direction free, and `squares`
    // alone has no inverse. The small pull settles that direction near the given point.
    const double pull = weight * 1e-3;
    return glm::inverse(squares + glm::dmat3(pull)) * (pull * near - slope);
  }
};

class Surface {
public:
  explicit Surface(std::span<const Triangle> triangles) {
    std::map<std::tuple<long, long, long, int>, int> known;
    for (const Triangle& triangle : triangles) {
      Face face{&triangle, {}};
      for (int k = 0; k < 3; ++k) {
        const vec3 p = triangle.corners[k];
        // Corners that round to the same 1/5000 of a unit become one point, but only within a
        // part, as parts can move against each other.
        const auto [found, fresh] = known.try_emplace(
            {lround(p.x * 5000), lround(p.y * 5000), lround(p.z * 5000), triangle.part}, int(points_.size()));
        if (fresh) points_.push_back({p});
        face.corners[k] = found->second;
      }
      if (face.corners[0] == face.corners[1] || face.corners[1] == face.corners[2] ||
          face.corners[2] == face.corners[0])
        continue;
      for (int corner : face.corners) points_[size_t(corner)].faces.insert(int(faces_.size()));
      faces_.push_back(face);
    }
  }

  void Merge(float shift) {
    // All planes must be there before the first Suggest, which bases its errors on them.
    for (size_t i = 0; i < faces_.size(); ++i) Measure(faces_[i]);
    for (size_t i = 0; i < faces_.size(); ++i)
      for (int k = 0; k < 3; ++k) Suggest(faces_[i].corners[k], faces_[i].corners[(k + 1) % 3]);
    while (!steps_.empty() && steps_.top().error <= shift) {
      // A copy, since Merge pushes new steps and so may move the queue's memory.
      const Step step = steps_.top();
      steps_.pop();
      const Point &a = points_[size_t(step.a)], &b = points_[size_t(step.b)];
      // Steps from before either point changed stay in the queue; their old turns tell them apart
      // here, and they are skipped.
      if (a.turn == step.turns[0] && b.turn == step.turns[1] && !Folds(a, b) && !Flips(step.a, step.b, step.to) &&
          !Flips(step.b, step.a, step.to))
        Merge(step);
    }
  }

  std::vector<Triangle> Triangles() const {
    std::vector<Triangle> all;
    for (const Face& face : faces_) {
      if (face.gone) continue;
      Triangle triangle = *face.from;
      const glm::dvec3 own = glm::normalize(Across(face));
      for (int k = 0; k < 3; ++k) {
        const Point& point = points_[size_t(face.corners[k])];
        glm::dvec3 soft(0);
        for (int other : point.faces) {
          const glm::dvec3 across = Across(faces_[size_t(other)]);
          // Faces up to about 66 degrees apart share a soft normal. The vectors are as long as the
          // faces are large, so large faces count for more.
          if (triangle.smooth || glm::dot(glm::normalize(across), own) > Sharp) soft += across;
        }
        triangle.corners[k] = vec3(point.place);
        triangle.normals[k] = vec3(glm::length(soft) > 1e-9 ? glm::normalize(soft) : own);
      }
      // Lets ToLevel share equal corners instead of taking Facets.
      triangle.smooth = true;
      all.push_back(triangle);
    }
    return all;
  }

private:
  struct Point {
    glm::dvec3 place;
    std::set<int> faces = {};
    Planes planes = {};
    int turn = 0; // grows when it moves
  };
  struct Face {
    const Triangle* from;
    int corners[3];
    bool gone = false;
  };
  struct Step {
    double error;
    int a, b, turns[2];
    glm::dvec3 to;
    bool operator<(const Step& other) const { return error > other.error; } // the least one first
  };

  glm::dvec3 Across(const Face& face) const { // as long as twice its area
    const glm::dvec3 a = points_[size_t(face.corners[0])].place;
    return glm::cross(points_[size_t(face.corners[1])].place - a, points_[size_t(face.corners[2])].place - a);
  }

  void Measure(const Face& face) {
    const glm::dvec3 across = Across(face);
    const double area = glm::length(across);
    if (area < 1e-12) return;
    for (int k = 0; k < 3; ++k) {
      Point &a = points_[size_t(face.corners[k])], &b = points_[size_t(face.corners[(k + 1) % 3])];
      a.planes.Add(across / area, a.place, area);
      const auto continues = [&](int other) { // a leaf's other side doesn't
        return b.faces.contains(other) && glm::dot(Across(faces_[size_t(other)]), across) > -.98 * area * area &&
               faces_[size_t(other)].from->name == face.from->name;
      };
      if (std::ranges::count_if(a.faces, continues) > 1) continue; // itself, and the next one
      // A rim, or a border between colours, gets a plane along the edge, upright on the face.
      // Without it a flat sheet could shrink at no cost, as its faces all lie in one plane.
      const glm::dvec3 along = b.place - a.place, out = glm::normalize(glm::cross(along, across));
      for (Point* end : {&a, &b}) end->planes.Add(out, a.place, glm::dot(along, along));
    }
  }

  void Suggest(int a, int b) {
    const Point &from = points_[size_t(a)], &into = points_[size_t(b)];
    const glm::dvec3 middle = (from.place + into.place) * .5;
    Planes planes = from.planes;
    planes.Add(into.planes);
    Step best{1e9, a, b, {from.turn, into.turn}, middle};
    for (glm::dvec3 to : {planes.Ideal(middle), middle, from.place, into.place})
      if (const double error = planes.Error(to); error < best.error) best.error = error, best.to = to;
    steps_.push(best);
  }

  // Whether faces would come to lie on one another: then what is thin would go, such as a tail.
  bool Folds(const Point& a, const Point& b) const {
    std::set<int> around[2];
    size_t shared = 0;
    for (int i : a.faces) shared += b.faces.contains(i);
    for (const Point* point : {&a, &b})
      for (int i : point->faces)
        for (int corner : faces_[size_t(i)].corners) around[point == &b].insert(corner);
    std::vector<int> both;
    std::ranges::set_intersection(around[0], around[1], std::back_inserter(both));
    // Where two faces share the edge, 4 common points are fine. On a three-sided tube the third
    // point of the ring is a fifth one, and merging would flatten the tube.
    return both.size() > shared + 2; // each face brings its third corner, and there are the two themselves
  }

  // Whether a face of `moved` that `other` isn't part of would turn over.
  bool Flips(int moved, int other, glm::dvec3 to) const {
    for (int i : points_[size_t(moved)].faces) {
      const Face& face = faces_[size_t(i)];
      if (std::ranges::find(face.corners, other) != std::end(face.corners)) continue;
      glm::dvec3 corners[3];
      for (int k = 0; k < 3; ++k) corners[k] = face.corners[k] == moved ? to : points_[size_t(face.corners[k])].place;
      const glm::dvec3 now = glm::cross(corners[1] - corners[0], corners[2] - corners[0]), before = Across(face);
      // Refuses turns of more than about 73 degrees, well before a face is upside down. For a face
      // that shrinks to nothing both sides of the first test are 0, so it needs the second.
      if (glm::dot(now, before) < .3 * glm::length(now) * glm::length(before) || glm::length(now) < 1e-9) return true;
    }
    return false;
  }

  void Merge(const Step& step) {
    Point &a = points_[size_t(step.a)], &b = points_[size_t(step.b)];
    // A copy, since erasing gone faces below changes `b.faces` itself.
    for (int i : std::set<int>(b.faces)) {
      Face& face = faces_[size_t(i)];
      if (a.faces.contains(i)) {
        face.gone = true;
        for (int corner : face.corners) points_[size_t(corner)].faces.erase(i);
        continue;
      }
      std::ranges::replace(face.corners, step.b, step.a);
      a.faces.insert(i);
    }
    b.faces.clear();
    ++b.turn;
    ++a.turn;
    a.place = step.to;
    // These planes come from the faces before any merge, so errors count from the first surface
    // and many small shifts can't add up unseen.
    a.planes.Add(b.planes);
    std::set<int> around;
    for (int i : a.faces)
      for (int corner : faces_[size_t(i)].corners) around.insert(corner);
    for (int other : around)
      if (other != step.a) Suggest(step.a, other);
  }

  std::vector<Point> points_;
  std::vector<Face> faces_;
  std::priority_queue<Step> steps_;
};

} // namespace

void Coarsen(std::vector<Triangle>& triangles, float shift) {
  // Shapes follow one another, each of one tone from afar.
  std::vector<Triangle> coarse;
  for (size_t first = 0, end; first < triangles.size(); first = end) {
    vec3 low(1e9f), high(-1e9f);
    for (end = first; end < triangles.size() && triangles[end].shape == triangles[first].shape; ++end) {
      triangles[end].tone = triangles[first].tone;
      for (vec3 p : triangles[end].corners) low = glm::min(low, p), high = glm::max(high, p);
    }
    Surface surface{std::span(triangles).subspan(first, end - first)};
    // A shape with a diagonal of .1 may shift by only .01; from .3 on, a shift of .03 holds in
    // full.
    surface.Merge(std::min(shift, .1f * glm::length(high - low))); // small ones are eyes and teeth: they stay
    const auto left = surface.Triangles();
    coarse.insert(coarse.end(), left.begin(), left.end());
  }
  // Each Surface points into the old triangles, so they are replaced only after the last one is
  // done.
  triangles = std::move(coarse);
}

} // namespace ember::pack
