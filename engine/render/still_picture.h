// A picture with its depth, kept from frame to frame, of all that has come to rest. While it is shown the next one
// grows behind it, a share in each frame. When the view moves, it moves along.
#pragma once
#include "engine/render/gl.h"

namespace ember {

// Whether a picture seen through the first matrix has all that is seen through the second, at about the same size.
bool Covers(const mat4& picture, const mat4& view);

class StillPicture {
public:
  StillPicture();
  // Draws into the one behind from here on, which is seen through this matrix.
  void Grow(ivec2 size, const mat4& through);
  void Turn() { std::swap(shown_, growing_); } // it is complete, and shown from now on
  const mat4& Through() const { return shown_.through; }
  // Over the present picture, by its depth. The units are two free ones for textures.
  void Show(const mat4& through, int colorUnit, int depthUnit) const;

private:
  struct Picture {
    gl::Handle frame = gl::MakeFramebuffer();
    gl::Texture color, depth;
    mat4 through{1};
  };
  gl::Program color_, depth_, moved_;
  gl::Handle array_ = gl::MakeVertexArray();
  Picture shown_, growing_;
};

} // namespace ember
