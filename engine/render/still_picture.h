// A picture with its depth, kept from frame to frame, of all that has come to rest. While it is shown the next one
// grows behind it, a share in each frame.
#pragma once
#include "engine/render/gl.h"

namespace ember {

class StillPicture {
public:
  StillPicture();
  // Draws into the one behind from here on. True when it is a new one, of another size.
  bool Grow(ivec2 size);
  void Turn(); // it is complete, and shown from now on
  // Over the present picture, by its depth. The units are two free ones for textures.
  void Show(int colorUnit, int depthUnit) const;

private:
  struct Picture {
    gl::Handle frame = gl::MakeFramebuffer();
    gl::Texture color, depth;
  };
  gl::Program color_, depth_;
  gl::Handle array_ = gl::MakeVertexArray();
  Picture shown_, growing_;
};

} // namespace ember
