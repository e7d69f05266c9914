// Tables that a test brings along; they go with it.
#pragma once
#include "game/tables/table.h"

namespace ember {

struct OwnTables {
  explicit OwnTables(
      std::function<Node(const std::string& asset)> source = nullptr, std::function<int()> chapter = [] { return 1; }) {
    ForgetTables();
    ReadTablesFrom(std::move(source));
    ChapterForTables(std::move(chapter));
  }
  ~OwnTables() {
    ForgetTables();
    ReadTablesFrom(nullptr);
    ChapterForTables([] { return 1; });
  }
  OwnTables(const OwnTables&) = delete;
};

} // namespace ember
