#include "game/villagers/ai_tips_control.h"
#include "game/framework/pool_mgr.h"
#include "game/tables/villager_tables.h"

namespace Orbek {
COMPONENT(AIUI)
COMPONENT(AITipsControl)
COMPONENT(NpcUI)
namespace {

// A bar that fills in so many seconds, then goes.
void FillOnce(Component& owner, SceneObject& bar, Image& filling, float seconds, std::function<void()> then = {}) {
  bar.SetActive(true);
  filling.SetFillAmount(0);
  Tween(owner)
      .Value(0, 1, seconds, [&filling](float full) { filling.SetFillAmount(full); })
      .Ease(Ease::Linear)
      .Then([&bar, then = std::move(then)] {
        bar.SetActive(false);
        if (then) then();
      });
}

} // namespace

void AIUI::SetShow(RestType tipsType, bool isShow, int type) {
  isShow = isShow && !Hos_Obj->ActiveSelf(); // the bar says it already
  Tips_Obj->SetActive(isShow);
  if (!isShow) return;
  std::string name = "need_2"; // a meal is food that he has
  if (tipsType != RestType::None) {
    const auto& row = PZBPlayerLiveID_DataGetter::GetDataByID(int(tipsType));
    name = type == 2 ? row.icon2 : row.icon1;
  }
  icon->SetSprite("ai_icon/" + name);
}

void AIUI::HosFillamount(float cd, std::function<void()> mComplete) {
  Tips_Obj->SetActive(false);
  FillOnce(*this, *Hos_Obj, *m_HosBar, cd, std::move(mComplete));
}
void NpcUI::SetBar(float f) { FillOnce(*this, *Hos_Obj, *bar, f); }

AIUI* AITipsControl::Sign() {
  if (!ai_ui_tips && ui_pos)
    ai_ui_tips = PoolMgr::Ins().Spawn<AIUI>("ai_ui_tips", ui_pos.get(), ui_pos->transform.Position());
  return ai_ui_tips.get();
}

void AITipsControl::_NeetTips(RestType tipsType, bool isShow, int type) {
  if (!isShow && !ai_ui_tips) return;
  if (AIUI* sign = Sign()) sign->SetShow(tipsType, isShow, type);
}
void AITipsControl::TipsShow(bool isShow) {
  if (!isShow) _NeetTips(RestType::None, false, 1);
}
void AITipsControl::HosShow(float cd, std::function<void()> mComplete) {
  if (AIUI* sign = Sign()) sign->HosFillamount(cd, std::move(mComplete));
  else if (mComplete) mComplete();
}
void AITipsControl::NeedOnDestroy() { PoolMgr::Ins().Despawn(ai_ui_tips ? &ai_ui_tips->Object() : nullptr); }

} // namespace Orbek
