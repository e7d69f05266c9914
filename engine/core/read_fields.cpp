/*
 * Fills typed memory from parsed nodes, led by a Type that describes the memory. ReadValue chooses
 * by kind and calls itself for list items, map keys and values, and optionals. A record goes
 * through ReadRecord, where a RecordReader is told of each field, looks it up in the node and
 * hands it back to ReadValue. Mistakes go to the error callback together with their node, and
 * reading carries on with the next value.
 */
#include "engine/core/read_fields.h"
#include "engine/core/color.h"
#include "engine/core/log.h"
#include "engine/core/maths.h"
#include "engine/core/words.h"
#include <cmath>
#include <limits>

namespace ember {
namespace {

// Leaves `value` alone when it returns false, which is how a mistaken field keeps what it had.
template <class T> bool Number(std::string_view text, T& value) {
  if (!text.empty() && text.front() == '+') text.remove_prefix(1);
  if (const auto number = ReadNumber<T>(text)) return value = *number, true;
  if constexpr (std::is_integral_v<T>) { // "3.0" is an int too
    double real = 0;
    // "2.5" fails the floor test. The bound of 9e18 is needed for 64 bits: their maximum rounds up
    // to 2^63 as a double, so the range check below would let 2^63 through and the cast would
    // overflow.
    if (!Number(text, real) || real != std::floor(real) || std::abs(real) > 9e18) return false;
    if (real < double(std::numeric_limits<T>::min()) || real > double(std::numeric_limits<T>::max())) return false;
    value = T(real);
    return true;
  }
  return false;
}

// "top-right" names the same as TopRight.
bool SameName(std::string_view a, std::string_view b) {
  size_t i = 0, j = 0;
  // Gives '\0' at the end of a text, so a shorter name differs from a longer one there, and two
  // names that end together are the same.
  const auto next = [](std::string_view text, size_t& at) {
    while (at < text.size() && text[at] == '-') ++at;
    return at < text.size() ? char(std::tolower(static_cast<unsigned char>(text[at++]))) : '\0';
  };
  while (true) {
    const char x = next(a, i);
    if (x != next(b, j)) return false;
    if (!x) return true;
  }
}

// Counts from 0, and gives -1 when no name fits. `names` is a local view that TakeName shortens
// from the front, which is what ends the loop.
int PlaceIn(std::string_view names, std::string_view wanted) {
  for (int place = 0; !names.empty(); ++place)
    if (SameName(fields::TakeName(names), wanted)) return place;
  return -1;
}

// Reads a node's fields in the order of the record. Most rows are written in that order, so the next one is tried
// first.
class RecordReader : public FieldSink {
public:
  RecordReader(const Node& node, const ReadOptions& options) : node_(node), options_(options) {}
  void Field(std::string_view name, const Type& type, void* value) override {
    const Node* found = nullptr;
    const size_t count = node_.fields.size();
    for (size_t i = 0; i < count && !found; ++i) {
      // Starts after the last hit and wraps around: with three fields and next_ at 2 it tries 2,
      // 0, 1. An empty node never gets here, so count isn't 0.
      const size_t place = (next_ + i) % count;
      if (node_.fields[place].first != name) continue;
      found = &node_.fields[place].second;
      next_ = place + 1;
      ++used_;
    }
    const bool reference =
        type.kind == Kind::Reference || (type.kind == Kind::List && type.item().kind == Kind::Reference);
    // References go to the callback even when the field is missing, with a null node. Other
    // missing fields are skipped and keep their value.
    if (reference && options_.reference) options_.reference(name, type, value, found);
    else if (found) ReadValue(*found, type, value, options_, name);
    known_.push_back(name);
  }
  void ReportUnknown() const {
    // If as many fields were matched as the node has, none can be unknown, and the search is
    // spared.
    if (used_ == node_.fields.size()) return;
    for (auto& [name, value] : node_.fields)
      if (std::find(known_.begin(), known_.end(), name) == known_.end()) {
        std::string all;
        for (auto known : known_) all += (all.empty() ? "" : ", ") + std::string(known);
        options_.error(value, "there is no field " + Quoted(name) + "; there are: " + all);
      }
  }

private:
  const Node& node_;
  const ReadOptions& options_;
  size_t next_ = 0, used_ = 0;
  std::vector<std::string_view> known_;
};

} // namespace

// `each` must name all fields before it returns, because the report of unknown ones compares
// against the names collected by then.
void ReadRecord(const Node& node, const std::function<void(FieldSink&)>& each, const ReadOptions& options) {
  RecordReader reader(node, options);
  each(reader);
  reader.ReportUnknown();
}

void ReadValue(const Node& node, const Type& type, void* value, const ReadOptions& options, std::string_view name) {
  // Only reports. Callers that must not go on to write leave the function or the case themselves.
  const auto wrong = [&](const char* wanted) {
    options.error(node, (name.empty() ? "" : Quoted(name) + " ") + "should be " + wanted +
                            (node.is == Node::Is::Text ? ", not " + Quoted(node.text) : ""));
  };
  if (node.is == Node::Is::Nothing && type.kind != Kind::Optional && type.kind != Kind::Shared)
    return; // keeps its value
  switch (type.kind) {
  case Kind::Bool:
    if (node.text == "true" || node.text == "1") *static_cast<bool*>(value) = true;
    else if (node.text == "false" || node.text == "0") *static_cast<bool*>(value) = false;
    else wrong("true or false");
    break;
  case Kind::Int:
    if (!Number(node.text, *static_cast<int*>(value))) wrong("a whole number");
    break;
  case Kind::Int64:
    if (!Number(node.text, *static_cast<int64_t*>(value))) wrong("a whole number");
    break;
  case Kind::Float:
    if (!Number(node.text, *static_cast<float*>(value))) wrong("a number");
    break;
  case Kind::Double:
    if (!Number(node.text, *static_cast<double*>(value))) wrong("a number");
    break;
  case Kind::Text:
    if (node.is == Node::Is::Text) *static_cast<std::string*>(value) = node.text;
    else wrong("a text");
    break;
  case Kind::Date:
    if (!Number(node.text, static_cast<DateTime*>(value)->ticks)) wrong("a date in ticks");
    break;
  case Kind::Enum: {
    int& number = *static_cast<int*>(value);
    // A number is taken as it is; otherwise the place of the name counts. With the names Left and
    // TopRight, "top-right" gives 1.
    if (Number(node.text, number)) break;
    const int place = PlaceIn(type.names, node.text);
    if (place >= 0) number = place;
    else wrong(("one of " + std::string(type.names)).c_str());
    break;
  }
  case Kind::Vector: {
    auto* floats = static_cast<float*>(value);
    // "2" fills three floats with 2, 2, 2. With four floats a colour is tried first, so a text
    // that reads as both is a colour.
    if (node.is == Node::Is::Text) { // one number stands for all
      if (type.floats == 4)
        if (const auto color = ParseColor(node.text)) {
          *static_cast<vec4*>(value) = *color;
          break;
        }
      float all = 0;
      if (!Number(node.text, all)) return wrong(type.floats == 4 ? "a colour, or numbers" : "numbers");
      std::fill_n(floats, type.floats, all);
    } else if (int(node.items.size()) != type.floats)
      wrong(("a list of " + std::to_string(type.floats) + " numbers").c_str());
    else
      for (int i = 0; i < type.floats; ++i)
        if (!Number(node.items[i].text, floats[i])) wrong("numbers");
    break;
  }
  case Kind::Record:
    if (node.is != Node::Is::Map) return wrong("fields with values");
    ReadRecord(
        node, [&](FieldSink& sink) { type.each(value, sink); }, options);
    break;
  case Kind::List: {
    const size_t count = node.is == Node::Is::List ? node.items.size() : 1;
    // A list that can grow is replaced as a whole. One of fixed size is filled from the front: two
    // values for three places leave the third as it was, and four are refused before anything is
    // written.
    if (type.append) type.clear(value);
    else if (count > type.count(value))
      return wrong(("at most " + std::to_string(type.count(value)) + " values").c_str());
    for (size_t i = 0; i < count; ++i)
      ReadValue(node.is == Node::Is::List ? node.items[i] : node, type.item(),
                type.append ? type.append(value) : type.at(value, i), options, name);
    break;
  }
  case Kind::Map:
    if (node.is != Node::Is::Map) return wrong("keys with values");
    type.clear(value);
    for (auto& [key, item] : node.fields) {
      // The key becomes a node of its own so that it is read by the same rules as a value. It
      // borrows file and line from its item, so that a mistake in it can be located.
      Node keyNode(key);
      keyNode.file = item.file;
      keyNode.line = item.line;
      // The key is read into storage that insert provides, and the address that comes back is
      // where the item's value goes.
      void* into = type.insert(value, [&](void* k) { ReadValue(keyNode, type.key(), k, options, name); });
      ReadValue(item, type.item(), into, options, name);
    }
    break;
  case Kind::Optional:
  case Kind::Shared:
    // Here an empty node has a meaning: it clears the value, where other kinds keep theirs.
    if (node.is == Node::Is::Nothing) type.clear(value);
    else ReadValue(node, type.item(), type.make(value), options, name);
    break;
  case Kind::Reference:
    // Reached by references that RecordReader didn't hand over itself, such as those inside maps
    // or optionals.
    if (options.reference) options.reference(name, type, value, &node);
    else wrong("left out: references only work in templates");
    break;
  }
}

void LogMistake(const Node& where, const std::string& what) { LogError(where.Place() + ": " + what); }

} // namespace ember
