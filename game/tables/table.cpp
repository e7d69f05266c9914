#include "game/tables/table.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/read_fields.h"
#include "game/tables/constants.h"

namespace ember {
namespace {

constexpr int kChapters = 3;

Node ReadPacked(const std::string& asset) {
  const auto text = Use<Content>().Read("gamedatas/" + asset + "_JsonData.txt");
  return text ? ParseJson(*text, asset) : Node();
}

struct Source {
  std::function<Node(const std::string&)> read = ReadPacked;
  std::function<int()> chapter = [] { return 1; };
  std::vector<TableBase*> loaded;
};
Source& TheSource() {
  static Source source;
  return source;
}

Node ReadAsset(const std::string& asset) {
  try {
    Node node = TheSource().read(asset);
    if (!node) LogError("table " + asset + " is missing");
    return node;
  } catch (const DamagedContent&) { throw; } catch (const std::exception& mistake) {
    LogError("table " + asset + " can't be read: " + mistake.what());
    return {};
  }
}

ReadOptions Report(const std::string& row) {
  return {[&row](const Node& where, const std::string& what) { LogError(row + " (" + where.Place() + "): " + what); }};
}

// Every table's key is its first field.
struct FirstField : FieldSink {
  const int* key = nullptr;
  void Field(std::string_view, const Type& type, void* value) override {
    if (!key && type.kind == Kind::Int) key = static_cast<const int*>(value);
  }
};

} // namespace

void ReadTablesFrom(std::function<Node(const std::string&)> source) {
  TheSource().read = source ? std::move(source) : ReadPacked;
}
void ChapterForTables(std::function<int()> current) { TheSource().chapter = std::move(current); }

void ForgetTables() {
  Const_DataGetter::data.reset();
  for (TableBase* table : std::exchange(TheSource().loaded, {})) {
    table->forget_();
    *table = {};
  }
}

bool ReadTableRecord(const std::string& asset, const Type& type, void* record) {
  const Node node = ReadAsset(asset);
  if (!node) return false;
  const std::string name = "table " + asset;
  ReadValue(node, type, record, Report(name));
  return true;
}

int TableCopy(int chapter, int copies, bool& logged) {
  if (chapter == -1) chapter = TheSource().chapter();
  if (chapter >= 1 && chapter <= copies) return chapter;
  const bool lacksCopy = chapter > copies && chapter <= kChapters;
  if (!lacksCopy || !std::exchange(logged, true)) LogError("找不到数据");
  return lacksCopy ? copies : 0;
}

void TableBase::Load(const char* table, int chapter, const Type& rows, void* list) {
  const std::string asset = chapter ? std::string(table) + "_" + std::to_string(chapter) : table;
  const Node node = ReadAsset(asset);
  name_ = table;
  forget_ = [&rows, list] { rows.clear(list); };
  TheSource().loaded.push_back(this);
  const Type& row = rows.item();
  for (const Node& item : node.items) {
    void* into = rows.append(list);
    const std::string name = "table " + asset + ", row " + std::to_string(++ArrayLenth);
    ReadValue(item, row, into, Report(name));
    origins_.push_back({item.file, item.line, 0});
  }
  // Only now, when the list has stopped moving.
  for (int i = 0, open = 0; i < ArrayLenth; ++i) {
    FirstField first;
    row.each(rows.at(list, size_t(i)), first);
    origins_[size_t(i)].key = *first.key;
    auto [run, isNew] = runs_.try_emplace(*first.key, Run{i, 0});
    if (isNew) open = i;
    if (run->second.first == open) ++run->second.count;
    else open = -1;
  }
}

std::string TableBase::Place(int index) const {
  const Origin& origin = origins_.at(size_t(index));
  return std::string(origin.file) + ":" + std::to_string(origin.line);
}

size_t TableBase::Find(int key) const {
  if (auto run = runs_.find(key); run != runs_.end()) return size_t(run->second.first);
  if (name_) LogError("表格：" + std::string(name_) + " 中找不到ID： " + std::to_string(key));
  return 0;
}

size_t TableBase::Find(int key, int level) const {
  if (auto run = runs_.find(key); run != runs_.end() && level >= 0 && level < run->second.count)
    return size_t(run->second.first + level);
  if (name_)
    LogError("表格：" + std::string(name_) + " 中找不到ID： " + std::to_string(key) + "_lev:" + std::to_string(level));
  return 0;
}

size_t TableBase::At(int index) const {
  if (index >= 0 && index < ArrayLenth) return size_t(index);
  if (name_) LogError("表格：" + std::string(name_) + " 中下标越界： " + std::to_string(index));
  return 0;
}

} // namespace ember
