#include "game/cards/card_data.h"

namespace Orbek {

int CardData::GetNeedDebris() const {
  for (const auto& row : DRoleAdvanceLv_DataGetter::GetArray())
    if (row.ID == id && row.StarLv == StarLv) return row.CardDebris;
  return 9999;
}
int CardData::GetChangeNum() const {
  const CardLevel* row = FindCardLevel(id, lv);
  return row ? row->transforNum : 0;
}

} // namespace Orbek
