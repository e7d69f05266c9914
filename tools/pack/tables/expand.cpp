#include "tools/pack/tables/expand.h"
#include "tools/pack/tables/formula.h"
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace ember::pack {
namespace {

bool IsNumber(std::string_view text) {
  double value;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, std::chars_format::fixed);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  if (text.front() == '-') text.remove_prefix(1);
  // JSON knows neither 007 nor .5 nor 5.
  return std::isdigit(text.front()) && std::isdigit(text.back()) &&
         (text[0] != '0' || text.size() == 1 || text[1] == '.');
}

std::string Written(double value, bool whole) {
  char buffer[64];
  std::snprintf(buffer, sizeof buffer, whole ? "%.0f" : "%.4f", value);
  std::string text = buffer;
  if (!whole) text.erase(std::max(text.find_last_not_of('0') + 1, text.find('.')));
  if (text.back() == '.') text.pop_back();
  return text == "-0" ? "0" : text;
}

// Columns that rows have unless they say otherwise.
using Usual = std::vector<const Node*>;

class Expander {
public:
  Expander(const FindText& findText, const TableError& error) : findText_(findText), error_(error) {}

  // Runs `work`, which may throw, and reports what it throws with the place.
  template <class Work> void Try(const Node& where, const Work& work) {
    try {
      work();
    } catch (const std::runtime_error& mistake) { error_(where, mistake.what()); }
  }

  void Let(const Node* names, Scope& scope) {
    if (!names) return;
    for (auto& [head, formula] : names->fields) scope.Define(head, formula.text);
  }

  // "1..10", "1..top", 4 or [1, 3]
  std::vector<int> Numbers(const Node& node, const Scope& scope) {
    std::vector<int> numbers;
    Try(node, [&] {
      if (node.is == Node::Is::List) {
        for (const Node& item : node.items) numbers.push_back(int(scope.Evaluate(item.text)));
        return;
      }
      const size_t dots = node.text.find("..");
      const int first = int(scope.Evaluate(std::string_view(node.text).substr(0, dots)));
      const int last = dots == std::string::npos ? first : int(scope.Evaluate(node.text.substr(dots + 2)));
      for (int i = first; i <= last; ++i) numbers.push_back(i);
    });
    return numbers;
  }

  Node Value(const Node& node, const Scope& scope) {
    Node result;
    result.file = node.file;
    result.line = node.line;
    result.is = node.is;
    if (node.is == Node::Is::List)
      for (const Node& item : node.items) {
        if (const Node* loops = item.Find("for")) { // {for: {i: 0..2}, is: "{x + i}_{z}"}
          Scope inner(&scope);
          const Node* is = item.Find("is");
          if (is) Loop(*loops, 0, inner, [&] { result.items.push_back(Value(*is, inner)); });
          else error_(item, "say what each value is: {for: {i: 0..2}, is: =i}");
          continue;
        }
        Node value = Value(item, scope);
        if (value.is != Node::Is::List) result.items.push_back(std::move(value));
        else if (!value.items.empty() && value.items.back().text != "0") // a pair of nothing is left out
          std::ranges::move(value.items, std::back_inserter(result.items));
      }
    if (node.is != Node::Is::Text) return result;
    const std::string_view text = node.text, rest = text.empty() ? text : text.substr(1);
    if (text.starts_with("=") || (text.starts_with("~") && text.size() > 1))
      Try(node, [&] { result.text = Written(scope.Evaluate(rest), text[0] == '='); });
    else if (text.starts_with("$")) {
      std::string name;
      Try(node, [&] { name = Filled(rest, scope); });
      if (const auto found = findText_(name)) {
        result.is = Node::Is::List;
        result.items = {Node(std::to_string(found->first)), Node(std::to_string(found->second))};
      } else error_(node, "there is no text \"" + name + "\"; write it in content/texts");
    } else Try(node, [&] { result.text = Filled(text, scope); });
    return result;
  }

  void Row(const Node& row, const Usual& usual, const Scope& outer, int chapter, Node& rows) {
    if (row.is != Node::Is::Map) return error_(row, "a row should be columns with values, {ID: 1, ...}");
    Scope scope(&outer);
    row_ = &row;
    Let(row.Find("let"), scope);
    if (const Node* only = row.Find("chapters"))
      if (std::ranges::count(Numbers(*only, scope), chapter) == 0) return;
    // Formulas may also use the row's plain numbers.
    for (auto& [column, value] : row.fields)
      if (IsNumber(value.text) && !scope.Knows(column)) scope.Define(column, value.text);
    const auto add = [&] { rows.items.push_back(Columns(row, usual, scope)); };
    if (const Node* loops = row.Find("for")) Loop(*loops, 0, scope, add);
    else add();
  }

  Node Columns(const Node& row, const Usual& usual, const Scope& scope) {
    Node result;
    result.is = Node::Is::Map;
    result.file = row.file;
    result.line = row.line;
    const auto add = [&](const std::string& column, const Node& value) {
      if (column == "for" || column == "let" || column == "chapters") return;
      Node made = Value(value, scope);
      if (made.text != "0" && (made.is == Node::Is::List ? !made.items.empty() : !made.text.empty()))
        result.fields.emplace_back(column, std::move(made));
    };
    for (const Node* columns : usual)
      for (auto& [column, value] : columns->fields)
        if (!row.Find(column) && !result.Find(column)) add(column, value);
    for (auto& [column, value] : row.fields) add(column, value);
    return result;
  }

private:
  void Loop(const Node& loops, size_t depth, Scope& scope, const std::function<void()>& work) {
    if (depth == loops.fields.size()) return work();
    const auto& [name, range] = loops.fields[depth];
    for (int value : Numbers(range, scope)) {
      scope.Set(name, value);
      Loop(loops, depth + 1, scope, work);
    }
  }

  // "hero_{card}"; a text column of the row serves too: "{Icon}".
  std::string Filled(std::string_view text, const Scope& scope) const {
    std::string result;
    for (size_t open; (open = text.find('{')) != text.npos;) {
      const size_t close = text.find('}', open);
      if (close == text.npos) break;
      result += text.substr(0, open);
      const std::string_view name = text.substr(open + 1, close - open - 1);
      const std::string_view column = row_ ? row_->Text(name) : "";
      result += column.empty() || IsNumber(column) ? Written(scope.Evaluate(name), true) : column;
      text.remove_prefix(close + 1);
    }
    return result += text;
  }

  const Node* row_ = nullptr;
  const FindText& findText_;
  const TableError& error_;
};

void WriteValue(const Node& node, std::string& out) {
  const char* between = "";
  switch (node.is) {
  case Node::Is::List:
    out += '[';
    for (const Node& item : node.items) {
      out += std::exchange(between, ", ");
      WriteValue(item, out);
    }
    out += ']';
    break;
  case Node::Is::Map:
    out += '{';
    for (auto& [name, value] : node.fields) {
      out += std::exchange(between, ", ");
      WriteValue(Node(name), out);
      out += ": ";
      WriteValue(value, out);
    }
    out += '}';
    break;
  default:
    if (IsNumber(node.text)) {
      out += node.text;
      break;
    }
    out += '"';
    for (char c : node.text)
      if (c == '"' || c == '\\') (out += '\\') += c;
      else if (c == '\n') out += "\\n";
      else if (static_cast<unsigned char>(c) >= ' ') out += c;
    out += '"';
  }
}

} // namespace

std::vector<TableAsset> ExpandTable(const std::string& name, const Node& source, const FindText& findText,
                                    const TableError& error) {
  for (auto& [key, value] : source.fields)
    if (key != "chapters" && key != "let" && key != "usual" && key != "rows" && key != "record" && key != "each")
      error(value, "there is no \"" + key + "\" here; there are: chapters, each, let, usual, rows, record");

  std::vector<TableAsset> assets;
  Expander expander(findText, error);
  Scope file;
  expander.Let(source.Find("let"), file);
  const int copies = source.Find("chapters") ? std::atoi(source.Find("chapters")->text.c_str()) : 1;
  const auto make = [&](const std::string& table, const Usual& usual, const Scope& outer) {
    for (int chapter = 1; chapter <= copies; ++chapter) {
      Scope scope(&outer);
      scope.Set("chapter", chapter);
      assets.push_back({copies == 1 ? table : table + "_" + std::to_string(chapter), {}});
      TableAsset& asset = assets.back();
      if (const Node* record = source.Find("record")) asset.content = expander.Columns(*record, usual, scope);
      else {
        asset.content.is = Node::Is::List;
        if (const Node* rows = source.Find("rows"))
          for (const Node& row : rows->items) expander.Row(row, usual, scope, chapter, asset.content);
      }
    }
  };
  Usual usual;
  if (const Node* columns = source.Find("usual")) usual.push_back(columns);
  if (const Node* each = source.Find("each"))
    for (auto& [table, own] : each->fields) {
      Scope scope(&file);
      expander.Let(own.Find("let"), scope);
      Usual both = usual;
      both.insert(both.begin(), &own);
      make(table, both, scope);
    }
  else make(name, usual, file);
  return assets;
}

std::string WriteTable(const Node& content) {
  std::string out;
  if (content.is != Node::Is::List) return WriteValue(content, out), out + "\n";
  for (const Node& row : content.items) {
    out += out.empty() ? "[" : ",\n";
    WriteValue(row, out);
  }
  return (out.empty() ? "[" : out) + "]\n";
}

} // namespace ember::pack
