// The bytes: a mark, a checksum, the name of the root record, the shapes (kinds and field names of all types), then the
// records that something points to. The first of them is the root; the others stand for themselves, so that a reader
// which doesn't know a field can skip it and still find what it shares with others.
#include "engine/core/save_graph.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include <algorithm>
#include <cstring>
#include <deque>
#include <unordered_map>

namespace ember {
namespace {

constexpr std::string_view Mark = "EMBERSAVE1";
constexpr int Deepest = 100; // lists within lists; what is shared doesn't nest

struct Member {
  // Only a view: the writer keeps it until the shapes are written, so the names that `each` hands
  // out must live that long.
  std::string_view name;
  const Type* type;
  ptrdiff_t offset;
};
// Where the fields of a record lie. The same for all of its type, so this is asked only once.
std::vector<Member> MembersOf(const Type& type, void* record) {
  struct Sink : FieldSink {
    char* record;
    std::vector<Member> members;
    void Field(std::string_view name, const Type& type, void* value) override {
      // References aren't saved, and a reader finds no member for them, so such a field keeps what
      // it holds.
      if (type.kind != Kind::Reference) members.push_back({name, &type, static_cast<char*>(value) - record});
    }
  } sink;
  sink.record = static_cast<char*>(record);
  type.each(record, sink);
  return std::move(sink.members);
}

// ---- writing ----

class Output {
public:
  std::string bytes;
  void Raw(const void* data, size_t size) { bytes.append(static_cast<const char*>(data), size); }
  void Byte(int value) { bytes += char(value); }
  // Seven bits to a byte, the lowest first, with the high bit set while more follow: 300 becomes
  // 0xAC 0x02.
  void Count(uint64_t value) {
    for (; value >= 0x80; value >>= 7) bytes += char(value | 0x80);
    bytes += char(value);
  }
  // Small numbers of either sign take little room.
  void Whole(int64_t value) { Count(uint64_t(value) << 1 ^ uint64_t(value >> 63)); }
  void Text(std::string_view text) {
    Count(text.size());
    bytes += text;
  }
};

// Good for one graph. The root is record 0, and each object first met through a shared pointer
// gets the next number. Shapes and their fields become known only while values are written, so the
// records are collected in a body of their own and put behind the shapes at the end.
class Writer {
public:
  std::string Write(const Type& type, std::string_view name, const void* root) {
    records_.push_back({root, ShapeOf(type)});
    Output body;
    for (size_t i = 0; i < records_.size(); ++i) { // grows while writing
      // A copy, because Value may add records and so move the vector's contents.
      const Record record = records_[i];
      // Each record is written by itself first, as its length has to stand before it. By that
      // length a reader finds the next record without understanding this one.
      out_.bytes.clear();
      Value(record.shape, record.address, 0);
      body.Count(uint64_t(record.shape));
      body.Text(out_.bytes);
    }
    Output all;
    all.Text(name);
    Shapes(all);
    all.Count(records_.size());
    all.bytes += body.bytes;
    const uint64_t sum = GraphChecksum(all.bytes);
    Output file;
    file.bytes = Mark;
    // Like floats and doubles, the sum goes out in the byte order of the machine and is read back
    // the same way.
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
    int item = 0, key = 0;
    // If all lists of a record type are empty, its shape is saved without fields, which does no
    // harm as no value of it follows.
    bool seen = false; // its fields are known once there was a record
    std::vector<Field> fields = {};
  };
  struct Record {
    const void* address;
    int shape;
  };

  int ShapeOf(const Type& type) {
    // The number is given before item and key are looked at, so a type that leads back to itself
    // finds its own entry. It is copied out at once, since the calls below may rehash the map and
    // make `found` invalid.
    auto [found, isNew] = numbers_.try_emplace(&type, int(shapes_.size()));
    const int number = found->second;
    if (!isNew) return number;
    Shape& shape = shapes_.emplace_back(Shape{&type}); // a deque: stays where it is
    if (type.item) shape.item = ShapeOf(type.item());
    if (type.key) shape.key = ShapeOf(type.key());
    return number;
  }

  // Writes each kind in just the order and width in which Reader::Value and Reader::Skip take it;
  // a change to one kind has to be made in all three.
  void Value(int number, const void* value, int depth) {
    // The reader counts depth the same way and has the same limit, so nesting that can be saved
    // isn't refused on loading.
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
      // All fields are gathered before the first is written, so a nested record of the same type
      // already finds the list complete.
      if (!std::exchange(shape.seen, true))
        for (const Member& member : MembersOf(type, const_cast<void*>(value)))
          shape.fields.push_back({member.name, ShapeOf(*member.type), member.offset});
      for (const Field& field : shape.fields)
        Value(field.shape, static_cast<const char*>(value) + field.offset, depth + 1);
      if (shape.fields.empty()) out_.Byte(0); // nothing takes no room, so that counts can be checked
      return;
    case Kind::List: {
      const size_t count = type.count(value);
      out_.Count(count);
      for (size_t i = 0; i < count; ++i) Value(shape.item, type.at(const_cast<void*>(value), i), depth + 1);
      return;
    }
    case Kind::Map:
      out_.Count(type.count(value));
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
      // 0 is the number of the root, and the reader takes it to mean no object.
      if (!record) return out_.Count(0);
      // The first meeting gives the object its number, later ones repeat it, and its contents
      // follow as a separate record; so a ring of pointers ends here. The shape is part of the key
      // because an object and its first field can have the same address.
      auto [found, isNew] = places_[size_t(shape.item)].try_emplace(record, records_.size());
      if (isNew) records_.push_back({record, shape.item});
      return out_.Count(found->second);
    }
    case Kind::Reference:
      return;
    }
  }

  void Shapes(Output& out) {
    out.Count(shapes_.size());
    for (const Shape& shape : shapes_) {
      out.Byte(int(shape.type->kind));
      out.Byte(shape.type->floats);
      // 0 where the type has no item or key. That passes the reader's range check, since there is
      // at least this one shape.
      out.Count(uint64_t(shape.item));
      out.Count(uint64_t(shape.key));
      out.Count(shape.fields.size());
      for (const Field& field : shape.fields) {
        out.Text(field.name);
        out.Count(uint64_t(field.shape));
      }
    }
  }

  Output out_;
  std::deque<Shape> shapes_;
  std::unordered_map<const Type*, int> numbers_;
  std::vector<Record> records_;
  std::unordered_map<size_t, std::unordered_map<const void*, size_t>> places_; // by shape, then address
};

// ---- reading ----

struct Damaged : std::runtime_error {
  Damaged() : std::runtime_error("the data is damaged") {}
};

// Thrown when the bytes are whole but hold a root of another name or kind.
struct AnotherRecord : std::runtime_error {
  AnotherRecord() : std::runtime_error("it is another record") {}
};

// The part of the bytes that is still unread. Every read ends up in Take, whose length check keeps
// it within the data. Take and Text hand out views, so the bytes must outlive what was read.
class Input {
public:
  explicit Input(std::string_view bytes = {}) : left_(bytes) {}
  size_t Left() const { return left_.size(); }
  std::string_view Take(size_t size) {
    if (size > left_.size()) throw Damaged();
    const std::string_view taken = left_.substr(0, size);
    left_.remove_prefix(size);
    return taken;
  }
  void Raw(void* to, size_t size) { std::memcpy(to, Take(size).data(), size); }
  uint8_t Byte() { return uint8_t(Take(1)[0]); }
  // Undoes Output::Count: 0xAC 0x02 gives 44 + (2 << 7) = 300. Ten bytes are enough for 64 bits,
  // so a tenth that announces another one is damage.
  uint64_t Number() {
    uint64_t value = 0;
    for (int shift = 0; shift < 64; shift += 7) {
      const uint8_t byte = Byte();
      value |= uint64_t(byte & 0x7f) << shift;
      if (byte < 0x80) return value;
    }
    throw Damaged();
  }
  // The lowest bit holds the sign: 0, 1, 2, 3 stand for 0, -1, 1, -2.
  int64_t Whole() {
    const uint64_t value = Number();
    return int64_t(value >> 1) ^ -int64_t(value & 1);
  }
  // Of things that follow: each takes at least a byte.
  size_t Count() {
    const uint64_t count = Number();
    // Without this a damaged count could make a resize ask for an enormous amount of memory.
    if (count > left_.size()) throw Damaged();
    return size_t(count);
  }
  size_t Below(size_t end) {
    const uint64_t number = Number();
    if (number >= end) throw Damaged();
    return size_t(number);
  }
  std::string_view Text() { return Take(Count()); }

private:
  std::string_view left_;
};

// Made for one call of Read. Field names and record bytes stay views into the string given there,
// which has to live until Read returns.
class Reader {
public:
  void Read(std::string_view bytes, const Type& type, std::string_view name, void* root) {
    Input in(bytes);
    uint64_t sum = 0;
    if (in.Take(Mark.size()) != Mark) throw Damaged();
    in.Raw(&sum, sizeof(sum));
    // What is left at this point begins right behind the sum, which is the same stretch that the
    // writer summed up.
    if (sum != GraphChecksum(bytes.substr(bytes.size() - in.Left()))) throw Damaged();
    if (in.Text() != name) throw AnotherRecord();
    ReadShapes(in);
    records_.resize(in.Count());
    if (records_.empty()) throw Damaged();
    // This only cuts the file into records. Their contents are read once the root or something
    // reached from it points to them.
    for (Record& record : records_) {
      record.shape = in.Below(shapes_.size());
      record.bytes = in.Text();
    }
    if (in.Left()) throw Damaged();
    // Value takes it for granted that shape and type fit. The root is checked here, the fields of
    // records in PlanFor.
    if (!Fits(records_[0].shape, type)) throw AnotherRecord();
    records_[0].type = &type;
    Fill(records_[0], root);
    for (size_t i = 0; i < waiting_.size(); ++i) Fill(*waiting_[i], waiting_[i]->made.get()); // grows while reading
  }

private:
  struct Field {
    size_t shape;
    const Type* type; // null: unknown here, skipped
    ptrdiff_t offset;
  };
  struct Plan { // how a shape of the file goes into a type of the program
    const Type* type;
    std::vector<Field> fields;
  };
  struct Shape {
    Kind kind;
    int floats;
    size_t item, key;
    std::vector<std::pair<std::string_view, size_t>> fields;
    std::deque<Plan> plans;
  };
  struct Record {
    size_t shape = 0;
    std::string_view bytes;
    const Type* type = nullptr;
    std::shared_ptr<void> made;
  };

  void ReadShapes(Input& in) {
    shapes_.resize(in.Count());
    for (Shape& shape : shapes_) {
      shape.kind = Kind(in.Byte());
      shape.floats = in.Byte();
      // The comparison also turns away numbers beyond the known kinds, so a new kind that is to be
      // saved must stand before Reference. A vector without floats would take no room and defeat
      // the check in Count.
      if (shape.kind >= Kind::Reference || (shape.kind == Kind::Vector && !shape.floats)) throw Damaged();
      shape.item = in.Below(shapes_.size());
      shape.key = in.Below(shapes_.size());
      shape.fields.resize(in.Count());
      for (auto& [name, number] : shape.fields) {
        name = in.Text();
        number = in.Below(shapes_.size());
      }
    }
  }

  // The fields of a record aren't compared, just its kind. Where a list of Float has become a list
  // of Double, the whole field doesn't fit and PlanFor has it skipped.
  bool Fits(size_t number, const Type& type) const {
    const Shape& shape = shapes_[number];
    // Whole numbers are written alike, so that a counter may grow into a larger kind.
    const auto plain = [](Kind kind) { return kind == Kind::Int64 || kind == Kind::Enum ? Kind::Int : kind; };
    return plain(shape.kind) == plain(type.kind) && shape.floats == type.floats &&
           (!type.item || Fits(shape.item, type.item())) && (!type.key || Fits(shape.key, type.key()));
  }

  // Matches fields by name, so their order may change. If {a, b} was saved and the type now has
  // {b, c}, a is skipped, b is read and c keeps its value. Worked out once for each pair of shape
  // and type; `record` only serves to measure the offsets.
  const Plan& PlanFor(Shape& shape, const Type& type, void* record) {
    for (const Plan& plan : shape.plans)
      if (plan.type == &type) return plan;
    Plan& plan = shape.plans.emplace_back(Plan{&type, {}});
    const std::vector<Member> members = MembersOf(type, record);
    for (auto& [name, number] : shape.fields) {
      auto member = std::find_if(members.begin(), members.end(),
                                 [&, name = std::string_view(name)](auto& m) { return m.name == name; });
      const bool known = member != members.end() && Fits(number, *member->type);
      plan.fields.push_back({number, known ? member->type : nullptr, known ? member->offset : 0});
    }
    return plan;
  }

  void Fill(Record& record, void* value) {
    in_ = Input(record.bytes);
    Value(record.shape, *record.type, value, 0);
    // A record has to use up its bytes exactly; a remainder means that shape and contents don't
    // belong together.
    if (in_.Left()) throw Damaged();
  }

  // The value's type fits the shape.
  void Value(size_t number, const Type& type, void* value, int depth) {
    if (depth > Deepest) throw Damaged();
    Shape& shape = shapes_[number];
    switch (type.kind) {
    case Kind::Bool:
      *static_cast<bool*>(value) = in_.Byte() != 0;
      return;
    case Kind::Enum:
    case Kind::Int:
      *static_cast<int*>(value) = int(in_.Whole());
      return;
    case Kind::Int64:
      *static_cast<int64_t*>(value) = in_.Whole();
      return;
    case Kind::Float:
      return in_.Raw(value, sizeof(float));
    case Kind::Date:
    case Kind::Double:
      return in_.Raw(value, sizeof(double));
    case Kind::Vector:
      return in_.Raw(value, size_t(type.floats) * sizeof(float));
    case Kind::Text:
      *static_cast<std::string*>(value) = in_.Text();
      return;
    case Kind::Record:
      for (const Field& field : PlanFor(shape, type, value).fields) {
        if (field.type) Value(field.shape, *field.type, static_cast<char*>(value) + field.offset, depth + 1);
        else Skip(field.shape, depth + 1);
      }
      // Takes the filler byte that the writer puts in for a record without fields. The file's
      // shape decides, not the type, which may have fields by now.
      if (shape.fields.empty()) in_.Byte();
      return;
    case Kind::List: {
      // A list that can append takes all saved items; one of fixed size takes as many as it has
      // places, and the rest must still be skipped to reach what follows.
      const size_t count = in_.Count(), room = type.append ? count : type.count(value);
      if (type.append) type.clear(value);
      for (size_t i = 0; i < count; ++i) {
        if (i < room) Value(shape.item, type.item(), type.append ? type.append(value) : type.at(value, i), depth + 1);
        else Skip(shape.item, depth + 1);
      }
      return;
    }
    case Kind::Map:
      type.clear(value);
      for (size_t left = in_.Count(); left > 0; --left) {
        // The key stands before its item in the file, so it is read during the call, and the item
        // then goes to the place that the call returns.
        void* item = type.insertRead(value, [&](void* key) { Value(shape.key, type.key(), key, depth + 1); });
        Value(shape.item, type.item(), item, depth + 1);
      }
      return;
    case Kind::Optional:
      if (in_.Byte()) Value(shape.item, type.item(), type.make(value), depth + 1);
      else type.clear(value);
      return;
    case Kind::Shared: {
      const size_t place = in_.Below(records_.size());
      if (!place) return type.clear(value);
      Record& record = records_[place];
      // `made` no longer knows its type. Sharing it with a holder of another type would read the
      // object's memory as something else.
      if (record.shape != shape.item || (record.type && record.type != &type.item())) throw Damaged();
      if (record.made) return type.share(value, record.made);
      type.make(value);
      record.made = type.hold(value);
      record.type = &type.item();
      // Filled later by Read, not here: in_ is still in the middle of the current record, and a
      // long chain of objects would otherwise nest as deep as it is long.
      waiting_.push_back(&record);
      return;
    }
    case Kind::Reference:
      return;
    }
  }

  // Follows the shapes of the file alone. A record shape that names itself as its first field
  // would go round without taking a byte, and the depth check ends that.
  void Skip(size_t number, int depth) {
    if (depth > Deepest) throw Damaged();
    const Shape& shape = shapes_[number];
    switch (shape.kind) {
    case Kind::Bool:
      in_.Byte();
      return;
    case Kind::Enum:
    case Kind::Int:
    case Kind::Int64:
    // A record number is stored like the whole numbers, and for skipping the sign doesn't matter.
    case Kind::Shared:
      in_.Number();
      return;
    case Kind::Float:
      in_.Take(sizeof(float));
      return;
    case Kind::Date:
    case Kind::Double:
      in_.Take(sizeof(double));
      return;
    case Kind::Vector:
      in_.Take(size_t(shape.floats) * sizeof(float));
      return;
    case Kind::Text:
      in_.Text();
      return;
    case Kind::Record:
      for (auto& field : shape.fields) Skip(field.second, depth + 1);
      if (shape.fields.empty()) in_.Byte();
      return;
    case Kind::List:
      for (size_t left = in_.Count(); left > 0; --left) Skip(shape.item, depth + 1);
      return;
    case Kind::Map:
      for (size_t left = in_.Count(); left > 0; --left) {
        Skip(shape.key, depth + 1);
        Skip(shape.item, depth + 1);
      }
      return;
    case Kind::Optional:
      if (in_.Byte()) Skip(shape.item, depth + 1);
      return;
    case Kind::Reference:
      return;
    }
  }

  Input in_;
  std::deque<Shape> shapes_;
  std::vector<Record> records_;
  std::vector<Record*> waiting_; // made, but still empty
};

// The game's own words for it.
void LogFailure(const std::type_info& name, std::string_view why) {
  // Says in Chinese that reading the data of {0} failed, and then why.
  LogError(Format("读取{0}数据失败:{1}", World::NameOf(name), why));
}

} // namespace

// Every flipped bit changes it.
uint64_t GraphChecksum(std::string_view bytes) {
  // The last word is filled up with zeros, so the length goes in as well; otherwise a zero byte
  // added to a short end would give the same sum.
  uint64_t sum = 0xcbf29ce484222325u ^ bytes.size();
  while (!bytes.empty()) {
    uint64_t word = 0;
    const size_t length = std::min(bytes.size(), sizeof(word));
    std::memcpy(&word, bytes.data(), length);
    // Multiplying by an odd number and the xor with the upper half can both be undone, so two sums
    // that differ once stay different as long as the words that follow are the same.
    sum = (sum ^ word) * 0x100000001b3u;
    sum ^= sum >> 32;
    bytes.remove_prefix(length);
  }
  return sum;
}

// What Writer throws, such as for lists nested too deep, ends here as a log line.
std::string GraphToBytes(const Type& type, const std::type_info& name, const void* record) {
  try {
    return Writer().Write(type, World::NameOf(name), record);
  } catch (const std::exception& error) { LogError("Can't save " + World::NameOf(name) + ": " + error.what()); }
  return "";
}

bool BytesToGraph(std::string_view bytes, const Type& type, const std::type_info& name, void* record) {
  try {
    // A new Reader each time, as shapes, records and queue of an earlier call would get in the
    // way.
    Reader().Read(bytes, type, World::NameOf(name), record);
    return true;
  } catch (const std::exception& error) { LogFailure(name, error.what()); }
  return false;
}

// Looks only at whether the file can be read and logs it if not; whether the contents are sound is
// found out by BytesToGraph.
std::optional<std::string> ReadGraphFile(const Path& file, const std::type_info& name) {
  auto bytes = ReadFile(file);
  if (!bytes) LogFailure(name, "can't read " + file.string());
  return bytes;
}

} // namespace ember
