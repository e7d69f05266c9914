// Tags and layers that the scenes' objects carry.
#pragma once
#include "engine/physics/physics.h"
#include "game/tables/orbek.h"
#include <span>
#include <string_view>

namespace Orbek {

enum class TagType : int {
  StartTag,
  WildMine,
  guolan, // fruit basket
  Monster,
  Floor,
  Water,
  seaRover, // pirate ship
  MonsterBox,
  Adv_Box,
  Occupy,
  LuckyBox,
  MonkeyBuild,
  EndTag
};

enum class LayerType : int {
  default_ = 7,
  SceneClicks,
  Player,
  Buildings,
  Monster,
  WildMine,
  Floor,
  MapScan,
  MonsterBox,
  clickBox,
  advItem,
  NotShow,
  EndLayer
};

struct TagMgr {
  static std::string_view GetTag(TagType type); // an object's tag is its member's name
  static std::string_view GetLayer(LayerType type);
  static std::span<const std::string_view> ConverTagToArray();   // by TagType
  static std::span<const std::string_view> ConverLayerToArray(); // by layer number; the first ones are empty
  static uint32_t Mask(LayerType type) { return LayerMask(int(type)); }
};

} // namespace Orbek
