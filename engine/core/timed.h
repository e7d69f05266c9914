// What a frame spends its time on: whoever measures asks for it, at other times it costs next to nothing.
//
//   const Timed timed("saving");   // until the end of the block the frame's time counts for this alone
#pragma once
#include <string>
#include <typeinfo>
#include <vector>

namespace ember {

class Timed {
public:
  explicit Timed(const char* what) { // a literal
    if (on_) Enter(what, nullptr);
  }
  explicit Timed(const std::type_info& type) {
    if (on_) Enter(type.name(), &type);
  }
  ~Timed() {
    if (entered_) Leave();
  }
  Timed(const Timed&) = delete;

  // Of this thread.
  struct Share {
    std::string what;
    double seconds = 0;
  };
  static void Begin();
  static std::vector<Share> End(); // the largest first

private:
  void Enter(const char* what, const std::type_info* type);
  void Leave();
  static inline thread_local bool on_ = false;
  bool entered_ = false;
  size_t around_ = 0;
};

} // namespace ember
