/*
 * Shows gained goods and two boost icons on a window of its own and sends them to their places on
 * the main screen. The static calls open that window and then work on it. Pieces and amounts come
 * from the pool and go back by themselves, a piece at the end of its flight, an amount when its
 * clip sends an event. With no main screen showing there is no goal, and the pieces shrink away
 * instead.
 */
#include "game/ui/store/ui_res_eff.h"
#include "engine/core/random.h"
#include "engine/motion/tween.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/state/global_function.h"
#include "game/ui/main/ui_main.h"

namespace Orbek {
COMPONENT(UIResEff)
COMPONENT(AddResAnim)
namespace {

// Caps the pieces, not the amount: a gain of 4 throws 4, a gain of 1000 throws 15, and the text
// still gets the full number.
constexpr int MostPieces = 15;

SceneObject* OnMainScreen(const char* name) {
  const UIMain* main = UIMgr::Ins().GetUIByShowingUIDic<UIMain>();
  return main ? main->Object().Find(name) : nullptr;
}

} // namespace

void UIResEff::SetEffShow(int id, int num, SceneObject* from) {
  if (auto* window = UIMgr::Ins().ShowUI<UIResEff>()) window->Burst(id, num, from);
}

void UIResEff::Burst(int id, int num, SceneObject* from) {
  Object().MoveLast();
  MusicMgr::Ins().PlayMusicEff(23);
  if (auto* amount = PoolMgr::Ins().Spawn<AddResAnim>("AddResAnim", AddResAnim_Obj.get())) amount->OnInit(id, num);

  const UIMain* main = UIMgr::Ins().GetUIByShowingUIDic<UIMain>();
  const Ref<SceneObject> goal = main ? main->PlaceOf(id) : nullptr;
  const Ref<SceneObject> start = from ? from : center_pos.get();
  for (int i = 0; i < std::min(num, MostPieces); ++i) {
    auto* piece = PoolMgr::Ins().Spawn<Image>("move_create_obj", center_pos.get(), start->transform.Position());
    if (!piece) return;
    piece->SetSprite(GlobalFunction::GetBigPropIcon(id));
    SceneObject& object = piece->Object();
    object.transform.SetLocalScale(vec3(lookRandom.Float(0.8f, 1.3f)));
    const float angle = lookRandom.Float(0, 6.283f), away = lookRandom.Float(110, 270);
    // A local place on a ring around center_pos, so pieces that start at `from` gather there too
    // before they fly on.
    const vec3 place(std::cos(angle) * away, std::sin(angle) * away, 0);
    // Each lands a little later than the one before.
    Sequence flight(*this);
    flight.Unscaled();
    flight.Next().MoveLocal(object, place, 0.5f).Ease(Ease::OutCubic);
    // For i from 0 to 14 the pause grows from 0.25 to 0.67 seconds, so the last of 15 lands 0.42
    // after the first.
    flight.Wait(0.25f + 0.03f * float(i));
    if (goal) flight.Next().Fly(object, goal, 0.45f, 0.6f).Ease(Ease::InCubic);
    else flight.Next().Scale(object, 0, 0.3f);
    flight.Then([piece = Ref(&object)] { PoolMgr::Ins().Despawn(piece.get()); });
  }
}

void UIResEff::SetADEff(AdvAllType type) {
  auto* window = UIMgr::Ins().ShowUI<UIResEff>();
  const bool feet = type == AdvAllType::Move_SP;
  // Other kinds have no icon here and must not reach the choice below, which would take them for
  // double drops.
  if (!window || (!feet && type != AdvAllType::EfficiencyWork)) return;
  SceneObject& icon = *(feet ? window->ad_sp : window->ad_double);
  SceneObject* goal = OnMainScreen(feet ? "ad_Time3_obj" : "ad_Time2_obj");
  icon.SetActive(true);
  icon.transform.SetLocalPosition(vec3(0));
  Tween flight = Tween(*window).Unscaled();
  if (goal) flight.Fly(icon, *goal, 1.8f).Ease(Ease::InOutQuart);
  else flight.Scale(icon, 1, 1.8f);
  flight.Then([icon = Ref(&icon)] { icon->SetActive(false); });
}

void AddResAnim::OnInit(int id, int num) {
  iocn_img->SetSprite(GlobalFunction::GetBigPropIcon(id));
  num_Text->Set("+" + MathToolss::GetLongString(num));
}
// The event's name isn't looked at: whichever comes first ends the amount.
void AddResAnim::OnClipEvent(const std::string&) { PoolMgr::Ins().Despawn(&Object()); }

void ShowGains(const std::vector<Goods>& all) {
  for (const Goods& goods : all)
    if (!goods.Role()) GlobalFunction::GetPropAni(goods.id, goods.num);
}

} // namespace Orbek
