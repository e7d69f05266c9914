#include "game/production/batch_build_info.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/production/porters.h"
#include "game/state/day_clock.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/villagers/ai_attribute.h"

namespace Orbek {
COMPONENT(CoalBuildInfo)
COMPONENT(WeaponBuildingInfo)
COMPONENT(ExpBuildingInfo)
COMPONENT(WaterBuildingInfo)
COMPONENT(JunkyardBuildingInfo)

// ---- formulas ----

TyType BatchBuildInfo::Skill() const { return TyType::_None; }
TyType WeaponBuildingInfo::Skill() const { return TyType::weapon; }
TyType ExpBuildingInfo::Skill() const { return TyType::biochemistry; }
float BatchBuildInfo::Haste() const { return GameMgr::GetTyBuff(TyType::waterAdd); }

float BatchBuildInfo::HarvestResNum() const {
  return (1 + Card()) * float(m_DataLvInfo()->CreatNum) * (1 + GameMgr::GetTyBuff(Skill()));
}
float BatchBuildInfo::g_CurrCreatTime() const { return m_DataLvInfo()->CostTime * (1 + Frost(0)) * (1 - Haste()); }

int BatchBuildInfo::g_CurrRealNeedNum() const { return g_CurrMonkeyNum() * Truncate(g_NeedNum()); }
int BatchBuildInfo::g_NeedCreatNum() const {
  return g_StockIsFull() ? 0 : std::max(0, g_CurrRealNeedNum() - g_SaveData()->Batch().m_SaveTempMatNum);
}
int BatchBuildInfo::m_NeedWaterNum() const {
  const auto& second = m_DataInfo().NeedIDNum;
  return second.size() < 2 ? 0 : Truncate(HarvestResNum() * float(second[1]) * float(g_CurrMonkeyNum()));
}

// On average a batch is half done when all go to sleep, and half of what porters bring at once lies there for others.
float BatchBuildInfo::AwakeShare() const {
  const int need = g_CurrRealNeedNum();
  if (need <= 0) return 1;
  const auto brought = float(g_CurrMonkeyNum() * AIAttribute().GetBpaNum(m_NeedMatID()));
  return std::min(1.f, Awake + (1 + brought / float(need)) / 2 * g_CurrCreatTime() / 60 / DayClock::Minutes());
}

// ---- the batch ----

bool BatchBuildInfo::m_IsCreat() const { return g_SaveData()->Batch().m_IsCreat; }
float BatchBuildInfo::Progress() const {
  const float seconds = g_CurrCreatTime();
  return seconds > 0 ? std::min(1.f, g_SaveData()->Batch().m_CoalCreatTime / seconds) : 0;
}

void BatchBuildInfo::OnBuildUpData() {
  if (g_NeedCreatNum() > 0)
    if (auto* porters = Get<Porters>())
      porters->Send(m_NeedMatID(), [this](int load) {
        if (g_SaveData()) g_SaveData()->Batch().m_SaveTempMatNum += load;
      });
  S_CoalBuild& kiln = g_SaveData()->Batch();
  if (!kiln.m_IsCreat) return Begin();
  kiln.m_CoalCreatTime += InWorld().clock.Delta();
  if (kiln.m_CoalCreatTime >= g_CurrCreatTime()) End();
}

// Who comes or goes from now on changes nothing in it.
void BatchBuildInfo::Begin() {
  S_CoalBuild& kiln = g_SaveData()->Batch();
  const int need = g_CurrRealNeedNum();
  if (g_StockIsFull() || g_CurrMonkeyNum() == 0 || kiln.m_SaveTempMatNum < need) return;
  if (m_NeedWaterNum() > 0 && !GlobalFunction::UseProp(m_DataInfo().NeedIDNum[0], m_NeedWaterNum(), true)) return;
  kiln.m_SaveTempMatNum -= need;
  kiln.m_CurrCreatNum = made_.Add(HarvestResNum() * float(g_CurrMonkeyNum()));
  kiln.m_IsCreat = true;
}
void BatchBuildInfo::End() {
  S_CoalBuild& kiln = g_SaveData()->Batch();
  kiln.m_CoalCreatTime = 0;
  kiln.m_IsCreat = false;
  Deliver(Where().Position(), kiln.m_CurrCreatNum);
}

int BatchBuildInfo::g_Trouble() const {
  if (m_IsCreat()) return 0; // its progress shows instead
  if (g_StockIsFull()) return Full;
  if (g_CurrMonkeyNum() == 0) return 0;
  if (g_NeedCreatNum() > 0 && GlobalFunction::GetProp(m_NeedMatID()) <= 0) return m_NeedMatID();
  const int water = m_NeedWaterNum();
  return water > 0 && GlobalFunction::GetProp(m_DataInfo().NeedIDNum[0]) < water ? m_DataInfo().NeedIDNum[0] : 0;
}

} // namespace Orbek
