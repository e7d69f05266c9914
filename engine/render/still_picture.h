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
  void Forget() { ready_ = begun_ = spared_ = sparing_ = false; } // much may have changed when it is seen again
  void ForgetSpare();                                             // what it shows has changed much
  bool InUse() const { return inUse_; }
  bool Ready() const { return ready_; }                // there is one that can be shown
  bool Bare() const { return shown_.bare; }            // which has neither figures nor what towers over the rest
  int Rests() const { return rests_; }                 // frames since the view moved
  const mat4& NextThrough() const { return through_; } // what the next one is seen through, or else the view
  bool NextBare() const { return sparing_; }
  // The next one should be there soon: its models take two frames instead of three, ground and sea one instead of two.
  bool Hurries() const { return shown_.bare; }
  size_t Frames() const { return Hurries() ? 3 : 5; }

  void Resize(ivec2 size);
  // Draws into the next one from here on. True when it is still empty.
  bool Begin();
  void Turn(); // it is complete, and shown from now on if it suits the view
  // Over the present picture, by its depth. The units are two free ones for textures.
  void Show(const mat4& through, int colorUnit, int depthUnit) const;

private:
  struct Picture {
    gl::Handle frame = gl::MakeFramebuffer();
    gl::Texture color, depth;
    mat4 through{1};
    bool bare = false;
  };
  void Rest();
  void Lead();

  gl::Program color_, depth_, moved_;
  gl::Handle array_ = gl::MakeVertexArray();
  Picture shown_, growing_;
  Picture spare_; // a wide one, for the moment in which the view begins to move
  mat4 through_{1};
  View view_;
  vec3 speed_{0}; // of the eye, in a frame
  int rests_ = 0;
  int turns_ = 0; // pictures since the spare one
  bool inUse_ = false, ready_ = false, begun_ = false, spared_ = false, sparing_ = false;
};

} // namespace ember
