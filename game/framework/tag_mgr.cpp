#include "game/framework/tag_mgr.h"

namespace Orbek {

std::string_view TagMgr::GetTag(TagType type) {
  static constexpr std::string_view Names[] = {"StartTag", "WildMine",    "guolan",     "Monster", "Floor",
                                               "Water",    "seaRover",    "MonsterBox", "Adv_Box", "Occupy",
                                               "LuckyBox", "MonkeyBuild", "EndTag"};
  return Names[int(type)];
}

std::string_view TagMgr::GetLayer(LayerType type) {
  static constexpr std::string_view Names[] = {"default",  "SceneClicks", "Player",  "Buildings",  "Monster",
                                               "WildMine", "Floor",       "MapScan", "MonsterBox", "clickBox",
                                               "advItem",  "NotShow",     "EndLayer"};
  return Names[int(type) - int(LayerType::default_)];
}

} // namespace Orbek
