// One piece of what is paid out: a picture and an amount.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/rewards/goods.h"

namespace Orbek {

class GainRow : public RowOf<Goods> {
public:
  Ref<Image> m_Icon;
  Ref<Text> m_Num;
  FIELDS(m_Icon, m_Num)
  void Show() override;
};

} // namespace Orbek
