// A picture of what villagers need, as the present island's table has it.
#pragma once
#include "engine/ui/image.h"
#include "game/tables/orbek.h"

namespace Orbek {

class AIIcon : public Component {
public:
  enum class Column { icon1, icon2, icon3, icon4 }; // of the table
  int IconId = -1;                                  // row of PZBPlayerLiveID; -1: the picture stays as it is
  Column IconType = Column::icon1;
  FIELDS(IconId, IconType)

  void OnEnable() override;
};
NAMES(AIIcon::Column, icon1, icon2, icon3, icon4)

} // namespace Orbek
