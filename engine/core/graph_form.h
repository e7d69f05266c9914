// The bytes: a mark, a checksum, the name of the root record, the shapes (kinds and field names of all types), then the
// records that something points to. The first of them is the root; the others stand for themselves, so that a reader
// which doesn't know a field can skip it and still find what it shares with others.
#pragma once
#include "engine/core/bytes.h"
#include "engine/core/save_graph.h"
#include <deque>

namespace ember::graph {

inline constexpr std::string_view Mark = "EMBERSAVE1";
inline constexpr int Deepest = 100; // lists within lists; what is shared doesn't nest

struct Member {
  std::string_view name;
  const Type* type;
  ptrdiff_t offset;
};
// Where the fields of a record lie. The same for all of its type, so ask only once.
std::vector<Member> MembersOf(const Type& type, void* record);

} // namespace ember::graph
