/*
 * Turns a record, and all that it reaches through shared pointers, into one string of bytes: mark,
 * checksum, type name, table of shapes, then the records. The records are written to a buffer of
 * their own first, because shapes and their fields come to light only as values are visited; the
 * table is put before them afterwards. A shared record is not written in place: its number stands
 * there and it joins a queue, which the loop in Write works off. So records shared by several
 * owners appear once, and circles end.
 */
#include "engine/core/graph_form.h"
#include "engine/core/log.h"
#include "engine/core/world.h"

namespace ember {

std::vector<graph::Member> graph::MembersOf(const Type& type, void* record) {
  struct Sink : FieldSink {
    char* record;
    std::vector<Member> members;
    void Field(std::string_view name, const Type& type, void* value) override {
      if (type.kind != Kind::Reference) members.push_back({name, &type, static_cast<char*>(value) - record});
    }
  } sink;
  // Fields are noted as distances from here, so what one record yields serves for others of its
  // type.
  sink.record = static_cast<char*>(record);
  type.each(record, sink);
  // A member of a local object isn't moved by a plain return; without the move the list would be
  // copied.
  return std::move(sink.members);
}

// Every flipped bit changes it.
uint64_t GraphChecksum(std::string_view bytes) {
  // The length is mixed in because a short last word is filled up with zeros: otherwise "a" and
  // "a\0" would give the same sum.
  uint64_t sum = 0xcbf29ce484222325u ^ bytes.size();
  while (!bytes.empty()) {
    uint64_t word = 0;
    const size_t length = std::min(bytes.size(), sizeof(word));
    std::memcpy(&word, bytes.data(), length);
    sum = (sum ^ word) * 0x100000001b3u;
    sum ^= sum >> 32;
    bytes.remove_prefix(length);
  }
  return sum;
}

namespace {
using namespace graph;

class Writer {
public:
  std::string Write(const Type& type, std::string_view name, const void* root) {
    records_.push_back({root, ShapeOf(type)});
    ByteWriter body;
    for (size_t i = 0; i < records_.size(); ++i) { // grows while writing
      // A copy, since Value may append to records_ and move its storage.
      const Record record = records_[i];
      out_.bytes.clear();
      Value(record.shape, record.address, 0);
      body.Number(uint64_t(record.shape));
      body.Text(out_.bytes);
    }
    ByteWriter all;
    all.Text(name);
    Shapes(all);
    all.Number(records_.size());
    all.bytes += body.bytes;
    // Taken over everything behind the sum itself; the mark is not part of it.
    const uint64_t sum = GraphChecksum(all.bytes);
    ByteWriter file;
    file.bytes = Mark;
    file.Raw(&sum, sizeof(sum));
    file.bytes += all.bytes;
    return std::move(file.bytes);
  }

private:
  struct Field {
    std::string_view name;
    int shape;
    ptrdiff_t offset;
  };
  struct Shape {
    const Type* type;
    // Numbers of other shapes. They stay 0 where the type has none, though 0 is also the root's
    // shape.
    int item = 0, key = 0;
    bool seen = false; // its fields are known once there was a record
    std::vector<Field> fields = {};
  };
  struct Record {
    const void* address;
    int shape;
  };

  int ShapeOf(const Type& type) {
    auto [found, isNew] = numbers_.try_emplace(&type, int(shapes_.size()));
    // Copied before the recursion, which may rehash the map. The type already has its number by
    // then, so one that contains itself finds it and the recursion ends. A list of ints as the
    // root gets 0, its int 1.
    const int number = found->second;
    if (!isNew) return number;
    Shape& shape = shapes_.emplace_back(Shape{&type}); // a deque: stays where it is
    if (type.item) shape.item = ShapeOf(type.item());
    if (type.key) shape.key = ShapeOf(type.key());
    return number;
  }

  // Recursion follows only what is held in place. Shared records start again at depth 0 from the
  // queue, so a long chain of them doesn't count against Deepest.
  void Value(int number, const void* value, int depth) {
    if (depth > Deepest) throw std::runtime_error("lists nest too deep");
    Shape& shape = shapes_[size_t(number)];
    const Type& type = *shape.type;
    switch (type.kind) {
    case Kind::Bool:
      return out_.Byte(*static_cast<const bool*>(value));
    case Kind::Enum:
    case Kind::Int:
      return out_.Whole(*static_cast<const int*>(value));
    case Kind::Int64:
      return out_.Whole(*static_cast<const int64_t*>(value));
    case Kind::Float:
      return out_.Raw(value, sizeof(float));
    case Kind::Date:
    case Kind::Double:
      return out_.Raw(value, sizeof(double));
    case Kind::Vector:
      return out_.Raw(value, size_t(type.floats) * sizeof(float));
    case Kind::Text:
      return out_.Text(*static_cast<const std::string*>(value));
    case Kind::Record:
      // Listing fields needs an actual record, so the first one met provides them. From then on
      // the list stays as it is, even when a field leads to another value of this shape.
      if (!std::exchange(shape.seen, true))
        for (const Member& member : MembersOf(type, const_cast<void*>(value)))
          shape.fields.push_back({member.name, ShapeOf(*member.type), member.offset});
      for (const Field& field : shape.fields)
        Value(field.shape, static_cast<const char*>(value) + field.offset, depth + 1);
      if (shape.fields.empty()) out_.Byte(0); // nothing takes no room, so that counts can be checked
      return;
    case Kind::List: {
      const size_t count = type.count(value);
      out_.Number(count);
      for (size_t i = 0; i < count; ++i) Value(shape.item, type.at(const_cast<void*>(value), i), depth + 1);
      return;
    }
    case Kind::Map:
      out_.Number(type.count(value));
      type.walk(const_cast<void*>(value), [&](const void* key, void* item) {
        Value(shape.key, key, depth + 1);
        Value(shape.item, item, depth + 1);
      });
      return;
    case Kind::Optional: {
      const void* present = type.get(value);
      out_.Byte(present != nullptr);
      if (present) Value(shape.item, present, depth + 1);
      return;
    }
    case Kind::Shared: {
      const void* record = type.get(value);
      // Place 0 belongs to the root and pointers are given places from 1 on, so 0 is free to mean
      // null.
      if (!record) return out_.Number(0);
      // Kept by shape as well as address, because a record and its first member can lie at the
      // same address.
      auto [found, isNew] = places_[size_t(shape.item)].try_emplace(record, records_.size());
      if (isNew) records_.push_back({record, shape.item});
      return out_.Number(found->second);
    }
    case Kind::Reference:
      return;
    }
  }

  void Shapes(ByteWriter& out) {
    out.Number(shapes_.size());
    for (const Shape& shape : shapes_) {
      out.Byte(int(shape.type->kind));
      out.Byte(shape.type->floats);
      out.Number(uint64_t(shape.item));
      out.Number(uint64_t(shape.key));
      out.Number(shape.fields.size());
      for (const Field& field : shape.fields) {
        out.Text(field.name);
        out.Number(uint64_t(field.shape));
      }
    }
  }

  ByteWriter out_;
  std::deque<Shape> shapes_;
  std::unordered_map<const Type*, int> numbers_;
  // Queue and numbering in one: nothing is taken out, so an index remains a record's number.
  std::vector<Record> records_;
  std::unordered_map<size_t, std::unordered_map<const void*, size_t>> places_; // by shape, then address
};

} // namespace

std::string GraphToBytes(const Type& type, const std::type_info& name, const void* record) {
  try {
    return Writer().Write(type, World::NameOf(name), record);
  } catch (const std::exception& error) { LogError("Can't save " + World::NameOf(name) + ": " + error.what()); }
  return "";
}

} // namespace ember
