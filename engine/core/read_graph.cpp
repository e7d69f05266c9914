/*
 * Turns the bytes of a saved graph back into objects, also when their types have gained or lost
 * fields since. BytesToGraph makes a Reader for one call, which checks the mark, the checksum and
 * the root's name, reads the shapes and cuts out the records before it writes into the caller's
 * object. Shared objects are made empty where they are first met and filled later from a queue, so
 * that rings and several holders end up at one object. Errors are thrown inside and come out as a
 * log line and false; ReadGraphFile only fetches the bytes.
 */
#include "engine/core/format.h"
#include "engine/core/graph_form.h"
#include "engine/core/log.h"
#include "engine/core/world.h"

namespace ember {
namespace {
using namespace graph;

// Kept apart from damage: the checksum was right, but the root's name or kind isn't the one that
// was asked for.
struct AnotherRecord : std::runtime_error {
  AnotherRecord() : std::runtime_error("it is another record") {}
};

class Reader {
public:
  void Read(std::string_view bytes, const Type& type, std::string_view name, void* root) {
    ByteReader in(bytes);
    uint64_t sum = 0;
    if (in.Take(Mark.size()) != Mark) throw DamagedBytes();
    in.Raw(&sum, sizeof(sum));
    // The sum covers all that stands behind it and is compared before any count or number in there
    // is used.
    if (sum != GraphChecksum(bytes.substr(bytes.size() - in.Left()))) throw DamagedBytes();
    if (in.Text() != name) throw AnotherRecord();
    ReadShapes(in);
    // Gets its size once: waiting_ keeps pointers into this vector, and another resize could leave
    // them dangling.
    records_.resize(in.Count());
    if (records_.empty()) throw DamagedBytes();
    for (Record& record : records_) {
      record.shape = in.Below(shapes_.size());
      record.bytes = in.Text();
    }
    if (in.Left()) throw DamagedBytes();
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

  void ReadShapes(ByteReader& in) {
    // A shape may name one that comes later, so the list has its full size first and each number
    // is checked against that.
    shapes_.resize(in.Count());
    for (Shape& shape : shapes_) {
      shape.kind = Kind(in.Byte());
      shape.floats = in.Byte();
      if (shape.kind >= Kind::Reference || (shape.kind == Kind::Vector && !shape.floats)) throw DamagedBytes();
      shape.item = in.Below(shapes_.size());
      shape.key = in.Below(shapes_.size());
      shape.fields.resize(in.Count());
      for (auto& [name, number] : shape.fields) {
        name = in.Text();
        number = in.Below(shapes_.size());
      }
    }
  }

  // Goes down through items and keys as far as the program's type has them, so the file can't make
  // it run deeper. An Int fits an Int64, but a Float doesn't fit a Double.
  bool Fits(size_t number, const Type& type) const {
    const Shape& shape = shapes_[number];
    // Whole numbers are written alike, so that a counter may grow into a larger kind.
    const auto plain = [](Kind kind) { return kind == Kind::Int64 || kind == Kind::Enum ? Kind::Int : kind; };
    return plain(shape.kind) == plain(type.kind) && shape.floats == type.floats &&
           (!type.item || Fits(shape.item, type.item())) && (!type.key || Fits(shape.key, type.key()));
  }

  const Plan& PlanFor(Shape& shape, const Type& type, void* record) {
    for (const Plan& plan : shape.plans)
      if (plan.type == &type) return plan;
    // Value walks the fields of a plan while nested records may add plans to the same shape; in a
    // deque the earlier ones stay where they are.
    Plan& plan = shape.plans.emplace_back(Plan{&type, {}});
    const std::vector<Member> members = MembersOf(type, record);
    for (auto& [name, number] : shape.fields) {
      auto member = std::find_if(members.begin(), members.end(),
                                 [&, name = std::string_view(name)](auto& m) { return m.name == name; });
      // A field that is gone or has changed its kind gets a null type. It stays in the plan
      // because its bytes must be stepped over to reach the next field.
      const bool known = member != members.end() && Fits(number, *member->type);
      plan.fields.push_back({number, known ? member->type : nullptr, known ? member->offset : 0});
    }
    return plan;
  }

  void Fill(Record& record, void* value) {
    // Replaces the reading place, so a call from within Value would lose the rest of the outer
    // record. Shared objects wait in the queue instead.
    in_ = ByteReader(record.bytes);
    Value(record.shape, *record.type, value, 0);
    if (in_.Left()) throw DamagedBytes();
  }

  // The value's type fits the shape.
  void Value(size_t number, const Type& type, void* value, int depth) {
    if (depth > Deepest) throw DamagedBytes();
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
      if (shape.fields.empty()) in_.Byte();
      return;
    case Kind::List: {
      // A list that can't append has a fixed number of places. With 3 places and 5 saved items the
      // last 2 are skipped; with 2 saved items the third place keeps what it held.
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
        void* item = type.insert(value, [&](void* key) { Value(shape.key, type.key(), key, depth + 1); });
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
      if (record.shape != shape.item || (record.type && record.type != &type.item())) throw DamagedBytes();
      if (record.made) return type.share(value, record.made);
      type.make(value);
      // Set before the contents are read: if this object leads back to itself, the second meeting
      // finds `made` and shares it instead of making another.
      record.made = type.hold(value);
      record.type = &type.item();
      waiting_.push_back(&record);
      return;
    }
    case Kind::Reference:
      return;
    }
  }

  void Skip(size_t number, int depth) {
    if (depth > Deepest) throw DamagedBytes();
    const Shape& shape = shapes_[number];
    switch (shape.kind) {
    case Kind::Bool:
      in_.Byte();
      return;
    case Kind::Enum:
    case Kind::Int:
    case Kind::Int64:
    // Just the number is dropped. The record behind it is still filled if a known field points to
    // it, and otherwise stays unread.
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

  ByteReader in_;
  std::deque<Shape> shapes_;
  std::vector<Record> records_;
  std::vector<Record*> waiting_; // made, but still empty
};

// The game's own words for it.
void LogFailure(const std::type_info& name, std::string_view why) {
  LogError(Format("读取{0}数据失败:{1}", World::NameOf(name), why));
}

} // namespace

// After false the record may be partly filled, since damage inside a record shows only while it is
// being read. A wrong mark, checksum or name is found before anything is written to it.
bool BytesToGraph(std::string_view bytes, const Type& type, const std::type_info& name, void* record) {
  try {
    Reader().Read(bytes, type, World::NameOf(name), record);
    return true;
  } catch (const std::exception& error) { LogFailure(name, error.what()); }
  return false;
}

std::optional<std::string> ReadGraphFile(const Path& file, const std::type_info& name) {
  auto bytes = ReadFile(file);
  if (!bytes) LogFailure(name, "can't read " + file.string());
  return bytes;
}

} // namespace ember
