// One list of fields a record. Tables, templates, saved games and the content check read and write through it.
//
//   struct DayNight {
//     int ID;
//     std::string Color;
//     FIELDS(ID, Color)
//   };
//
// Readers and writers see each field as a Type and an address, so they are ordinary functions, compiled once.
#pragma once
#include "engine/core/date.h"
#include "engine/core/ordered_map.h"
#include "engine/core/ref.h"
#include <array>
#include <functional>
#include <glm/glm.hpp>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace ember {

class SceneObject;
class Component;

enum class Kind : uint8_t {
  Bool,
  Int,
  Int64,
  Float,
  Double,
  Text,
  Date,
  Enum,
  Vector,    // vec2, vec3, vec4, quat: `floats` floats in a row
  Record,    // has fields of its own
  List,      // std::vector, or std::array when `append` is missing
  Map,       // OrderedMap
  Optional,  // std::optional: absent differs from empty
  Shared,    // std::shared_ptr: the same record in two places stays one record
  Reference, // Ref to an object or a component, bound when a template is built
};

struct Type;

// Receives the fields of a record in their order.
class FieldSink {
public:
  virtual ~FieldSink() = default;
  virtual void Field(std::string_view name, const Type& type, void* value) = 0;
};

// What a reader or writer may do with a value that it only knows by its address. Entries that make no sense for a
// kind are empty.
struct Type {
  using Of = const Type& (*)();
  Kind kind;
  int floats = 0;              // Vector
  std::string_view names = {}; // Enum: comma-separated, in order from 0; empty when written as a number
  Of item = nullptr;           // List, Map (the values), Optional, Shared
  Of key = nullptr;            // Map

  void (*each)(void* record, FieldSink& sink) = nullptr; // Record
  size_t (*count)(const void* value) = nullptr;          // List, Map
  void* (*at)(void* list, size_t place) = nullptr;       // List
  void* (*append)(void* list) = nullptr;                 // List
  void (*clear)(void* value) = nullptr;                  // List, Map, Optional, Shared
  void (*walk)(void* map, const std::function<void(const void* key, void* value)>& visit) = nullptr; // Map
  // Map: makes a key, lets `fill` read into it, inserts it; returns the address of the value.
  void* (*insert)(void* map, const std::function<void(void* key)>& fill) = nullptr;
  void* (*get)(const void* value) = nullptr;                               // Optional, Shared: or null
  void* (*make)(void* value) = nullptr;                                    // Optional, Shared
  std::shared_ptr<void> (*hold)(const void* value) = nullptr;              // Shared: one more owner of the record
  void (*share)(void* value, const std::shared_ptr<void>& with) = nullptr; // Shared: point to the same record
  // Reference: binds to the object, or to its component of the wanted type. False when there is none.
  bool (*bind)(void* value, SceneObject& object) = nullptr;
  SceneObject* (*boundTo)(const void* value) = nullptr; // Reference: the object it leads to, or null
  bool mayMiss = false;                                 // Reference: fine without an object
  void (*copy)(void* to, const void* from) = nullptr;
};

// NAMES(Align, Left, Center, Right) lets templates name the values of an enum that counts from 0.
#define NAMES(Enum, ...)                                                                                               \
  inline std::string_view NamesOf(Enum) { return #__VA_ARGS__; }

template <class T> const Type& TypeOf();

namespace fields {
template <class T> struct Describe {
  static Type Make() {
    if constexpr (std::is_enum_v<T>) {
      static_assert(sizeof(T) == sizeof(int), "enums in fields are ints");
      Type type{Kind::Enum};
      if constexpr (requires { NamesOf(T{}); }) type.names = NamesOf(T{});
      return type;
    } else {
      Type type{Kind::Record};
      type.each = [](void* record, FieldSink& sink) { static_cast<T*>(record)->Each(sink); };
      return type;
    }
  }
};
template <Kind kind, int floats = 0> struct Plain {
  static Type Make() { return {kind, floats}; }
};
template <> struct Describe<bool> : Plain<Kind::Bool> {};
template <> struct Describe<int> : Plain<Kind::Int> {};
template <> struct Describe<int64_t> : Plain<Kind::Int64> {};
template <> struct Describe<float> : Plain<Kind::Float> {};
template <> struct Describe<double> : Plain<Kind::Double> {};
template <> struct Describe<std::string> : Plain<Kind::Text> {};
template <> struct Describe<DateTime> : Plain<Kind::Date> {};
template <> struct Describe<glm::vec2> : Plain<Kind::Vector, 2> {};
template <> struct Describe<glm::vec3> : Plain<Kind::Vector, 3> {};
template <> struct Describe<glm::vec4> : Plain<Kind::Vector, 4> {};

template <class T> struct Describe<std::vector<T>> {
  using List = std::vector<T>;
  static_assert(!std::is_same_v<T, bool>, "a vector of bool has no addresses; use int");
  static Type Make() {
    Type type{Kind::List};
    type.item = TypeOf<T>;
    type.count = [](const void* v) { return static_cast<const List*>(v)->size(); };
    type.at = [](void* v, size_t place) -> void* { return &(*static_cast<List*>(v))[place]; };
    type.append = [](void* v) -> void* { return &static_cast<List*>(v)->emplace_back(); };
    type.clear = [](void* v) { static_cast<List*>(v)->clear(); };
    return type;
  }
};
template <class T, size_t N> struct Describe<std::array<T, N>> {
  static Type Make() {
    Type type{Kind::List};
    type.item = TypeOf<T>;
    type.count = [](const void*) { return N; };
    type.at = [](void* v, size_t place) -> void* { return &(*static_cast<std::array<T, N>*>(v))[place]; };
    return type;
  }
};
template <class K, class V, class H> struct Describe<OrderedMap<K, V, H>> {
  using Map = OrderedMap<K, V, H>;
  static Type Make() {
    Type type{Kind::Map};
    type.item = TypeOf<V>;
    type.key = TypeOf<K>;
    type.count = [](const void* v) { return static_cast<const Map*>(v)->size(); };
    type.clear = [](void* v) { static_cast<Map*>(v)->clear(); };
    type.insert = [](void* v, const std::function<void(void*)>& fill) -> void* {
      K key{};
      fill(&key);
      return &(*static_cast<Map*>(v))[key];
    };
    type.walk = [](void* v, const std::function<void(const void*, void*)>& visit) {
      for (auto& [key, value] : *static_cast<Map*>(v)) visit(&key, &value);
    };
    return type;
  }
};
template <class T> struct Describe<std::optional<T>> {
  using Optional = std::optional<T>;
  static Type Make() {
    Type type{Kind::Optional};
    type.item = TypeOf<T>;
    type.get = [](const void* v) -> void* {
      auto& optional = *static_cast<const Optional*>(v);
      return optional ? const_cast<T*>(&*optional) : nullptr;
    };
    type.make = [](void* v) -> void* { return &static_cast<Optional*>(v)->emplace(); };
    type.clear = [](void* v) { static_cast<Optional*>(v)->reset(); };
    return type;
  }
};
template <class T> struct Describe<std::shared_ptr<T>> {
  using Shared = std::shared_ptr<T>;
  static Type Make() {
    Type type{Kind::Shared};
    type.item = TypeOf<std::remove_const_t<T>>;
    type.get = [](const void* v) -> void* {
      return const_cast<std::remove_const_t<T>*>(static_cast<const Shared*>(v)->get());
    };
    type.make = [](void* v) -> void* {
      auto made = std::make_shared<std::remove_const_t<T>>();
      void* address = made.get();
      *static_cast<Shared*>(v) = std::move(made);
      return address;
    };
    type.clear = [](void* v) { static_cast<Shared*>(v)->reset(); };
    type.hold = [](const void* v) -> std::shared_ptr<void> {
      return std::const_pointer_cast<std::remove_const_t<T>>(*static_cast<const Shared*>(v));
    };
    type.share = [](void* v, const std::shared_ptr<void>& with) {
      *static_cast<Shared*>(v) = std::static_pointer_cast<T>(with);
    };
    return type;
  }
};
// Finds the component that a reference field of type T may point to; see object.h.
template <class T> T* BindTo(SceneObject& object);
template <class T> SceneObject* ObjectOf(T& bound);
template <class T> struct Describe<Ref<T>> {
  static Type Make() {
    Type type{Kind::Reference};
    type.bind = [](void* v, SceneObject& object) {
      T* found = BindTo<T>(object);
      if (found) *static_cast<Ref<T>*>(v) = found;
      return found != nullptr;
    };
    type.boundTo = [](const void* v) -> SceneObject* {
      T* bound = static_cast<const Ref<T>*>(v)->get();
      return bound ? ObjectOf(*bound) : nullptr;
    };
    return type;
  }
};
template <class T> struct Describe<Maybe<T>> {
  static Type Make() {
    Type type = Describe<Ref<T>>::Make();
    type.mayMiss = true;
    return type;
  }
};

// Takes the first name off a list such as "a, b, c".
inline std::string_view TakeName(std::string_view& names) {
  const size_t comma = names.find(',');
  const std::string_view name = names.substr(0, comma);
  names = comma == names.npos ? "" : names.substr(names.find_first_not_of(' ', comma + 1));
  return name;
}

// Hands the fields over one by one, each with its part of the list's own text.
class Caller {
public:
  Caller(FieldSink& sink, std::string_view names) : sink_(sink), names_(names) {}
  template <class... T> void operator()(T&... fields) { (Next(TypeOf<T>(), &fields), ...); }

private:
  void Next(const Type& type, void* value) {
    std::string_view name = TakeName(names_);
    if (name.ends_with('_')) name.remove_suffix(1); // a private member: authors write it without
    sink_.Field(name, type, value);
  }
  FieldSink& sink_;
  std::string_view names_;
};
} // namespace fields

template <class T> const Type& TypeOf() {
  static const Type type = [] {
    Type made = fields::Describe<T>::Make();
    made.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    return made;
  }();
  return type;
}

// Templates, so that only who reads or writes the fields pays for compiling it.
#define FIELDS(...)                                                                                                    \
  template <class Sink> void Each(Sink& sink) { ::ember::fields::Caller{sink, #__VA_ARGS__}(__VA_ARGS__); }
// The fields of a base class, then these.
#define FIELDS_AFTER(Base, ...)                                                                                        \
  template <class Sink> void Each(Sink& sink) {                                                                        \
    Base::Each(sink);                                                                                                  \
    ::ember::fields::Caller{sink, #__VA_ARGS__}(__VA_ARGS__);                                                          \
  }

} // namespace ember
