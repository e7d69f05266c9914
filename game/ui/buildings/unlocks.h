// The buildings that the boat's next level allows: new kinds, and more of known ones.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

struct Unlock {
  int building = 0, more = 0; // more 0: a new kind
};

class BuildUnlockItem : public RowOf<Unlock> {
public:
  Ref<Image> m_BuildIcon;
  Ref<Text> m_UnlockDes;
  FIELDS(m_BuildIcon, m_UnlockDes)
  void OnCreate() override; // a tap tells what it is
  void Show() override;
};

class BuildingUnlocks : public BuildingPanel {
public:
  Rows<BuildUnlockItem> m_UnlockBuildParent;
  FIELDS(m_UnlockBuildParent)
  static std::vector<Unlock> At(int level);

protected:
  void Show() override;
};

} // namespace Orbek
