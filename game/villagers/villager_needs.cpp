// Hunger, tiredness and health: how they fall, what a villager says and does about it, and when he dies of it.
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/map/wall_outline.h"
#include "game/scene/gm_wall.h"
#include "game/scene/map_cw_mgr.h"
#include "game/scene/speech.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/ai_tips_control.h"

namespace Orbek {
namespace {

constexpr std::array Kinds = {RestType::sleep, RestType::eat, RestType::healing};
constexpr int AsksEvery = 10; // ticks
constexpr float RisesUnder = 0.5f;
constexpr double SameWords = 3; // seconds before anybody says the same again

const PZBPlayerLiveID_PropertyBase& Row(RestType need) { return PZBPlayerLiveID_DataGetter::GetDataByID(int(need)); }
float DrawDeath(RestType need) {
  const auto& row = Row(need);
  return ruleRandom.Float(row.DeathTimeMin, std::max(row.DeathTimeMin, row.DeathTime));
}
DeathType CauseOf(RestType need) {
  return need == RestType::sleep ? DeathType::sleep : need == RestType::eat ? DeathType::eat : DeathType::healing;
}

} // namespace

void AIFSMControl::WatchNeeds() {
  _eatValue = aIData->_eatValue;
  _sleepValue = aIData->_SleepValue;
  _HealthValue = aIData->_HealthValue;
  isTipsCd = 1 - float(ruleRandom.Int(5, 20)); // not all at once
  const auto watch = [this](Value<float>& value, RestType need, float AIData::*saved) {
    value.Watch(*this, [this, need, saved](float now) {
      (*aIData).*saved = now;
      Suffering& state = suffers_[size_t(need)];
      state.isTips = now <= 0;
      if (now <= 0) {
        if (!std::exchange(state.death, true)) state.deathCD = DrawDeath(need);
        if (need == RestType::eat) Unfed(); // the canteen calls him
        else OnMsg(need == RestType::healing, need);
      } else {
        state.death = false;
      }
    });
  };
  watch(_eatValue, RestType::eat, &AIData::_eatValue);
  watch(_sleepValue, RestType::sleep, &AIData::_SleepValue);
  watch(_HealthValue, RestType::healing, &AIData::_HealthValue);
}

void AIFSMControl::OnMsg(bool isHave, RestType restType) {
  rests_[size_t(restType)] = isHave;
  if (restType == RestType::healing && !PlayerDataMgr::CheckGuideRate(GuideStep::Build_Hospital))
    AIMgr::OnSomebodyIll();
  if (restType == RestType::sleep && KindOf(BuildType()).tower && GMData::Data().mDayData.isDayOrNight &&
      mFSMStateType() != FSMStateType::Rest)
    isHave = true; // by day towers can do without him
  LeaveWork(FSMStateType::Rest, restType, isHave);
}
void AIFSMControl::LeaveWork(FSMStateType next, RestType need, bool isHave) {
  const auto go = [who = Ref(this), next] {
    if (who) who->Wish(next);
  };
  BuildingBase* work = aIData->build_Type == AIBuild_Type::garrison ? WorkBuilding() : nullptr;
  if (work) work->MsgAIBuildOuit(*this, isHave, go, need);
  else go();
}

// His work, or whatever else came between, may have won over his wish to see to himself.
void AIFSMControl::AskAgain() {
  switch (mFSMStateType()) {
  case FSMStateType::Rest:
  case FSMStateType::InvadeIng:
  case FSMStateType::Injury:
  case FSMStateType::Death:
    return;
  default:
    break;
  }
  Unfed();
  if (_HealthValue <= 0) OnMsg(true, RestType::healing);
}

void AIFSMControl::Hurt() {
  if (aIData->isInjury || mFSMStateType() == FSMStateType::Death) return;
  aIData->isInjury = true;
  injuryDeathCD = DrawDeath(RestType::injury);
  AIMgr::Ins().injuryList.push_back(this);
}

void AIFSMControl::StateFull() {
  _sleepValue = AIAttribute::_StrengthValue();
  _eatValue = std::max<float>(_eatValue, AIAttribute::_SatietyValue());
  _HealthValue = AIAttribute::_HealthValue();
  aIData->isInjury = false;
  injuryDeathCD = 0;
  AIMgr::Ins().AddInjuryDeath(*this);
  if (aITipsControl) aITipsControl->_NeetTips(RestType::injury, false, 1);
}

// ---- every frame ----

void AIFSMControl::OnFrame() {
  if (!aIMove) return;
  const float seconds = InWorld().clock.Delta();
  AIMgr& all = AIMgr::Ins();
  const vec3 here = Where().Position();
  isWall = ModelControlManager::Current().IsWallInside(here);
  if (isWall) all.SetAttckOneself(*this);
  if ((isTipsCd += seconds) >= 1) {
    isTipsCd = 0;
    TipsTick();
  }
  if (_MoveData._IsMove && !aIMove->isSpecial) aIData->x = here.x, aIData->z = here.z;
  if (!all.IsInvade()) isGarrisonIsInvade = false;
  if (PlayerDataMgr::IsOnGuide() || InputTestMgr::isAIState) return;
  Decay(seconds);
  DyingFrame(seconds);
}

void AIFSMControl::Decay(float seconds) {
  aIData->illFor = _HealthValue > 0 ? 0 : aIData->illFor + seconds;
  const auto due = [seconds](float& passed, const PZBPlayerLiveID_PropertyBase& row) {
    return row.Deduct.size() >= 2 && (passed += seconds) >= row.Deduct[0];
  };
  if (aIData->build_Type == AIBuild_Type::garrison && mFSMStateType() != FSMStateType::Rest &&
      due(sh_CD, Row(RestType::sleep)) && !isSleep && !is_AI_LineInBuild) {
    sh_CD = 0;
    const int tiring = GlobalFunction::GetSleep(aIData->build_id()); // 0: as usual, -1: not at all
    if (_sleepValue > 0 && tiring != -1)
      _sleepValue = _sleepValue - (tiring > 0 ? float(tiring) : Row(RestType::sleep).Deduct[1]);
  }
  if (aIData->build_Type != AIBuild_Type::None && due(svDeduct_cd, Row(RestType::eat)) && !is_AI_LineInBuild) {
    svDeduct_cd = 0;
    if (_eatValue > 0 && !KindOf(BuildType()).feeds) _eatValue = _eatValue - Row(RestType::eat).Deduct[1];
  }
}

void AIFSMControl::DyingFrame(float seconds) {
  if (mFSMStateType() == FSMStateType::Death || is_AI_LineInBuild) return;
  if (aIData->isInjury) {
    if (mFSMStateType() != FSMStateType::Injury) {
      Wish(FSMStateType::Injury);
      return;
    }
    injuryDeathCD -= seconds;
    if (aITipsControl) aITipsControl->_NeetTips(RestType::injury, injuryDeathCD > 0, 1);
    if (injuryDeathCD <= 0) Wish(FSMStateType::Death, DeathType::injury);
    return;
  }
  for (RestType need : {RestType::eat, RestType::sleep, RestType::healing}) {
    Suffering& state = suffers_[size_t(need)];
    const bool relieved = need == RestType::eat ? isEat : need == RestType::sleep && isSleep;
    if (!state.death || relieved) continue;
    state.deathCD -= seconds;
    if (state.deathCD > 0 || Row(need).DeathTime == -1) continue;
    AIMgr::Ins().AddInjuryDeath(*this);
    if (!Wish(FSMStateType::Death, CauseOf(need))) return;
    if (need != RestType::healing) return;
    const float dice = ruleRandom.Float(0, Row(need).shProbability * (1 + GameMgr::GetTyBuff(TyType::Virus)));
    if (dice > RisesUnder) return;
    PoolMgr::Ins().Spawn("ef_death", Object().Parent(), Where().Position());
    GMWall::Ins().CreateAnimal(Where().Position());
    return;
  }
}

// ---- once a second: words and signs ----

namespace {
// A soldier whom a raid, a fight or the start of the game kept from his bed when night fell.
bool IsKeptUp(const AIFSMControl& villager) {
  const BuildingKind& work = KindOf(villager.BuildType());
  return work.armed && !work.nights && villager.mFSMStateType() == FSMStateType::None &&
         !GMData::Data().mDayData.isDayOrNight && PlayerDataMgr::GetInvadeState() == InvadeState_SeaRover::toDay;
}
} // namespace

void AIFSMControl::TipsTick() {
  if (IsKeptUp(*this)) LeaveWork(FSMStateType::Rest, RestType::sleep);
  Complain();
  if (++_isEatCd >= AsksEvery) {
    _isEatCd = 0;
    AskAgain();
  }
  if (!aITipsControl || aIData->isInjury || mFSMStateType() == FSMStateType::Death) return;
  const auto show = [&](RestType need, int style) { aITipsControl->_NeetTips(need, true, style); };
  const bool hungry = _eatValue <= 0, tired = _sleepValue <= 0;
  const bool food = std::exchange(isNeetTips, !isNeetTips);
  if (_HealthValue <= 0) show(RestType::healing, 2);
  else if (isEat) show(RestType::None, 1);
  else if (hungry && (food || !tired)) show(RestType::eat, suffers_[size_t(RestType::eat)].style);
  else if (tired) show(RestType::sleep, suffers_[size_t(RestType::sleep)].style);
  else aITipsControl->_NeetTips(RestType::None, false, 1);
}

void AIFSMControl::Complain() {
  for (RestType need : Kinds) {
    Suffering& state = suffers_[size_t(need)];
    if (!state.isTips) {
      state.since = -1;
      continue;
    }
    if (state.since < 0) {
      state.since = 1;
      continue;
    }
    ++state.since;
    const auto& row = Row(need);
    if (float(++state.sinceSaid) < row.dialogCd) continue;
    state.sinceSaid = 0;
    const bool farewell = float(state.since) >= row.DeathCD;
    state.style = farewell ? 2 : 1;
    const TextId* words[] = {&row.tips1, &row.tips2, &row.tips3, &row.DeathTips1, &row.DeathTips2, &row.DeathTips3};
    AIDialog(*words[lookRandom.Int(0, 3) + (farewell ? 3 : 0)]);
  }
}

void AIFSMControl::AIDialog(const std::vector<int>& tips) {
  const FSMStateType state = mFSMStateType();
  if (tips.size() < 2 || state == FSMStateType::None || dialogWorld || !aiMode_Obj->ActiveSelf()) return;
  if (state == FSMStateType::Death && deathType_ != DeathType::eat) return;
  const std::string text = LanguageMgr::GetNewTranstion(tips);
  auto& said = MapCWMgr::Ins().aiTipsCd;
  const float now = float(InWorld().clock.Now());
  if (const float* last = said.Find(text); last && now <= *last + float(SameWords)) return;
  said.Set(text, now);
  AIDialog(text);
}
void AIFSMControl::AIDialog(const std::string& tips) {
  if (tips.size() <= 1 || dialogWorld || !ui_pos || !aiMode_Obj->ActiveSelf()) return;
  dialogWorld = MapCWMgr::Ins().ParabolComplete(*ui_pos, tips);
}

} // namespace Orbek
