#include "game/ads/gain_row.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/global_function.h"
#include "game/state/static_value.h"
#include "game/tables/card_tables.h"

namespace Orbek {
COMPONENT(GainRow)

void GainRow::Show() {
  m_Icon->SetSprite(item.Role() ? AssetMgr::Ins().LoadTexture(StaticValue::RoleIconABName,
                                                              PZBSpecialRole_DataGetter::GetDataByID(item.id).img)
                                : GlobalFunction::GetBigPropIcon(item.id));
  m_Num->Set(MathToolss::GetLongString(item.num));
}

} // namespace Orbek
