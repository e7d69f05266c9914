// Rules that rows keep. The game looks things up in good faith; a row that misleads it is found here, before play.
//
// A rule is a plain sentence: what is wrong with which row, and what to do.
#pragma once
#include "game/tables/table.h"
#include <functional>
#include <map>
#include <set>
#include <string>

namespace ember::check {

// What else the rules may ask about. Left empty, those rules rest.
struct Surroundings {
  std::function<bool(const std::string& address)> has; // "props/wood.sprite"
  std::function<int(int table)> texts;                 // how many texts a language table holds
};

class Report {
public:
  struct Mistake {
    std::string place, what; // "content/tables/PZBWall.table:3"
    std::set<int> chapters;  // whose copies have it; none where there is only one
    std::string Text() const;
  };
  explicit Report(Surroundings around = {}) : around_(std::move(around)) {}
  std::vector<Mistake> mistakes;

  // Chapter -1: the table has only one copy. Chapters with the same mistake share a line.
  void Say(const std::string& place, const std::string& what, int chapter = -1);
  // About a table as a whole.
  void Say(const char* table, int chapter, const std::string& what) {
    Say("content/tables/" + std::string(table) + ".table", what, chapter);
  }
  // The row names something outside the tables. As long as nothing of this kind exists anywhere, that is fine.
  void Want(const std::string& kind, const std::string& address, const std::string& place);
  // After all rules: reports what is wanted and missing.
  void Finish();
  int Texts(int table) const { return around_.texts ? around_.texts(table) : -1; }

private:
  Surroundings around_;
  std::map<std::string, std::map<std::string, std::string>> wanted_; // kind, address, first place
};

// One row under examination.
class Subject {
public:
  Subject(Report& report, std::string place, std::string name, int chapter = -1)
      : report_(report), place_(std::move(place)), name_(std::move(name)), chapter_(chapter) {}

  // Complains unless `fine`. Returns it, for rules that build on it.
  bool Rule(bool fine, const std::string& what) const {
    if (!fine) report_.Say(place_, name_ + ": " + what, chapter_);
    return fine;
  }
  void Text(const char* column, const std::vector<int>& text) const;
  void Pairs(const char* column, const std::vector<int>& list) const;
  // Pairs of resources, each named once.
  void Price(const char* column, const std::vector<int>& list, int chapter) const;
  void Resource(const char* column, int id, int chapter) const;
  void Building(const char* column, int id, int level, int chapter) const;
  void Sound(const char* column, int id) const; // 0 is none
  void Sprite(const std::string& archive, const std::string& name) const;
  void Template(const char* kind, const std::string& name) const;
  void Asset(const char* kind, const std::string& address) const { report_.Want(kind, address, place_); }
  const std::string& Place() const { return place_; }

private:
  Report& report_;
  std::string place_, name_;
  int chapter_;
};

// Whether a key has a row, without the log line of a look-up.
template <class Getter> bool Has(int key, int chapter = -1) { return Getter::GetData(chapter).Has(key); }

// Calls rule(row, subject) for each row; also sees to it that there are rows, and that keys are there once or, in a
// table with levels, stand together.
template <class Getter, class Visit> void Rows(Report& report, int chapter, const Visit& visit, bool levels = false) {
  const auto& table = Getter::GetData(chapter);
  if (table.ArrayLenth == 0)
    report.Say(Getter::Name(), chapter, "has no rows; the game reads the first one whenever it misses another");
  std::set<int> seen;
  int level = 0;
  for (int i = 0; i < table.ArrayLenth; ++i) {
    const int key = table.Key(i);
    const bool isNew = seen.insert(key).second;
    const bool goesOn = i > 0 && table.Key(i - 1) == key;
    level = goesOn ? level + 1 : 1;
    const std::string name = Getter::Name() + (", row " + std::to_string(key));
    const Subject subject(report, table.Place(i), levels ? name + ", level " + std::to_string(level) : name, chapter);
    if (!levels) subject.Rule(isNew, "there is another row with this number; only the first counts");
    else subject.Rule(isNew || goesOn, "all rows with this number should stand together");
    visit(table.DataArray[size_t(i)], subject);
  }
}

// All rules of a kind; each in a file of its own.
void Buildings(Report&);
void Goods(Report&);
void Raids(Report&);
void People(Report&);
void Technologies(Report&);
void Heroes(Report&);
void Offers(Report&);
void Tasks(Report&);
void Sounds(Report&);

// Everything above.
void Tables(Report&);

} // namespace ember::check
