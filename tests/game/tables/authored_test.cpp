// The game's own rows, as they are written in content/.
#include "engine/core/log.h"
#include "game/tables/building_tables.h"
#include "tools/pack/tables/authored.h"

namespace ember {
namespace {

TEST(AuthoredTables, AreWithoutMistakes) {
  const auto read = pack::AuthoredTables(
      "content", [](const Node& where, const std::string& what) { ADD_FAILURE() << where.Place() << ": " << what; });
  ReadTablesFrom(read);
  if (const char* dump = std::getenv("DUMP")) std::cout << pack::WriteTable(read(dump));
}

} // namespace
} // namespace ember
