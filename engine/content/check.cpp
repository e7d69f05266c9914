#include "engine/content/check.h"
#include "engine/content/content.h"

namespace ember {

void ContentCheck::Needs(std::string_view address, std::string_view extension) {
  if (address.empty()) return;
  std::string file(address);
  if (address.find('/') == address.npos) file += "/" + file;
  file += "." + std::string(extension);
  if (!Use<Content>().Has(file))
    error_("there is no " + std::string(extension) + " \"" + std::string(address) + "\"; add it or name another");
}

} // namespace ember
