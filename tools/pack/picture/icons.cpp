// Icons from emojis, a line each:
//
//   wood      🪵
//   keeper    🐵 18,34,124  🎩 44,-8,78,-8    several: place from the top left, width, turn in degrees
//   fisher    🎣 flip                          mirrored
//   reward    🎁 big                           drawn twice as sharp, for icons shown above 130 pixels
//   like props big                             all pictures of another archive once more, here with sharper ones
//   like heroes big in monkey/piece            the same, each drawn into monkey/piece.svg where that says part:it
//
// A picture is 160 x 160 and gets the ink outline. What no emoji shows is drawn as SVG beside the list.
#include "engine/content/sprite.h"
#include "tools/pack/kind.h"
#include "tools/pack/picture/picture.h"
#include "tools/pack/tree.h"
#include <sstream>

namespace ember::pack {
namespace {

struct Part {
  std::string emoji;
  float x = 12, y = 16, width = 136, turn = 0;
  bool flip = false;
};

std::string Compose(const std::vector<Part>& parts) {
  std::ostringstream svg;
  svg << R"svg(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="160"
 height="160"><g filter="url(#ink)">)svg";
  for (const Part& part : parts) {
    const float height = part.width * 128 / 136, x = part.x + part.width / 2, y = part.y + height / 2;
    svg << "<image x=\"" << -part.width / 2 << "\" y=\"" << -height / 2 << "\" width=\"" << part.width << "\" height=\""
        << height << "\" xlink:href=\"emoji:" << part.emoji << "\" transform=\"translate(" << x << ' ' << y
        << ") rotate(" << part.turn << ") scale(" << (part.flip ? -1 : 1) << " 1)\"/>";
  }
  svg << "</g></svg>";
  return svg.str();
}

void AddDrawing(Job& job, const std::string& name, const std::string& svg, float density) {
  job.Add(name + ".sprite", svg + std::to_string(density), [svg, density] { return Pack(DrawSvg(svg, density)); });
}

void PackList(Job& job, const std::string& text, const std::string& file, float density) {
  const auto error = [&](int line, const std::string& what) { job.ErrorIn(file, line, what); };
  std::istringstream lines(text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    std::istringstream words(line);
    std::string name, word;
    words >> name;
    if (name.empty() || name[0] == '#') continue;
    if (name == "like") {
      words >> name >> word;
      const float sharper = word == "big" ? 2 : density;
      if (word == "big") words >> word;
      std::string address;
      if (word == "in") words >> address;
      const auto others = job.All(name);
      if (others.empty()) error(number, "there are no pictures in content/" + name);
      for (const Source* other : others)
        if (other->extension == ".icons") PackList(job, other->text, other->file, sharper);
        else if (other->extension == ".svg") {
          const std::string* frame = address.empty() ? &other->text : job.Read(address, ".svg");
          if (!frame) error(number, "there is no picture \"" + address + "\"");
          else AddDrawing(job, other->name, WithParts(job, *frame, other->text), sharper);
        }
      continue;
    }
    std::vector<Part> parts;
    float own = density;
    while (words >> word) {
      if (word[0] & 0x80) parts.push_back({word});
      else if (parts.empty()) error(number, "an icon is a name, then an emoji");
      else if (word == "big") own = 2;
      else if (word == "flip") parts.back().flip = true;
      else if (Part& p = parts.back(); std::sscanf(word.c_str(), "%f,%f,%f,%f", &p.x, &p.y, &p.width, &p.turn) < 3)
        error(number, "\"" + word + "\" should be x,y,width or x,y,width,turn, flip, or big");
    }
    if (parts.empty()) error(number, "\"" + name + "\" needs an emoji");
    else AddDrawing(job, name, Compose(parts), own);
  }
}

void PackIcons(Job& job) { PackList(job, job.Text(), job.file, 1); }
PACKS(".icons", PackIcons, "engine/content/sprite.cpp")

} // namespace
} // namespace ember::pack
