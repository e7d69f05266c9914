// Icons from emojis, a line each:
//
//   wood      🪵
//   keeper    🐵 18,34,124  🎩 44,-8,78,-8    several: place from the top left, width, turn in degrees
//   fisher    🎣 flip                          mirrored
//   reward    🎁 big                           drawn twice as sharp, for icons shown above 130 pixels
//
// A picture is 160 x 160 and gets the ink outline. What no emoji shows is drawn as SVG beside the list.
#include "engine/content/sprite.h"
#include "tools/pack/kind.h"
#include "tools/pack/picture/picture.h"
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
  svg << R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="160" height="160">)"
      << R"(<g filter="url(#ink)">)";
  for (const Part& part : parts) {
    const float height = part.width * 128 / 136, x = part.x + part.width / 2, y = part.y + height / 2;
    svg << "<image x=\"" << -part.width / 2 << "\" y=\"" << -height / 2 << "\" width=\"" << part.width << "\" height=\""
        << height << "\" xlink:href=\"emoji:" << part.emoji << "\" transform=\"translate(" << x << ' ' << y
        << ") rotate(" << part.turn << ") scale(" << (part.flip ? -1 : 1) << " 1)\"/>";
  }
  svg << "</g></svg>";
  return svg.str();
}

void PackIcons(Job& job) {
  std::istringstream lines(job.Text());
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    std::istringstream words(line);
    std::string name, word;
    words >> name;
    if (name.empty() || name[0] == '#') continue;
    std::vector<Part> parts;
    float density = 1;
    while (words >> word) {
      if (word[0] & 0x80) parts.push_back({word});
      else if (parts.empty()) job.Error(number, "an icon is a name, then an emoji");
      else if (word == "big") density = 2;
      else if (word == "flip") parts.back().flip = true;
      else if (Part& p = parts.back(); std::sscanf(word.c_str(), "%f,%f,%f,%f", &p.x, &p.y, &p.width, &p.turn) < 3)
        job.Error(number, "\"" + word + "\" should be x,y,width or x,y,width,turn, flip, or big");
    }
    if (parts.empty()) job.Error(number, "\"" + name + "\" needs an emoji");
    else job.Add(name + ".sprite", line, [svg = Compose(parts), density] { return Pack(DrawSvg(svg, density)); });
  }
}
PACKS(".icons", PackIcons, "engine/content/sprite.cpp")

} // namespace
} // namespace ember::pack
