/*
 * Looks up and changes nodes, and turns whole trees into compact bytes and back. Pack walks the
 * tree with a Writer that numbers the file names as it meets them, then puts the list of names in
 * front. Unpack reads that list first and lets a Reader rebuild the tree. Writer and Reader must
 * keep to the same order of fields, as nothing in the bytes tells one from another.
 */
#include "engine/core/node.h"
#include "engine/core/bytes.h"
#include <map>
#include <mutex>
#include <set>

namespace ember {

// Searches in order, so the first of two equal keys wins. The pointer is good until fields are
// added or removed.
const Node* Node::Find(std::string_view key) const {
  for (auto& [name, value] : fields)
    if (name == key) return &value;
  return nullptr;
}
// A list or map under the key gives `otherwise` too. The result is a view into the node, or into
// what the caller passed.
std::string_view Node::Text(std::string_view key, std::string_view otherwise) const {
  const Node* found = Find(key);
  return found && found->is == Is::Text ? std::string_view(found->text) : otherwise;
}
Node& Node::Set(std::string_view key, Node value) {
  is = Is::Map;
  // A key that is present keeps its place in the order; a new one goes to the end.
  if (Node* present = Find(key)) return *present = std::move(value);
  return fields.emplace_back(key, std::move(value)).second;
}
std::string Node::Place() const { return std::string(file) + ":" + std::to_string(line); }

std::string_view InternFile(std::string_view name) {
  static std::mutex guard;
  // Nothing is erased here and a set doesn't move its entries, so the views handed out stay good
  // while the program runs.
  static std::set<std::string, std::less<>> names;
  std::lock_guard lock(guard);
  auto found = names.find(name);
  return found != names.end() ? *found : *names.emplace(name).first;
}

// ---- the packed form: a list of file names, then the tree ----
namespace {

struct Writer {
  ByteWriter out;
  std::map<std::string_view, size_t> files;
  void Tree(const Node& node) {
    out.Byte(int(node.is));
    // emplace leaves a known name alone and gives a new one the next number: files a, b, a become
    // 0, 1, 0.
    out.Number(files.emplace(node.file, files.size()).first->second);
    out.Number(uint64_t(node.line));
    if (node.is == Node::Is::Text) out.Text(node.text);
    if (node.is == Node::Is::List) {
      out.Number(node.items.size());
      for (const Node& item : node.items) Tree(item);
    }
    if (node.is == Node::Is::Map) {
      out.Number(node.fields.size());
      for (auto& [name, value] : node.fields) {
        out.Text(name);
        Tree(value);
      }
    }
  }
};

struct Reader {
  ByteReader in;
  std::vector<std::string_view> files = {};
  Node Tree(int depth) {
    // A root is at depth 0, so a text inside 200 lists is at 200, which is as deep as ParseJson
    // goes. Damaged bytes can't drive the recursion further.
    if (depth > 200) throw DamagedBytes();
    Node node;
    node.is = Node::Is(in.Byte());
    // at() throws for a number beyond the list, and Unpack turns that into an empty node.
    node.file = files.at(in.Number());
    node.line = int(in.Number());
    if (node.is == Node::Is::Text) node.text = in.Text();
    if (node.is == Node::Is::List)
      for (size_t i = in.Count(); i > 0; --i) node.items.push_back(Tree(depth + 1));
    if (node.is == Node::Is::Map)
      for (size_t i = in.Count(); i > 0; --i) {
        // Read in a statement of its own: as arguments of one call, name and tree could be read in
        // either order.
        std::string name(in.Text());
        node.fields.emplace_back(std::move(name), Tree(depth + 1));
      }
    return node;
  }
};

} // namespace

std::string Pack(const Node& node) {
  Writer tree;
  // The tree is written before the head, because the names are known only after the walk.
  tree.Tree(node);
  std::vector<std::string_view> files(tree.files.size());
  for (auto& [name, place] : tree.files) files[place] = name;
  ByteWriter head;
  head.Number(files.size());
  for (auto name : files) head.Text(name);
  return head.bytes + tree.out.bytes;
}

Node Unpack(std::string_view bytes) {
  try {
    Reader reader{ByteReader(bytes)};
    // Interned, since the nodes must not point into `bytes`, which may be gone before they are.
    for (size_t i = reader.in.Count(); i > 0; --i) reader.files.push_back(InternFile(reader.in.Text()));
    return reader.Tree(0);
  } catch (const std::exception&) { return {}; }
}

} // namespace ember
