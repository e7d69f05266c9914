// Configuration tables: a row record with its FIELDS, and one line that makes it a table.
//
//   struct PZBWall_PropertyBase {
//     int ID = 0; // the first field is the key
//     std::string Name;
//     int Gate = 0;
//     std::vector<int> build;
//     FIELDS(ID, Name, Gate, build)
//   };
//   TABLE(PZBWall, 1) // 3 for a copy a chapter
//
//   PZBWall_DataGetter::GetDataByID(level).Gate
//
// A copy is read when it is first asked for and stays for the whole run, so rows may be kept by reference. A look-up
// that finds nothing says so in the log and answers with the first row; of an empty table, with a row of zeros.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/node.h"
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

namespace ember {

// Gives the content of an asset ("PZBWall", "DBuildingInfo_2"), or Nothing when there is no such asset. Unless
// something else is said, tables come from the packed content.
void ReadTablesFrom(std::function<Node(const std::string& asset)> source);
// Which chapter -1 stands for. Asked anew at each look-up.
void ChapterForTables(std::function<int()> current);
// Each table loads anew at its next use. Rows that were handed out are gone, so this is for tests and the check.
void ForgetTables();

// Reads an asset that is one record instead of a list. False, after a line in the log, when that fails.
bool ReadTableRecord(const std::string& asset, const Type& type, void* record);

// One loaded copy; what all tables share, whatever their rows are.
class TableBase {
public:
  int ArrayLenth = 0; // number of rows

  // For the content check: "file:line" where a row was written, its key, and whether a key has a row at all.
  std::string Place(int index) const;
  int Key(int index) const { return origins_.at(size_t(index)).key; }
  bool Has(int key) const { return runs_.contains(key); }

protected:
  // Chapter 0 stands for the only copy.
  void Load(const char* table, int chapter, const Type& rows, void* list);
  bool Loaded() const { return name_ != nullptr; }
  // Positions of rows. After a miss: the first.
  size_t Find(int key) const;
  size_t Find(int key, int level) const;
  size_t At(int index) const;

private:
  friend void ForgetTables();
  struct Run { // the first rows in a row that share a key
    int first, count;
  };
  struct Origin {
    std::string_view file;
    int line, key;
  };
  const char* name_ = nullptr;
  std::unordered_map<int, Run> runs_;
  std::vector<Origin> origins_;
  std::function<void()> forget_;
};

// How rows are read. It is compiled in one place, tables.cpp, which says TABLES_HERE before its first include: every
// file that looks something up would do it again otherwise.
template <class Row> const Type& RowsOf()
#ifdef TABLES_HERE
{
  return TypeOf<std::vector<Row>>();
}
#define TABLE_ROWS(NAME) [[gnu::used]] static const auto rowsOf##NAME = &::ember::RowsOf<NAME##_PropertyBase>;
#else
    ;
#define TABLE_ROWS(NAME)
#endif

template <class Row> class Table : public TableBase {
public:
  std::vector<Row> DataArray; // in the order of the text

  const Row& GetDataByID(int id) const { return Get(Find(id)); }
  // The row `level` places (from 0) into the rows of this id, which stand together.
  const Row& GetDataBySameID(int id, int level) const { return Get(Find(id, level)); }
  const Row& GetDataByIndex(int index) const { return Get(At(index)); }

  void Need(const char* table, int chapter) {
    if (!Loaded()) Load(table, chapter, RowsOf<Row>(), &DataArray);
  }

private:
  const Row& Get(size_t place) const {
    static const Row none{};
    return place < DataArray.size() ? DataArray[place] : none;
  }
};

// Which copy serves a chapter (-1: the current one). 0, after a line in the log, when there is no such chapter. A
// chapter without a copy of its own reads the last one; that is logged once a table.
int TableCopy(int chapter, int copies, bool& logged);

template <class Getter, class Row, int copies> class TableGetter {
public:
  static const Table<Row>& GetData(int chapterID = -1) {
    static Table<Row> tables[copies + 1]; // the first stands for "no such chapter" and stays empty
    static bool logged = false;
    const int copy = copies == 1 ? 1 : TableCopy(chapterID, copies, logged);
    if (copy > 0) tables[copy].Need(Getter::Name(), copies == 1 ? 0 : copy);
    return tables[copy];
  }
  static const Row& GetDataByID(int id, int chapterID = -1) { return GetData(chapterID).GetDataByID(id); }
  static const Row& GetDataBySameID(int id, int level, int chapterID = -1) {
    return GetData(chapterID).GetDataBySameID(id, level);
  }
  static const Row& GetDataByIndex(int index, int chapterID = -1) { return GetData(chapterID).GetDataByIndex(index); }
  static int GetArrayLenth(int chapterID = -1) { return GetData(chapterID).ArrayLenth; }
  static const std::vector<Row>& GetArray(int chapterID = -1) { return GetData(chapterID).DataArray; }
};

#define TABLE(NAME, copies)                                                                                            \
  TABLE_ROWS(NAME)                                                                                                     \
  using NAME##_DataBase = ::ember::Table<NAME##_PropertyBase>;                                                         \
  struct NAME##_DataGetter : ::ember::TableGetter<NAME##_DataGetter, NAME##_PropertyBase, copies> {                    \
    static const char* Name() { return #NAME; }                                                                        \
  };

} // namespace ember

// A column that names a text: language table and place in it, from 1.
using TextId = std::vector<int>;
