// text_names TEXTS OUT: writes a constant for each text in the folder TEXTS, so that code names texts and the compiler
// knows them: texts::t10::no_goods, in OUT/10.h, is the text no_goods of TEXTS/10.yaml.
#include "engine/core/files.h"
#include "tools/pack/tables/texts.h"
#include "tools/pack/yaml.h"
#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>

using namespace ember;

namespace {

// Builds the whole header in memory, so that Write can compare it with the one on disk before it
// touches anything.
std::string Header(int table, const Path& file) {
  // Words of C++ that can't name a constant. The order doesn't matter, as the search goes through
  // them one by one.
  constexpr std::string_view Taken[] = {
      "and",      "auto",     "bool",      "break", "case",   "catch",    "char",     "class",    "const",
      "continue", "default",  "delete",    "do",    "double", "else",     "enum",     "explicit", "export",
      "extern",   "false",    "float",     "for",   "friend", "goto",     "if",       "inline",   "int",
      "long",     "mutable",  "namespace", "new",   "not",    "or",       "operator", "private",  "protected",
      "public",   "register", "return",    "short", "signed", "sizeof",   "static",   "struct",   "switch",
      "template", "this",     "throw",     "true",  "try",    "typename", "union",    "unsigned", "using",
      "virtual",  "void",     "volatile",  "while", "xor"};
  std::stringstream text;
  text << std::ifstream(file).rdbuf();
  const Node texts = pack::ParseYaml(text.str(), file.string(), [](int, const std::string&) {}); // the packer tells

  std::ostringstream header;
  header << "// Written by tools/text_names.cpp.\n#pragma once\n#include \"game/framework/text_name.h\"\n\n"
         << "namespace Orbek::texts::t" << table << " {\n";
  // Carries the number of one entry to the next call of TextNumber. That call has to come before
  // nameless entries are skipped, since the entry after them is given its result.
  int number = 0;
  for (const Node& entry : texts.items) {
    const std::string_view name = entry.Text("name");
    number = pack::TextNumber(entry, number);
    if (name.empty()) continue;
    const bool taken = std::find(std::begin(Taken), std::end(Taken), name) != std::end(Taken);
    // In table 10, a text "default" with the number 3 becomes "default_{10, 3}"; the underscore is
    // only in the constant's name, while the table and number stay as they are.
    header << "inline constexpr TextName " << name << (taken ? "_" : "") << "{" << table << ", " << number << "};\n";
  }
  header << "}\n";
  return header.str();
}

// A file that doesn't exist yet reads as empty, which no header is, so it gets written.
bool Write(const Path& file, const std::string& text) {
  std::stringstream old;
  old << std::ifstream(file).rdbuf();
  if (old.str() == text) return true; // or everything that names one of its texts would be compiled again
  return bool(std::ofstream(file) << text);
}

} // namespace

// Returns 2 when the arguments are wrong, and 1 at the first header that can't be written; the
// headers after that one are not tried.
int main(int count, char** arguments) {
  if (count != 3) return std::cerr << "text_names TEXTS OUT\n", 2;
  const Path out = arguments[2];
  std::filesystem::create_directories(out);
  for (auto& entry : std::filesystem::directory_iterator(arguments[1])) {
    // "10.yaml" gives 10. A name that doesn't begin with a number gives 0, and the file is passed
    // over.
    const int table = std::atoi(entry.path().stem().c_str());
    if (table && !Write(out / (std::to_string(table) + ".h"), Header(table, entry.path()))) return 1;
  }
}
