/*
 * Turns values into JSON by their Type descriptions, and keeps them in scrambled files. Write goes
 * by the kind of a value and calls itself for the parts of records, lists, maps and optionals, all
 * appending to one string. Saving scrambles the finished text, and reading puts the file through
 * the same Scramble before it is parsed, so that function has to undo itself.
 */
#include "game/framework/json_serializ.h"
#include "engine/content/scrambler.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include <charconv>

namespace Orbek {
namespace {

void Quote(std::string_view text, std::string& json) {
  json += '"';
  for (const char sign : text)
    if (uint8_t(sign) < ' ') {
      char escaped[8];
      std::snprintf(escaped, sizeof escaped, "\\u%04x", sign);
      json += escaped;
    } else (sign == '"' || sign == '\\' ? json += '\\' : json) += sign;
  json += '"';
}

// As short as it can be without losing anything.
template <class T> void Number(const void* value, std::string& json) {
  char digits[32];
  json.append(digits, std::to_chars(digits, std::end(digits), *static_cast<const T*>(value)).ptr);
}

void Write(const Type& type, void* value, std::string& json);

struct RecordWriter : FieldSink {
  std::string& json;
  explicit RecordWriter(std::string& json) : json(json) {}
  void Field(std::string_view name, const Type& type, void* value) override {
    // No finished value ends in an opening brace, since even texts end in their quote. So that
    // character at the end means that this is the first field, and no comma is due.
    if (json.back() != '{') json += ", ";
    Quote(name, json);
    json += ": ";
    Write(type, value, json);
  }
};

void Write(const Type& type, void* value, std::string& json) {
  switch (type.kind) {
  case Kind::Bool:
    json += *static_cast<bool*>(value) ? "true" : "false";
    break;
  case Kind::Int:
  case Kind::Enum:
    Number<int>(value, json);
    break;
  case Kind::Int64:
    Number<int64_t>(value, json);
    break;
  case Kind::Float:
    Number<float>(value, json);
    break;
  case Kind::Double:
    Number<double>(value, json);
    break;
  case Kind::Text:
    Quote(*static_cast<std::string*>(value), json);
    break;
  case Kind::Date:
    Number<int64_t>(&static_cast<DateTime*>(value)->ticks, json);
    break;
  case Kind::Vector:
    json += '[';
    for (int i = 0; i < type.floats; ++i) {
      if (i) json += ", ";
      Number<float>(static_cast<float*>(value) + i, json);
    }
    json += ']';
    break;
  case Kind::Record: {
    json += '{';
    RecordWriter fields(json);
    type.each(value, fields);
    json += '}';
    break;
  }
  case Kind::List:
    json += '[';
    for (size_t i = 0; i < type.count(value); ++i) {
      if (i) json += ", ";
      Write(type.item(), type.at(value, i), json);
    }
    json += ']';
    break;
  case Kind::Map:
    json += '{';
    type.walk(value, [&](const void* key, void* item) {
      if (json.back() != '{') json += ", ";
      std::string name;
      // JSON allows only texts as keys. Others are written into a string of their own first and
      // then quoted, so the number 7 becomes "7".
      if (type.key().kind == Kind::Text) name = *static_cast<const std::string*>(key);
      else Write(type.key(), const_cast<void*>(key), name);
      Quote(name, json);
      json += ": ";
      Write(type.item(), item, json);
    });
    json += '}';
    break;
  case Kind::Optional:
  case Kind::Shared:
    if (void* present = type.get(value)) Write(type.item(), present, json);
    else json += "null";
    break;
  case Kind::Reference: // leads to an object of the running game
    json += "null";
    break;
  }
}

} // namespace

std::string JsonSerializ::ToJson(const Type& type, const void* value) {
  std::string json;
  Orbek::Write(type, const_cast<void*>(value), json);
  return json;
}

bool JsonSerializ::Write(const Path& file, std::string json) {
  Scramble(json);
  return WriteFile(file, json);
}

bool JsonSerializ::Read(const Path& file, const Type& type, const std::string& name, void* value) {
  // A file that can't be read and an exception from parsing both end as one line in the log and
  // false. The value may be partly filled by then, so DeserializeObj gives it out only after true.
  try {
    auto json = ReadFile(file);
    if (!json) throw std::runtime_error("can't read " + file.string());
    Scramble(*json);
    ReadValue(ParseJson(*json, file.filename().string()), type, value, {LogMistake});
    return true;
  } catch (const std::exception& error) {
    LogError(Format("读取{0}数据失败:{1}", name, error.what()));
    return false;
  }
}

} // namespace Orbek
