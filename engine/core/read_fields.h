// Nodes into records: the one way in for tables and templates.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/node.h"
#include <functional>

namespace ember {

struct ReadOptions {
  // Gets each mistake with the node where it stands. Reading goes on after it.
  std::function<void(const Node& where, const std::string& what)> error;
  // Whoever builds a template binds its references. `node` is null when the field was left out. Lists of references
  // that were left out come here too.
  std::function<void(std::string_view field, const Type& type, void* value, const Node* node)> reference = {};
};

// Fields that the node leaves out keep their value. A single value may stand for a list of one. Numbers may be written
// as texts; whole floats serve as ints. A field that the record doesn't have is a mistake.
void ReadValue(const Node& node, const Type& type, void* value, const ReadOptions& options, std::string_view name = "");
// The same for the fields of a record that isn't known by its Type, such as a component.
void ReadRecord(const Node& node, const std::function<void(FieldSink&)>& each, const ReadOptions& options);

// For readers at run time: the place and the mistake as an error in the log.
void LogMistake(const Node& where, const std::string& what);

template <class T> void Read(const Node& node, T& into, const ReadOptions& options) {
  ReadValue(node, TypeOf<T>(), &into, options);
}

} // namespace ember
