#include "game/ui/main/counter.h"
#include "engine/motion/clip_player.h"
#include "game/framework/game_event_system.h"
#include "game/framework/math_tools.h"
#include "game/framework/pool_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"

namespace Orbek {
COMPONENT(MainRItem)
COMPONENT(GoodsCounters)
COMPONENT(GetResMultiItem)
namespace {

bool Known(int resource) {
  const auto& met = GMData::Data().mRes_Id;
  return PZBMainRes_DataGetter::GetDataByID(resource).isShow == 1 ||
         std::find(met.begin(), met.end(), resource) != met.end();
}

} // namespace

void MainRItem::OnCreate() {
  if (item) Show(); // a template names it; in a list it is known only later
  GameEventSystem::m_OnResMatChanage.Listen(*this, [this](int resource, int) {
    if (resource != item) return;
    Object().SetActive(Known(item));
    SetText();
  });
}

void MainRItem::Show() {
  icon->SetSprite("props_mainicon/" + PZBMainRes_DataGetter::GetDataByID(item).Iocn);
  Write(float(GlobalFunction::GetProp(item)));
  Object().SetActive(Known(item));
}

void MainRItem::Write(float number) {
  shown_ = number;
  TextNum->Set(MathToolss::GetLongString(int(std::round(number))));
}
void MainRItem::SetText() {
  running_.Kill();
  running_ = Tween(*this).Value(shown_, float(GlobalFunction::GetProp(item)), 0.3f, [this](float now) { Write(now); });
}
void MainRItem::Swell() { Tween(*this).Scale(*this, 1, 0.2f).From(1.15f); }

void GoodsCounters::OnCreate() {
  std::vector<int> goods;
  for (const auto& row : PZBMainRes_DataGetter::GetArray())
    if (row.ID != StaticValue::DiamPropID) goods.push_back(row.ID);
  Good.Fill(goods);
  Good.All(); // gains look for their counter from now on
}

void GoodsCounters::OnFrame() {
  const auto shown = std::ranges::count_if(Object().Children(), [](const auto& one) { return one->ActiveSelf(); });
  const float size = shown > few ? small : 1;
  Rect& grid = *Get<Rect>();
  grid.SetWidth(grid.Above()->Width() / size);
  Where().SetLocalScale(size);
}

void GetResMultiItem::SetData(int resource, int num, SceneObject* target) {
  m_CurrTarget = target;
  m_CurrImg->SetSprite(GlobalFunction::GetBigPropIcon(resource));
  m_CurrText->Set("+" + MathToolss::GetLongString(num));
  Get<ClipPlayer>()->Play();
}

void GetResMultiItem::OnNeedMoveTarget() {
  constexpr float Flight = 0.3f;
  MainRItem* counter = m_CurrTarget ? m_CurrTarget->Get<MainRItem>() : nullptr;
  const auto arrive = [this, counter = Ref(counter)] {
    if (counter) counter->Swell();
    PoolMgr::Ins().Despawn(&Object());
  };
  Tween(*this).Scale(m_CurrImg, 0.5f, Flight).Ease(Ease::Linear);
  if (counter) Tween(*this).Fly(m_CurrImg, counter->icon, Flight).Ease(Ease::Linear).Then(arrive);
  else if (m_CurrTarget) Tween(*this).Fly(m_CurrImg, m_CurrTarget, Flight).Ease(Ease::Linear).Then(arrive);
  else Tween(*this).MoveLocalY(m_CurrImg, 100, Flight).Ease(Ease::Linear).Then(arrive);
}

} // namespace Orbek
