#include "game/ui/main/income.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect.h"
#include "engine/world/camera.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/global_function.h"
#include "game/ui/main/counter.h"
#include "game/ui/main/ui_main.h"

namespace Orbek {
COMPONENT(Income)

void Income::OnCreate() {
  MapCWMgr::OnIncome.Listen(*this, [this](vec3 at, int resource, int) { Fly(at, resource); });
}

void Income::Fly(vec3 from, int resource) {
  const auto camera = Camera::Main();
  const UIMain* screen = Object().GetAbove<UIMain>();
  const SceneObject* goal = screen ? screen->PlaceOf(resource) : nullptr;
  MainRItem* counter = goal ? goal->Get<MainRItem>() : nullptr;
  if (!camera || !counter || counter->item != resource || Object().ChildCount() >= Most) return;

  Image* piece = PoolMgr::Ins().Spawn<Image>("move_create_obj", &Object());
  if (!piece) return;
  const vec2 start = Get<Rect>()->LocalArea().min + ScreenToCanvas(camera->ToScreen(from + vec3(0, 1, 0)));
  piece->Where().SetLocalPosition({start, 0});
  if (!Get<Rect>()->Contains(piece->Where().Position())) return PoolMgr::Ins().Despawn(&piece->Object());
  piece->SetSprite(GlobalFunction::GetSmallPropIcon(resource));
  Sequence flight(*this);
  flight.Next().Scale(*piece, 0.75f, 0.25f).From(0).Ease(Ease::OutBack);
  flight.Next().Fly(*piece, counter->icon, 0.6f, 0.4f).Ease(Ease::InOutQuad);
  flight.Then([piece = Ref(piece), counter = Ref(counter)] {
    if (counter) counter->Swell();
    if (piece) PoolMgr::Ins().Despawn(&piece->Object());
  });
}

} // namespace Orbek
