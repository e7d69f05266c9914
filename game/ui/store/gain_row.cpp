#include "game/ui/store/gain_row.h"
#include "game/framework/math_tools.h"
#include "game/state/global_function.h"
#include "game/tables/card_tables.h"

namespace Orbek {
COMPONENT(GainRow)

void GainRow::Show() {
  m_Icon->SetSprite(item.Role() ? "specialroleicon/" + PZBSpecialRole_DataGetter::GetDataByID(item.id).img
                                : GlobalFunction::GetBigPropIcon(item.id));
  m_Num->Set(MathToolss::GetLongString(item.num));
}

} // namespace Orbek
