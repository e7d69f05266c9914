#include "engine/render/terrain.h"

namespace ember {

void Terrain::AddTile(const Box& box, std::span<const GroundVertex> vertices, std::span<const uint16_t> triangles) {
  if (!gl::Ready()) return;
  Tile& tile = tiles.emplace_back();
  tile.box = box;
  tile.count = int(triangles.size());
  tile.array = gl::MakeVertexArray();
  tile.vertices = gl::MakeBuffer();
  tile.triangles = gl::MakeBuffer();
  glBindVertexArray(tile.array);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, tile.triangles);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size_bytes()), triangles.data(), GL_STATIC_DRAW);
  glBindBuffer(GL_ARRAY_BUFFER, tile.vertices);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size_bytes()), vertices.data(), GL_STATIC_DRAW);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(GroundVertex), nullptr);
  glVertexAttribPointer(1, 3, GL_BYTE, GL_TRUE, sizeof(GroundVertex), reinterpret_cast<void*>(sizeof(vec3)));
  glEnableVertexAttribArray(0);
  glEnableVertexAttribArray(1);
  glBindVertexArray(0);
}

} // namespace ember
