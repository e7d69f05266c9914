#include "tools/pack/map/map_text.h"
#include "engine/core/format.h"
#include <map>

namespace ember::pack {
namespace {

using namespace Orbek;

const std::vector<Key>* Keys(std::string_view word) {
  static const std::vector<Key> plain = {};
  for (std::string_view known : {"node", "|", "mark", "area"})
    if (word == known) return &plain;
  return nullptr;
}

class Reader {
public:
  Reader(MapText& map, const Complain& complain) : map_(map), complain_(complain) {}

  void Read(const std::vector<Line>& lines) {
    for (const Line& line : lines)
      if (line.word == "|") rows_.push_back(&line);
    map_.height = int(rows_.size());
    map_.width = rows_.empty() ? 0 : int(rows_[0]->what.size());
    for (const Line& line : lines) {
      if (!Keys(line.word)) complain_(line.place, "a map knows no `" + line.word + "`");
      else if (line.word == "node") nodes_[line.what] = int(line.NumberAt(1));
      else if (line.word != "|") Spot(line);
    }
    for (const Line* row : rows_)
      if (int(row->what.size()) != map_.width)
        complain_(row->place, Format("this row has {0} cells; the first one has {1}", row->what.size(), map_.width));
    map_.cells.m_BaseMapGridData.resize(size_t(map_.width));
    for (int x = 0; x < map_.width; ++x)
      for (int z = 0; z < map_.height; ++z) map_.cells.m_BaseMapGridData[size_t(x)].push_back(Cell(x, z));
    for (int z = 0; z < map_.height; ++z)
      for (int x = 0; x < map_.width; ++x)
        if (Sign(x, z) == 'i' && Sign(x - 1, z) != 'i' && Sign(x, z - 1) != 'i') Deposit(x, z);
  }

private:
  char Sign(int x, int z) const {
    if (x < 0 || z < 0 || x >= map_.width || z >= map_.height) return '~';
    const std::string& row = rows_[size_t(z)]->what;
    return size_t(x) < row.size() ? row[size_t(x)] : '~';
  }

  MapGridData Cell(int x, int z) {
    const char sign = Sign(x, z);
    MapGridData cell{x, z, MapGridState::Default, MapGridType::Ground};
    if (sign == '~') {
      cell.m_MapGridType = MapGridType::Water;
      for (int i = 0; i < 9; ++i)
        if (Sign(x + i % 3 - 1, z + i / 3 - 1) != '~') cell.m_MapGridType = MapGridType::WaterAndGround;
    } else if (sign == 'x') cell.m_MapGridState = MapGridState::AlwaysOccupy;
    else if (const auto node = nodes_.find(std::string(1, sign)); node != nodes_.end())
      map_.nodes.m_GridSetDataDic.Set({x, z}, {node->second});
    else if (sign != '.' && sign != 'i')
      complain_(rows_[size_t(z)]->place,
                Format("`{0}` is no ground and no node; add a line `node {0} ROW`, or write . in its place",
                       std::string(1, sign)));
    return cell;
  }

  void Deposit(int x, int z) {
    int size = 1;
    while (Sign(x + size, z) == 'i') ++size;
    for (int i = 0; i < size * size; ++i)
      if (Sign(x + i % size, z + i / size) != 'i')
        return complain_(rows_[size_t(z)]->place, "an iron deposit is a square of `i`");
    map_.deposits.push_back({vec2(x, z) + float(size) / 2 - vec2(map_.width, map_.height) / 2.f, size});
  }

  void Spot(const Line& line) {
    MapText::Spot spot{line.what, {}, 0, line.word == "area"};
    const size_t numbers = line.words.empty() ? 0 : line.words.size() - 1;
    for (size_t i = 0; i + 1 < (spot.area ? numbers : 2); i += 2)
      spot.points.emplace_back(line.NumberAt(i + 1), line.NumberAt(i + 2));
    if (!spot.area) spot.turn = line.NumberAt(3);
    if (spot.area ? numbers % 2 || numbers < 2 : numbers < 2 || numbers > 3)
      return complain_(line.place, "a place needs x and z, and may have degrees; an area needs pairs of x and z");
    map_.spots.push_back(std::move(spot));
  }

  MapText& map_;
  const Complain& complain_;
  std::vector<const Line*> rows_;
  std::map<std::string, int> nodes_;
};

} // namespace

MapText ParseMap(std::string_view text, std::string_view file, const std::string& name, const Complain& complain) {
  MapText map;
  map.name = name;
  Reader(map, complain).Read(ParseLines(text, file, Keys, complain));
  return map;
}

bool MapText::Land(int x, int z) const {
  if (x < 0 || z < 0 || x >= width || z >= height) return false;
  const MapGridType terrain = cells.m_BaseMapGridData[size_t(x)][size_t(z)].m_MapGridType;
  return terrain == MapGridType::Ground;
}

std::vector<float> MapText::Shore() const {
  constexpr int Far = 8; // farther than that makes no difference
  std::vector<float> shore;
  for (int z = 0; z < height; ++z)
    for (int x = 0; x < width; ++x) {
      const bool land = Land(x, z);
      float nearest = float(Far);
      for (int j = -Far; j <= Far; ++j)
        for (int i = -Far; i <= Far; ++i)
          if (Land(x + i, z + j) != land) nearest = std::min(nearest, glm::length(vec2(i, j)));
      shore.push_back((nearest - .5f) * (land ? 1.f : -1.f));
    }
  return shore;
}

Node MapObjects(const MapText& map, std::string_view file) {
  const auto make = [&](std::string name) {
    Node object;
    object.is = Node::Is::Map;
    object.file = InternFile(file);
    object.Set("name", Node(std::move(name)));
    return object;
  };
  const auto list = [](std::initializer_list<float> numbers) {
    Node node;
    node.is = Node::Is::List;
    for (float number : numbers) node.items.emplace_back(ToText(number));
    return node;
  };
  const auto fields = [](std::initializer_list<std::pair<const char*, std::string>> values) {
    Node node;
    node.is = Node::Is::Map;
    for (auto& [key, value] : values) node.Set(key, Node(value));
    return node;
  };
  const auto children = [](Node& object) -> std::vector<Node>& {
    if (!object.Find("children")) object.Set("children", Node()).is = Node::Is::List;
    return object.Find("children")->items;
  };

  Node root = make("Map");
  root.Set("GridMapData", fields({{"m_GridMapName", map.name},
                                  {"m_WidthNum", std::to_string(map.width)},
                                  {"m_HeightNum", std::to_string(map.height)}}));
  root.Set("GridMapMgr", fields({}));
  for (const MapText::Deposit& deposit : map.deposits) {
    Node object = make("IronDeposit");
    const std::string size = std::to_string(deposit.size);
    object.Set("at", list({deposit.middle.x, 0, deposit.middle.y}));
    object.Set("SetGridType", fields({{"m_Xnum", size}, {"m_Znum", size}}));
    object.Set("Model", fields({{"model", "iron_deposit"}}));
    object.Set("layer", Node("16")); // things to tap
    object.Set("Collider", fields({})).Set("size", list({float(deposit.size), 1, float(deposit.size)}));
    object.Set("IronCollider", fields({}));
    children(root).push_back(std::move(object));
  }
  for (const MapText::Spot& spot : map.spots) {
    Node* parent = &root;
    size_t begin = 0;
    for (size_t end; (end = spot.name.find('/', begin)) != std::string::npos; begin = end + 1) {
      const std::string name = spot.name.substr(begin, end - begin);
      auto& below = children(*parent);
      auto found = std::find_if(below.begin(), below.end(), [&](const Node& one) { return one.Text("name") == name; });
      parent = found != below.end() ? &*found : &below.emplace_back(make(name));
    }
    Node object = make(spot.name.substr(begin));
    if (!spot.area) {
      object.Set("at", list({spot.points[0].x, 0, spot.points[0].y}));
      if (spot.turn != 0) object.Set("turn", list({0, spot.turn, 0}));
    } else
      for (size_t i = 0; i < spot.points.size(); ++i) {
        Node corner = make(std::to_string(i + 1));
        corner.Set("at", list({spot.points[i].x, 0, spot.points[i].y}));
        children(object).push_back(std::move(corner));
      }
    children(*parent).push_back(std::move(object));
  }
  return root;
}

} // namespace ember::pack
