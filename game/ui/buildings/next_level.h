// What the next level of a building changes: a line for each value that differs, "Output: +6".
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

struct Gain {
  std::string icon, label, change;
  bool better = true; // a longer time isn't
};

class UpLvPropertyItem : public RowOf<Gain> {
public:
  Ref<Text> m_ShowDes;
  Ref<Image> m_ShowIcon;
  FIELDS(m_ShowDes, m_ShowIcon)
  void Show() override;
};

class NextLvPropertyShowItemBase : public BuildingPanel {
public:
  Ref<Text> NextLevel;
  Rows<UpLvPropertyItem> Gains;
  FIELDS(NextLevel, Gains)

  static std::vector<Gain> GainsOf(const BuildingBase& building);

protected:
  void Show() override;
};

} // namespace Orbek
