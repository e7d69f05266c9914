// What a component tells the check of the content, before anybody plays: see Component::Check.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace ember {

class ContentCheck {
public:
  using Error = std::function<void(const std::string& what)>;
  explicit ContentCheck(Error error) : error_(std::move(error)) {}

  // The asset is there: Needs("kit/toast", "sprite"). An address without archive lies in `archive`, or else in one of
  // its own name. No address is fine, too.
  void Needs(std::string_view address, std::string_view extension, std::string_view archive = "");
  // Something else is wrong; say what to do.
  void Complain(const std::string& what) { error_(what); }

private:
  Error error_;
};

} // namespace ember
