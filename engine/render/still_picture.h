// A picture with its depth, kept from frame to frame, of all that has come to rest. While it is shown the next one
// grows behind it, a share in each frame. When the view moves, it moves along. It pays where the processor draws.
#pragma once
#include "engine/render/view.h"

namespace ember {

// Whether a picture seen through the first matrix has all that is seen through the second, at about the same size.
bool Covers(const mat4& picture, const mat4& view);

class StillPicture {
public:
  StillPicture();
  // Needed in each frame. While the view moves, the next picture is drawn for where it will be, and a little wider.
  void Follow(const View& view);
  void Forget() { ready_ = begun_ = false; } // much may have changed when it is seen again
  bool InUse() const { return inUse_; }
  bool Ready() const { return ready_; }                // there is one that can be shown
  int Rests() const { return rests_; }                 // frames since the view moved
  const mat4& NextThrough() const { return through_; } // what the next one is seen through, or else the view

  void Resize(ivec2 size);
  // Draws into the next one from here on. True when it is still empty.
  bool Begin();
  void Turn(); // it is complete, and shown from now on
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
  mat4 through_{1};
  View view_;
  vec3 speed_{0}; // of the eye, in a frame
  int rests_ = 0;
  bool inUse_ = false, ready_ = false, begun_ = false;
};

} // namespace ember
