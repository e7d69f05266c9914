#include "game/ui/store/gain_flights.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/camera.h"
#include "engine/world/ground.h"
#include "game/framework/math_tools.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/global_function.h"
#include "game/ui/main/counter.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/store/ui_res_eff.h"

namespace Orbek {
COMPONENT(AddResPop)
COMPONENT(RewardFly)
namespace {

constexpr float Above = 1.6f;                // over the place where something is made
constexpr float Near = 0.3f;                 // two yields this close come from one place
constexpr float Beside = 1.2f, Together = 1; // so close, and so soon after each other, they share a number

} // namespace

// ---- yields ----

void AddResPop::Show(vec3 at, int resID, int resCount) {
  MapCWMgr* map = MapCWMgr::InsIfAny();
  if (!map) return;
  const vec3 place = AboveGround(at) + vec3(0, Above, 0);
  for (AddResPop* pop : map->_FlutterText_Tran->GetAllBelow<AddResPop>()) {
    const float away = glm::distance(pop->startPos_, place);
    if (away > Beside || (away > Near && pop->resID_ != resID)) continue;
    const bool together = pop->resID_ == resID && pop->InWorld().clock.Now() - pop->since_ < Together;
    return pop->StartPop(resID, resCount + (together ? pop->resCount_ : 0));
  }
  auto* pop = PoolMgr::Ins().Spawn<AddResPop>("WorkerFlyRes", map->_FlutterText_Tran.get());
  if (!pop) return;
  pop->Init(place);
  pop->StartPop(resID, resCount);
}

void AddResPop::Init(vec3 startPos) {
  startPos_ = startPos;
  size_ = Where().LocalScale().x;
}

void AddResPop::StartPop(int resID, int resCount) {
  since_ = InWorld().clock.Now();
  resID_ = resID;
  resCount_ = resCount;
  resImg->SetSprite(GlobalFunction::GetBigPropIcon(resID));
  this->resCount->Set("+" + MathToolss::GetLongString(resCount));
  Where().SetPosition(startPos_);
  Group& group = *Get<Group>();
  sequence_.Kill();
  sequence_ = Sequence(*this);
  sequence_.Next().Scale(*this, size_, 1).From(0).Ease(Ease::OutBack);
  sequence_.With().Fade(group, 1, 0.5f).From(0);
  sequence_.Wait(2);
  sequence_.Next().Fade(group, 0, 1);
  sequence_.Then([this] { PoolMgr::Ins().Despawn(&Object()); });
}

// ---- rewards ----

void RewardFly::Show(vec3 from, int rewardType, int rewardAmount) {
  const auto camera = Camera::Main();
  const auto* window = camera ? UIMgr::Ins().ShowUI<UIResEff>() : nullptr;
  auto* reward = window ? PoolMgr::Ins().Spawn<RewardFly>("RewardFly", window->island.get()) : nullptr;
  if (!reward) return;
  reward->Where().SetLocalPosition({ScreenToCanvas(camera->ToScreen(AboveGround(from))), 0});
  reward->StartFly(rewardType, rewardAmount);
}

void RewardFly::StartFly(int rewardType, int rewardAmount) {
  const UIMain* main = UIMgr::Ins().GetUIByShowingUIDic<UIMain>();
  SceneObject* target = main ? main->PlaceOf(rewardType) : nullptr;
  if (!target) return PoolMgr::Ins().Despawn(&Object());
  iconImg->SetSprite(GlobalFunction::GetBigPropIcon(rewardType));
  countText->Set("+" + MathToolss::GetLongString(rewardAmount));
  exportPar->Restart();
  tuoweiPar->Clear();
  Tween(*this).Scale(*this, 1, 0.3f).From(0).Ease(Ease::OutBack).Unscaled();
  Tween(*this)
      .Fly(*this, *target, 1)
      .Ease(Ease::InOutCubic)
      .Delay(0.5f)
      .Unscaled()
      .OnStart([this] { tuoweiPar->Play(); })
      .Then([this, counter = Ref(target->Get<MainRItem>())] {
        if (counter) counter->Swell();
        PoolMgr::Ins().Despawn(&Object());
      });
}

} // namespace Orbek
