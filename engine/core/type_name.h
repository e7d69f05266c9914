#pragma once
#include <string>
#include <typeinfo>

namespace ember {

// As the source writes it, with its namespace.
std::string TypeName(const std::type_info& type);

} // namespace ember
