// Text content after parsing: templates, tables and scenes are all trees of nodes that remember where they stood.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace ember {

struct Node {
  enum class Is : uint8_t { Nothing, Text, List, Map };
  Is is = Is::Nothing;
  std::string text;                                 // Text: numbers too, as they were written
  std::vector<Node> items;                          // List
  std::vector<std::pair<std::string, Node>> fields; // Map, in the order of the file
  std::string_view file;                            // kept for good, see InternFile
  int line = 0;

  Node() = default;
  explicit Node(std::string value) : is(Is::Text), text(std::move(value)) {}

  explicit operator bool() const { return is != Is::Nothing; }
  const Node* Find(std::string_view key) const;
  Node* Find(std::string_view key) { return const_cast<Node*>(std::as_const(*this).Find(key)); }
  // The text under the key, or `otherwise`.
  std::string_view Text(std::string_view key, std::string_view otherwise = "") const;
  Node& Set(std::string_view key, Node value);
  std::string Place() const; // "file:line", for messages
};

std::string_view InternFile(std::string_view name);

// The compact form that archives hold. Damaged bytes give a node that is Nothing.
std::string Pack(const Node& node);
Node Unpack(std::string_view bytes);

// JSON text to nodes. Throws std::runtime_error that names file and line of the mistake.
Node ParseJson(std::string_view text, std::string_view file = "");

} // namespace ember
