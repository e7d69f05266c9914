#include "engine/core/node.h"
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>

namespace ember {

const Node* Node::Find(std::string_view key) const {
  for (auto& [name, value] : fields)
    if (name == key) return &value;
  return nullptr;
}
std::string_view Node::Text(std::string_view key, std::string_view otherwise) const {
  const Node* found = Find(key);
  return found && found->is == Is::Text ? std::string_view(found->text) : otherwise;
}
Node& Node::Set(std::string_view key, Node value) {
  is = Is::Map;
  if (Node* present = Find(key)) return *present = std::move(value);
  return fields.emplace_back(key, std::move(value)).second;
}
std::string Node::Place() const { return std::string(file) + ":" + std::to_string(line); }

std::string_view InternFile(std::string_view name) {
  static std::mutex guard;
  static std::set<std::string, std::less<>> names;
  std::lock_guard lock(guard);
  auto found = names.find(name);
  return found != names.end() ? *found : *names.emplace(name).first;
}

// ---- the packed form: a list of file names, then the tree; numbers seven bits a byte ----
namespace {

struct Writer {
  std::string out;
  std::map<std::string_view, size_t> files;
  void Number(size_t n) {
    for (; n > 127; n >>= 7) out += char((n & 127) | 128);
    out += char(n);
  }
  void Text(std::string_view text) {
    Number(text.size());
    out += text;
  }
  void Tree(const Node& node) {
    out += char(node.is);
    Number(files.emplace(node.file, files.size()).first->second);
    Number(size_t(node.line));
    if (node.is == Node::Is::Text) Text(node.text);
    if (node.is == Node::Is::List) {
      Number(node.items.size());
      for (const Node& item : node.items) Tree(item);
    }
    if (node.is == Node::Is::Map) {
      Number(node.fields.size());
      for (auto& [name, value] : node.fields) {
        Text(name);
        Tree(value);
      }
    }
  }
};

struct Reader {
  std::string_view rest;
  std::vector<std::string_view> files = {};
  size_t Number() {
    size_t n = 0;
    for (int shift = 0; shift < 35; shift += 7) {
      const auto byte = static_cast<unsigned char>(Take(1)[0]);
      n |= size_t(byte & 127) << shift;
      if (byte < 128) return n;
    }
    throw std::runtime_error("damaged");
  }
  std::string_view Take(size_t count) {
    if (count > rest.size()) throw std::runtime_error("damaged");
    auto taken = rest.substr(0, count);
    rest.remove_prefix(count);
    return taken;
  }
  size_t Count() { // every entry takes at least a byte
    const size_t count = Number();
    if (count > rest.size()) throw std::runtime_error("damaged");
    return count;
  }
  Node Tree(int depth) {
    if (depth > 200) throw std::runtime_error("damaged");
    Node node;
    node.is = Node::Is(Take(1)[0]);
    node.file = files.at(Number());
    node.line = int(Number());
    if (node.is == Node::Is::Text) node.text = Take(Number());
    if (node.is == Node::Is::List)
      for (size_t i = Count(); i > 0; --i) node.items.push_back(Tree(depth + 1));
    if (node.is == Node::Is::Map)
      for (size_t i = Count(); i > 0; --i) {
        std::string name(Take(Number()));
        node.fields.emplace_back(std::move(name), Tree(depth + 1));
      }
    return node;
  }
};

} // namespace

std::string Pack(const Node& node) {
  Writer tree;
  tree.Tree(node);
  std::vector<std::string_view> files(tree.files.size());
  for (auto& [name, place] : tree.files) files[place] = name;
  Writer head;
  head.Number(files.size());
  for (auto name : files) head.Text(name);
  return head.out + tree.out;
}

Node Unpack(std::string_view bytes) {
  try {
    Reader reader{bytes};
    for (size_t i = reader.Count(); i > 0; --i) reader.files.push_back(InternFile(reader.Take(reader.Number())));
    return reader.Tree(0);
  } catch (const std::exception&) { return {}; }
}

} // namespace ember
