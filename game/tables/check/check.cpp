#include "game/tables/check/check.h"
#include "game/tables/building_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/world_tables.h"

namespace ember::check {

std::string Report::Mistake::Text() const {
  if (chapters.empty() || chapters.size() == 3) return what;
  const std::string last = std::to_string(*chapters.rbegin()) + ")";
  return what + (chapters.size() == 1 ? " (chapter " : " (chapters " + std::to_string(*chapters.begin()) + " and ") +
         last;
}

void Report::Say(const std::string& place, const std::string& what, int chapter) {
  auto known = std::ranges::find_if(mistakes, [&](auto& other) { return other.place == place && other.what == what; });
  if (known == mistakes.end()) known = mistakes.insert(known, {place, what, {}});
  if (chapter > 0) known->chapters.insert(chapter);
}

void Report::Want(const std::string& kind, const std::string& address, const std::string& place) {
  wanted_[kind].emplace(address, place);
}

void Report::Finish() {
  if (!around_.has) return;
  for (auto& [kind, addresses] : wanted_) {
    for (auto& [address, place] : addresses)
      if (!around_.has(address))
        Say(place, "there is no " + kind + " \"" + address + "\"; make it, or name one that exists");
  }
}

void Subject::Text(const char* column, const std::vector<int>& text) const {
  const std::string name = std::string(column) + " ";
  if (!Rule(text.size() == 2, name + "should be a text, such as $202.hut")) return;
  const int count = report_.Texts(text[0]);
  Rule(count < 0 || (text[1] >= 1 && text[1] <= count), name + "asks for text " + std::to_string(text[1]) + " of " +
                                                            std::to_string(text[0]) + ".yaml, which holds " +
                                                            std::to_string(count));
}

void Subject::Pairs(const char* column, const std::vector<int>& list) const {
  Rule(list.size() % 2 == 0, std::string(column) + " should hold pairs; a number is missing or too many");
}

void Subject::Resource(const char* column, int id, int chapter) const {
  for (int one : chapter == -1 ? std::vector{1, 2, 3} : std::vector{chapter})
    if (!Has<PZBMainRes_DataGetter>(id, one))
      report_.Say(place_, name_ + ": " + column + " names resource " + std::to_string(id) + ", which PZBMainRes lacks",
                  one);
}

void Subject::Price(const char* column, const std::vector<int>& list, int chapter) const {
  Pairs(column, list);
  std::set<int> seen;
  for (size_t i = 0; i + 1 < list.size(); i += 2) {
    Resource(column, list[i], chapter);
    Rule(seen.insert(list[i]).second,
         std::string(column) + " names resource " + std::to_string(list[i]) + " twice; only one of them would be paid");
    Rule(list[i] != 14, std::string(column) + " asks for map pieces (14), which can't be paid or won like this");
  }
}

void Subject::Building(const char* column, int id, int level, int chapter) const {
  const auto& levels = DBuildingLevelInfo_DataGetter::GetArray(chapter);
  const bool there = std::ranges::any_of(levels, [&](auto& row) { return row.BuildID == id && row.Level == level; });
  if (!there)
    report_.Say(place_,
                name_ + ": " + column + " asks for building " + std::to_string(id) + " at level " +
                    std::to_string(level) + ", which DBuildingLevelInfo lacks",
                chapter);
}

void Subject::Sound(const char* column, int id) const {
  Rule(id <= 0 || Has<PZBMusic_DataGetter>(id),
       std::string(column) + " names sound " + std::to_string(id) + ", which PZBMusic lacks");
}

void Subject::Sprite(const std::string& archive, const std::string& name) const {
  if (Rule(!name.empty(), "needs the name of a picture in " + archive))
    report_.Want("picture in " + archive, archive + "/" + name + ".sprite", place_);
}

void Subject::Template(const char* kind, const std::string& name) const {
  if (!name.empty()) report_.Want(std::string("template of ") + kind, name + "/" + name + ".template", place_);
}

void Tables(Report& report) {
  for (auto rules : {Buildings, Goods, Raids, People, Technologies, Heroes, Offers, Tasks, Sounds}) rules(report);
  report.Finish();
}

} // namespace ember::check
