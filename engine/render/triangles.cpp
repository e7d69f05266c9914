#include "engine/render/triangles.h"

namespace ember {
namespace {

constexpr const char* VertexShader = R"(
layout(location = 0) in vec3 position; // x, y, w: depth doesn't matter
layout(location = 1) in vec2 spot;
layout(location = 2) in vec4 ink;
out vec2 uv;
out vec4 color;
void main() {
  gl_Position = vec4(position.xy, 0.0, position.z);
  uv = spot;
  color = ink;
})";

constexpr const char* FragmentShaders[] = {
    R"(
in vec4 color;
out vec4 result;
void main() { result = color; })",
    R"(
uniform sampler2D page;
in vec2 uv;
in vec4 color;
out vec4 result;
void main() { result = texture(page, uv) * color; })",
    R"(
uniform sampler2D page;
in vec2 uv;
in vec4 color;
out vec4 result;
void main() {
  result = texture(page, uv) * color;
  result.rgb = vec3(dot(result.rgb, vec3(0.2126, 0.7152, 0.0722)) * 0.75) + result.a * vec3(0.17, 0.19, 0.20);
})"};

} // namespace

Triangles::Triangles()
    : programs_{{"plain", VertexShader, FragmentShaders[0]},
                {"textured", VertexShader, FragmentShaders[1]},
                {"grey", VertexShader, FragmentShaders[2]}},
      layout_(gl::MakeVertexArray()), vertexBuffer_(gl::MakeBuffer()), indexBuffer_(gl::MakeBuffer()) {
  glBindVertexArray(layout_);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
  const auto field = [](unsigned place, int count, unsigned type, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
  };
  field(0, 3, GL_FLOAT, offsetof(Vertex, position));
  field(1, 2, GL_FLOAT, offsetof(Vertex, uv));
  field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
  glBindVertexArray(0);
}

void Triangles::AddEdge(const mat4& matrix, vec2 a, vec2 b) {
  const vec3 origin = WithoutDepth(matrix[3]), x = WithoutDepth(matrix[0]), y = WithoutDepth(matrix[1]);
  const float side = glm::dot(glm::cross(x, y), origin); // negative when seen from behind
  const vec3 edge = glm::cross(origin + x * a.x + y * a.y, origin + x * b.x + y * b.y) * (side < 0 ? -1.f : 1.f);
  const float length = glm::length(vec2(edge));
  edges_.push_back(side == 0 || length == 0 ? vec3(0, 0, -1) : edge / length);
}

void Triangles::AddEdges(const mat4& matrix, const Area& area) {
  const vec2 corners[] = {area.min, {area.max.x, area.min.y}, area.max, {area.min.x, area.max.y}};
  for (int i = 0; i < 4; ++i) AddEdge(matrix, corners[i], corners[(i + 1) % 4]);
}

bool Triangles::Sees(const mat4& matrix, const Area& area) const {
  vec3 corners[4];
  for (int i = 0; i < 4; ++i)
    corners[i] = WithoutDepth(matrix * vec4(i & 1 ? area.max.x : area.min.x, i & 2 ? area.max.y : area.min.y, 0, 1));
  const auto outside = [&](vec3 edge) {
    return std::all_of(std::begin(corners), std::end(corners), [&](vec3 corner) { return glm::dot(edge, corner) < 0; });
  };
  for (vec3 side : {vec3(1, 0, 1), vec3(-1, 0, 1), vec3(0, 1, 1), vec3(0, -1, 1)})
    if (outside(side)) return false;
  return std::none_of(edges_.begin(), edges_.end(), outside);
}

void Triangles::Add(Ink ink, unsigned texture, std::span<const Corner> polygon) {
  for (vec3 edge : edges_) {
    float lowest = 1, highest = -1;
    for (auto& corner : polygon) {
      const float distance = glm::dot(edge, corner.position);
      lowest = std::min(lowest, distance);
      highest = std::max(highest, distance);
    }
    if (highest <= 1e-6f) return;
    if (lowest >= -1e-6f) continue;
    std::vector<Corner>& cut = cut_[polygon.data() == cut_[0].data()];
    cut.clear();
    for (size_t i = 0; i < polygon.size(); ++i) {
      const Corner &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
      const float da = glm::dot(edge, a.position), db = glm::dot(edge, b.position);
      if (da >= 0) cut.push_back(a);
      if ((da < 0) != (db < 0)) {
        const float t = da / (da - db);
        cut.push_back({glm::mix(a.position, b.position, t), glm::mix(a.uv, b.uv, t), glm::mix(a.color, b.color, t)});
      }
    }
    polygon = cut;
  }
  if (ink == Ink::Plain) texture = 0;
  else lastTexture_ = texture;
  if (batches_.empty() || batches_.back().ink != ink || batches_.back().texture != texture)
    batches_.push_back({ink, texture, indices_.size()});
  const auto first = uint32_t(vertices_.size());
  for (auto& corner : polygon) {
    const vec4 color = glm::clamp(corner.color, 0.f, 1.f) * 255.f + 0.5f;
    vertices_.push_back(
        {corner.position, corner.uv, {uint8_t(color.r), uint8_t(color.g), uint8_t(color.b), uint8_t(color.a)}});
  }
  for (uint32_t i = 2; i < polygon.size(); ++i) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
}

void Triangles::Add(Ink ink, unsigned texture, const mat4& matrix, const Area& area, vec2 topLeft, vec2 bottomRight,
                    vec4 color) {
  const vec3 origin = WithoutDepth(matrix[3]), x = WithoutDepth(matrix[0]), y = WithoutDepth(matrix[1]);
  const vec3 left = origin + x * area.min.x, right = origin + x * area.max.x;
  const vec3 bottom = y * area.min.y, top = y * area.max.y;
  const Corner corners[] = {{left + bottom, {topLeft.x, bottomRight.y}, color},
                            {right + bottom, bottomRight, color},
                            {right + top, {bottomRight.x, topLeft.y}, color},
                            {left + top, topLeft, color}};
  Add(ink, texture, corners);
}

int Triangles::Draw() {
  const auto calls = int(batches_.size());
  if (calls == 0) return 0;
  glBindVertexArray(layout_);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(Vertex)), vertices_.data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices_.size() * sizeof(uint32_t)), indices_.data(),
               GL_STREAM_DRAW);
  glActiveTexture(GL_TEXTURE0);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  for (size_t i = 0; i < batches_.size(); ++i) {
    const Batch& batch = batches_[i];
    const size_t end = i + 1 < batches_.size() ? batches_[i + 1].first : indices_.size();
    programs_[int(batch.ink)].Use();
    if (batch.texture) glBindTexture(GL_TEXTURE_2D, batch.texture);
    glDrawElements(GL_TRIANGLES, GLsizei(end - batch.first), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(batch.first * sizeof(uint32_t)));
  }
  glDisable(GL_BLEND);
  glBindVertexArray(0);
  vertices_.clear();
  indices_.clear();
  batches_.clear();
  lastTexture_ = 0;
  return calls;
}

} // namespace ember
