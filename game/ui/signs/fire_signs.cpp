/*
 * Shows the state of the lighthouse's fire by a sign, a rising count and a flare. The sign is
 * checked every frame, because it depends on the fire's state and on whether a guide leads; the
 * count and the flare answer events of the LightHouseBuild.
 */
#include "game/ui/signs/fire_signs.h"
#include "engine/core/format.h"
#include "game/buildings/building_base.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/tips.h"
#include "game/guide/guide_mgr.h"
#include "game/scene/map_cw_mgr.h"

namespace Orbek {
COMPONENT(FireSigns)
namespace {
constexpr int Roar = 94; // its sound when it flares up
}

void FireSigns::OnCreate() {
  fire_ = Get<LightHouseBuild>();
  fire_->m_OnAddMat.Listen(*this, [this](int) { ShowFuel(); });
  fire_->m_OnFlare.Listen(*this, [this] { ShowFlare(); });
}
void FireSigns::OnDestroy() { WorldUIMgr::Drop(m_FireTip); }

void FireSigns::OnFrame() {
  // The state is asked for only once there is save data.
  if (!fire_->g_SaveData()) return;
  const FireStateType state = fire_->g_FireStateType();
  if (state == FireStateType::BigFire || GuideMgr::Leads()) return WorldUIMgr::Drop(m_FireTip);
  // MinFire gives the milder sign; any other state that gets here counts as a dead fire.
  if (auto* tip = WorldUIMgr::Need(m_FireTip, "WUI_FireTip", *m_FireTipPos))
    tip->SetData(state == FireStateType::MinFire ? WUI_FireTip::AboutFireDie : WUI_FireTip::FireDie);
}

// How far it is: "+8" would look like wood gained.
void FireSigns::ShowFuel() {
  // The count is capped at what is wanted: 12 loaded of 10 wanted reads "10/10".
  const int wanted = fire_->g_NeedMaxMatNum();
  MapCWMgr::Ins().ComIconMoveY(fire_->g_BuildingBase().Object(), "icons/fire",
                               Format("{0}/{1}", std::min(fire_->g_FullMatNumForFire(), wanted), wanted), 50);
}

void FireSigns::ShowFlare() {
  auto& pool = PoolMgr::Ins();
  pool.Despawn(pool.Spwan("FireFlare", nullptr, fire_->m_PointLight->Where().Position()), 5);
  MusicMgr::Ins().PlayMusicEff(Roar);
  const bool forTheNight =
      fire_->g_FullMatNumForFire() >= fire_->WantedAt(DayTimest::night); // or it will lack some again
  // fire_done takes both, enough wood for the night and somebody at work there. With 15 loaded and
  // 20 wanted at night it stays at fire_high.
  ShowGameTip(forTheNight && fire_->g_CurrMonkeyNum() > 0 ? texts::t10::fire_done : texts::t10::fire_high);
}

} // namespace Orbek
