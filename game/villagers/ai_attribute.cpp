#include "game/villagers/ai_attribute.h"
#include "engine/core/rounding.h"
#include "game/state/adv_buff.h"
#include "game/state/game_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {
namespace {
const PZBPlayerLiveID_PropertyBase& Need(RestType need) { return PZBPlayerLiveID_DataGetter::GetDataByID(int(need)); }
float At(const std::vector<float>& list, size_t place) { return place < list.size() ? list[place] : 0; }
} // namespace

float AIAttribute::_SatietyValue() { return Need(RestType::eat).IntiValue; }
float AIAttribute::_StrengthValue() { return Need(RestType::sleep).IntiValue; }
float AIAttribute::_HealthValue() { return Need(RestType::healing).IntiValue; }

float AIAttribute::Left(float PZBPlayerLiveID_PropertyBase::*loss) const {
  if (!owner_) return 1;
  const float hungry = owner_->_eatValue <= 0 ? Need(RestType::eat).*loss : 0;
  const float tired = owner_->_sleepValue <= 0 ? Need(RestType::sleep).*loss : 0;
  return (1 - hungry) * (1 - tired);
}

float AIAttribute::Sandals() { return 1 + GameMgr::GetTyBuff(TyType::SpeedUP); }
float AIAttribute::HP() const { return float(PZBData().hp) * (1 + GameMgr::GetTyBuff(TyType::PopHP)); }
float AIAttribute::attackCd() const { return At(PZBData().Attack, 0); }
float AIAttribute::_MoveSpeed() const {
  return PZBData().moveSpeed * Left(&PZBPlayerLiveID_PropertyBase::moveSp) * Sandals() *
         AdvBuff::GetAdBuff(AdvAllType::Move_SP);
}
float AIAttribute::_ColleSpeed() const {
  const float eager = AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork);
  const float able = Left(&PZBPlayerLiveID_PropertyBase::efficiency) * (eager > 0 ? eager : 1);
  return At(PZBData().Collect, 0) / std::max(able, 0.05f);
}
float AIAttribute::_CollAtt(float addAtt) const { return addAtt != 0 ? addAtt : At(PZBData().Collect, 1); }
float AIAttribute::_BuildSpeedNum() const { return At(PZBData().buildLimit, 1); }
float AIAttribute::_Weight() const {
  return float(PZBData().weight) + std::floor(GameMgr::GetTyBuff(TyType::WeightUP));
}
int AIAttribute::GetBpaNum(int id) const {
  const float each = float(PZBMainRes_DataGetter::GetDataByID(id).weight);
  return std::max(1, Truncate(each > 0 ? _Weight() / each : _Weight()));
}

} // namespace Orbek
