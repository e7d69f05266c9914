#include "game/ui/small/ai_icon.h"
#include "game/tables/villager_tables.h"

namespace Orbek {
COMPONENT(AIIcon)

void AIIcon::OnEnable() {
  if (IconId == -1) return;
  const auto& row = PZBPlayerLiveID_DataGetter::GetDataByID(IconId);
  const std::string* icons[] = {&row.icon1, &row.icon2, &row.icon3, &row.icon4};
  Get<Image>()->SetSprite("ai_icon/" + *icons[size_t(IconType)]);
}

} // namespace Orbek
