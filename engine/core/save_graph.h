// Saved games: a whole graph of records as bytes, and back.
//
//   WriteGraph(PersistentFolder() / "PlayerData.data", player);
//   std::unique_ptr<PlayerData> player = ReadGraph<PlayerData>(PersistentFolder() / "PlayerData.data");
//
// Fields are stored with their names: those that a record has gained since keep their defaults, those that it has lost
// are skipped. A record that several shared_ptr lead to is one record again after reading. Records are made by their
// default constructors, which therefore must not look anything up.
//
// Bytes may come from anywhere: damaged ones are refused as a whole, with a line in the log, never with an exception.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/files.h"
#include <typeinfo>

namespace ember {

// Empty when it can't be done: lists nest more than 100 deep.
std::string GraphToBytes(const Type& type, const std::type_info& name, const void* record);
bool BytesToGraph(std::string_view bytes, const Type& type, const std::type_info& name, void* record);
// Of what follows the mark and the checksum itself.
uint64_t GraphChecksum(std::string_view bytes);
// Reads the file and tells of a failure.
std::optional<std::string> ReadGraphFile(const Path& file, const std::type_info& name);

template <class T> std::string GraphToBytes(const T& record) { return GraphToBytes(TypeOf<T>(), typeid(T), &record); }

// Null when the bytes are damaged or hold another kind of record.
template <class T> std::unique_ptr<T> GraphFromBytes(std::string_view bytes) {
  auto record = std::make_unique<T>();
  return BytesToGraph(bytes, TypeOf<T>(), typeid(T), record.get()) ? std::move(record) : nullptr;
}

// False when the file couldn't be written; the old one is still there then.
template <class T> bool WriteGraph(const Path& file, const T& record) {
  const std::string bytes = GraphToBytes(record);
  return !bytes.empty() && WriteFile(file, bytes);
}

template <class T> std::unique_ptr<T> ReadGraph(const Path& file) {
  auto bytes = ReadGraphFile(file, typeid(T));
  return bytes ? GraphFromBytes<T>(*bytes) : nullptr;
}

} // namespace ember
