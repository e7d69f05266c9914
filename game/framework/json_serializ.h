// Records in scrambled JSON files. The saved game has a format of its own, see engine/core/save_graph.h.
#pragma once
#include "engine/core/files.h"
#include "engine/core/read_fields.h"
#include "engine/core/world.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct JsonSerializ {
  // False when the file couldn't be written; the old one is still there then.
  template <class T> static bool SerializeObj(const Path& filePath, const T& obj) {
    return Write(filePath, ToJson(TypeOf<T>(), &obj));
  }
  // Nothing, after a line in the log, when the file is missing or damaged.
  template <class T> static std::optional<T> DeserializeObj(const Path& filePath) {
    T obj;
    return Read(filePath, TypeOf<T>(), World::NameOf(typeid(T)), &obj) ? std::optional(std::move(obj)) : std::nullopt;
  }

  // Texts, numbers, lists, maps and records of them.
  static std::string ToJson(const Type& type, const void* value);

private:
  static bool Write(const Path& file, std::string json);
  static bool Read(const Path& file, const Type& type, const std::string& name, void* value);
};

} // namespace Orbek
