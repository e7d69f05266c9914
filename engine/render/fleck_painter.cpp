#include "engine/render/fleck_painter.h"
#include "engine/render/world_shaders.h"

namespace ember {

FleckPainter::FleckPainter()
    : program_(WorldProgram("flecks", "", {shaders::FleckVertex}, {shaders::FleckFragment})),
      sheet_(FleckSheetSize(), FleckSheet().data()) {
  constexpr vec2 Corners[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, -1}, {1, 1}, {-1, 1}};
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  glBufferData(GL_ARRAY_BUFFER, sizeof Corners, Corners, GL_STATIC_DRAW);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 0, nullptr);
  glBindBuffer(GL_ARRAY_BUFFER, data_);
  const auto attribute = [](GLuint place, int size, size_t offset) {
    glVertexAttribPointer(place, size, GL_FLOAT, GL_FALSE, sizeof(Fleck), reinterpret_cast<void*>(offset));
    glVertexAttribDivisor(place, 1);
  };
  attribute(1, 4, offsetof(Fleck, place));
  attribute(2, 4, offsetof(Fleck, color));
  attribute(3, 4, offsetof(Fleck, turn));
  for (GLuint i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
}

void FleckPainter::Draw(Brush& brush, std::span<const Fleck> flecks) const {
  if (flecks.empty()) return;
  const mat4& view = brush.view.view;
  sheet_.Bind(Brush::Sheet);
  brush.Use(program_);
  program_.Set("uRight", vec3(view[0][0], view[1][0], view[2][0]));
  program_.Set("uUp", vec3(view[0][1], view[1][1], view[2][1]));
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, data_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(flecks.size_bytes()), flecks.data(), GL_STREAM_DRAW);
  glDrawArraysInstanced(GL_TRIANGLES, 0, 6, GLsizei(flecks.size()));
}

} // namespace ember
