/*
 * Turns tag and layer numbers into names by plain array index, so both tables must keep the order
 * of their enums.
 */
#include "game/framework/tag_mgr.h"

namespace Orbek {
namespace {

constexpr std::string_view Tags[] = {"StartTag",   "WildMine", "guolan", "Monster",  "Floor",       "Water", "seaRover",
                                     "MonsterBox", "Adv_Box",  "Occupy", "LuckyBox", "MonkeyBuild", "EndTag"};
// Seven empty names come first because LayerType starts at 7: default_ finds "default" at index 7,
// EndLayer the last name at 19.
constexpr std::string_view Layers[] = {
    "",        "",          "",        "",         "",      "",        "",           "default",  "SceneClicks",
    "Player",  "Buildings", "Monster", "WildMine", "Floor", "MapScan", "MonsterBox", "clickBox", "advItem",
    "NotShow", "EndLayer"};

} // namespace

std::string_view TagMgr::GetTag(TagType type) { return Tags[int(type)]; }
std::string_view TagMgr::GetLayer(LayerType type) { return Layers[int(type)]; }
std::span<const std::string_view> TagMgr::ConverTagToArray() { return Tags; }
std::span<const std::string_view> TagMgr::ConverLayerToArray() { return Layers; }

} // namespace Orbek
