// text_names TEXTS OUT: writes a constant for each text in the folder TEXTS to the header OUT, so that code names texts
// and the compiler knows them: texts::t10::no_goods is the text no_goods of TEXTS/10.yaml.
#include "engine/core/files.h"
#include "tools/pack/tables/texts.h"
#include "tools/pack/yaml.h"
#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>

int main(int count, char** arguments) {
  using namespace ember;
  if (count != 3) return std::cerr << "text_names TEXTS OUT\n", 2;
  std::map<int, Path> tables; // in order, so that the header only changes with the names
  for (auto& entry : std::filesystem::directory_iterator(arguments[1]))
    if (const int table = std::atoi(entry.path().stem().c_str())) tables[table] = entry.path();

  std::ostringstream header;
  header << "// Written by tools/text_names.cpp.\n#pragma once\n#include \"game/framework/text_name.h\"\n\n"
            "namespace Orbek::texts {\n";
  constexpr std::string_view Taken[] = {
      "and",      "auto",     "bool",      "break", "case",   "catch",    "char",     "class",    "const",
      "continue", "default",  "delete",    "do",    "double", "else",     "enum",     "explicit", "export",
      "extern",   "false",    "float",     "for",   "friend", "goto",     "if",       "inline",   "int",
      "long",     "mutable",  "namespace", "new",   "not",    "or",       "operator", "private",  "protected",
      "public",   "register", "return",    "short", "signed", "sizeof",   "static",   "struct",   "switch",
      "template", "this",     "throw",     "true",  "try",    "typename", "union",    "unsigned", "using",
      "virtual",  "void",     "volatile",  "while", "xor"};
  for (auto& [table, file] : tables) {
    std::ifstream input(file);
    std::stringstream text;
    text << input.rdbuf();
    const Node texts = pack::ParseYaml(text.str(), file.string(), [](int, const std::string&) {}); // the packer tells
    header << "namespace t" << table << " {\n";
    int number = 0;
    for (const Node& entry : texts.items) {
      const std::string_view name = entry.Text("name");
      number = pack::TextNumber(entry, number);
      if (name.empty()) continue;
      const bool taken = std::find(std::begin(Taken), std::end(Taken), name) != std::end(Taken);
      header << "inline constexpr TextName " << name << (taken ? "_" : "") << "{" << table << ", " << number << "};\n";
    }
    header << "}\n";
  }
  header << "}\n";

  std::ifstream before(arguments[2]);
  std::stringstream old;
  old << before.rdbuf();
  if (old.str() == header.str()) return 0; // or everything that names a text would be compiled again
  std::filesystem::create_directories(Path(arguments[2]).parent_path());
  return std::ofstream(arguments[2]) << header.str() ? 0 : 1;
}
