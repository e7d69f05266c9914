/*
 * Demangles a type's name through the C++ ABI, falls back on the raw name when that fails, and
 * frees the demangler's buffer.
 */
#include "engine/core/type_name.h"
#include <cstdlib>
#include <cxxabi.h>

namespace ember {

std::string TypeName(const std::type_info& type) {
  int status = 0;
  char* plain = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string name = status == 0 ? plain : type.name();
  std::free(plain);
  return name;
}

} // namespace ember
