#include "engine/content/check.h"
#include "engine/content/content.h"

namespace ember {

void ContentCheck::Needs(std::string_view address, std::string_view extension, std::string_view archive) {
  if (address.empty()) return;
  std::string file;
  if (address.find('/') == address.npos) (file += archive.empty() ? address : archive) += "/";
  ((file += address) += ".") += extension;
  if (!Use<Content>().Has(file))
    error_("there is no " + std::string(extension) + " \"" + std::string(address) + "\"; add it or name another");
}

} // namespace ember
