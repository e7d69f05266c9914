// The only file that includes the JSON library: it is slow to compile.
#include "engine/core/node.h"
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace ember {
namespace {

// Lets the library's reader count lines as it goes.
struct Characters {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;
  const char* at;
  // A pointer, because the library copies its iterators: all copies must count in the one counter
  // that ParseJson owns. The end has none.
  int* line;
  reference operator*() const { return *at; }
  Characters& operator++() {
    // Counts when a line break is passed, not when it is read, so reading one character twice
    // doesn't count it twice.
    if (*at++ == '\n' && line) ++*line;
    return *this;
  }
  Characters operator++(int) {
    Characters before = *this;
    ++*this;
    return before;
  }
  // Compares the position alone; begin and end differ in `line` and would otherwise never meet.
  bool operator==(const Characters& other) const { return at == other.at; }
  bool operator!=(const Characters& other) const { return at != other.at; }
};

constexpr size_t Deepest = 200; // whoever walks a node calls itself for each level

struct Builder : nlohmann::json_sax<nlohmann::json> {
  std::string_view file;
  // Refers to the counter in ParseJson, so Add sees the line that the reader has reached at that
  // moment.
  const int& line;
  Node root;
  // The lists and maps not yet closed, from the outermost in. The pointers lead into `root` and
  // stay good because nodes are added to the innermost one alone: when its row moves in memory,
  // just its closed children move.
  std::vector<Node*> open;
  // `name` is the last key read. Add uses it up before a nested map can overwrite it, as
  // start_object comes before the inner keys.
  std::string name, mistake;
  Builder(std::string_view file, const int& line) : file(file), line(line) {}

  Node& Add(Node::Is is, std::string text = "") {
    Node node;
    node.is = is;
    node.text = std::move(text);
    node.file = file;
    node.line = line;
    if (open.empty()) return root = std::move(node);
    if (open.back()->is == Node::Is::List) return open.back()->items.emplace_back(std::move(node));
    // A key that comes twice gives two fields, and Node::Find returns the first.
    return open.back()->fields.emplace_back(name, std::move(node)).second;
  }
  bool Value(std::string text) { return Add(Node::Is::Text, std::move(text)), true; }
  bool Open(Node::Is is) {
    // The 201st level is refused. Returning false makes the library stop, and `mistake` then
    // becomes the message of the exception.
    if (open.size() >= Deepest) return mistake = "lists and maps nest too deep", false;
    return open.push_back(&Add(is)), true;
  }
  bool Close() { return open.pop_back(), true; }

  bool null() override { return Add(Node::Is::Nothing), true; }
  bool boolean(bool value) override { return Value(value ? "true" : "false"); }
  bool number_integer(number_integer_t value) override { return Value(std::to_string(value)); }
  bool number_unsigned(number_unsigned_t value) override { return Value(std::to_string(value)); }
  // Keeps the text instead of the parsed value, so 1.50 stays "1.50".
  bool number_float(number_float_t, const string_t& text) override { return Value(text); }
  bool string(string_t& value) override { return Value(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(size_t) override { return Open(Node::Is::Map); }
  bool key(string_t& value) override { return name = std::move(value), true; }
  bool end_object() override { return Close(); }
  bool start_array(size_t) override { return Open(Node::Is::List); }
  bool end_array() override { return Close(); }
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) override {
    mistake = error.what();
    return false;
  }
};

} // namespace

Node ParseJson(std::string_view text, std::string_view file) {
  int line = 1;
  // The name is interned because the nodes keep a view of it and outlive the caller's string.
  Builder builder(InternFile(file), line);
  const Characters begin{text.data(), &line}, end{text.data() + text.size(), nullptr};
  if (!nlohmann::json::sax_parse(begin, end, &builder))
    throw std::runtime_error(std::string(file) + ":" + std::to_string(line) + ": " + builder.mistake);
  return std::move(builder.root);
}

} // namespace ember
