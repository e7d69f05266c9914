/*
 * Runs a raid from its first sail to its end, and moves the ship to match. The stage is kept in
 * SeaRoverSave::invadeState. OnFrame looks at the day first, then takes one step for the present
 * stage, and places the ship last, so that it follows the new stage. Dusk starts a countdown, its
 * end leads to the landing, and a routine brings the raiders ashore one by one until they are
 * beaten, they win, or a new day breaks in. The turning points go out through OnNews.
 */
#include "game/combat/sea_rover.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/cave/cave.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/framework/game_event_system.h"
#include "game/scene/gm_wall.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/raid_tables.h"
#include "game/tables/static_value.h"

namespace Orbek {
COMPONENT(SeaRover)

namespace {

using State = InvadeState_SeaRover;
constexpr int ShieldBearer = 6; // on the first island

// A point on the way through these places, from 0 to 1, and where it leads.
std::pair<vec3, vec3> Along(const MonsterController::Places& way, float part) {
  if (way.size() < 2) return {way.empty() ? vec3(0) : way[0]->transform.Position(), vec3(0, 0, -1)};
  // Measured by length and not by the number of places. For places at 0, 10 and 30 on a line, a
  // part of 0.5 is 15 of 30: the first leg uses up 10, and the other 5 are a quarter of the
  // second.
  float length = 0;
  for (size_t i = 1; i < way.size(); ++i)
    length += glm::distance(way[i - 1]->transform.Position(), way[i]->transform.Position());
  float left = std::clamp(part, 0.f, 1.f) * length;
  for (size_t i = 1;; ++i) {
    const vec3 from = way[i - 1]->transform.Position(), to = way[i]->transform.Position();
    const float leg = glm::distance(from, to);
    // The last leg always returns, even if rounding leaves a little over, so the loop needs no end
    // of its own. A leg without length gives its end and avoids a division by zero.
    if (left <= leg || i + 1 == way.size()) return {Lerp(from, to, leg > 0 ? left / leg : 1), to - from};
    left -= leg;
  }
}

} // namespace

SeaRoverSave& SeaRover::Raid() const { return PlayerDataMgr::GetSeaRoverSave(); }
const MonsterInvasion_PropertyBase& SeaRover::Wave() const { return PlayerDataMgr::GetCurMonsterInvasion(); }

void SeaRover::OnInit() {
  // Taken over before the first frame, or OnFrame would see a new day and call ToDay on a raid
  // that is still running.
  today_ = GMData::Data().mDayData.dayNum;
  Get<Model>()->SetModel("raidship_" + std::to_string(PlayerDataMgr::CurChapterID()));
  Sail();
}

void SeaRover::OnFrame() {
  const DayData& day = GMData::Data().mDayData;
  if (std::exchange(today_, day.dayNum) != day.dayNum) ToDay();
  // True for many frames in a row; ToNight lets only the first of a day through.
  if (day.isDayOrNight && day.dayCd >= 0 && day.dayCd <= float(Wave().InvadeReadinessTime)) ToNight();

  auto& all = MonsterController::Ins();
  SeaRoverSave& raid = Raid();
  switch (raid.invadeState) {
  // Lasts for one step only. The two flags are cleared so that this raid is announced and warned
  // of anew.
  case State::night:
    raid.invadeState = State::InvadeDownTime;
    raid.downTime = raid.downTime_max = float(Wave().InvadeReadinessTime);
    seen_ = warned_ = false;
    break;
  case State::InvadeDownTime:
    CountDown();
    break;
  case State::gotoPort:
  case State::waitInvade:
    BeginLanding();
    break;
  case State::beginInvade:
    // An empty beach is not enough, as more may still be on the way: if 10 are to come and the
    // first 4 have fallen, the raid goes on.
    if (PlayerDataMgr::GetMonsterList().empty() && raid.curCreateCount == raid.maxMonsterCount) all.InvadeOver(false);
    break;
  case State::waitMReturn:
    // After a defeat the raiders still have to leave the island; the raid closes when the last one
    // is gone.
    if (all._monsterAiList().empty()) raid.invadeState = State::InvadeOver_outPort;
    break;
  case State::InvadeOver_outPort:
    LogInfo("本次入侵结束 ");
    PlayerDataMgr::SetMonsterInbreak(false, Where().Position());
    raid.invadeState = State::toDay;
    break;
  default:
    break;
  }
  Sail();
}

bool SeaRover::IsNear() {
  if (!PlayerDataMgr::CheckGuideRate(GuideStep::Build_Tower)) return false; // the first one waits for a tower
  switch (PlayerDataMgr::GetInvadeState()) {
  case State::None:
  case State::stopInvade:
  case State::toDay:
  case State::InvadeOver_outPort:
    return false;
  default:
    return true;
  }
}
bool SeaRover::IsSoon() {
  const SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  return raid.invadeState == State::InvadeDownTime && raid.downTime <= 10;
}

// ---- day and night ----

// A new player's first night is a gift. On a later island everybody has the same time to settle, however fast he
// builds.
int SeaRover::QuietNights() { return PlayerDataMgr::CurChapterID() == 1 ? 1 : 2; }

std::optional<int> SeaRover::NightsLeft() {
  if (!MonsterController::MayCome()) return {};
  if (IsNear()) return 0;
  const SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  const int today = GMData::Data().mDayData.dayNum;
  const int nextDusk = raid.duskDay == today ? 1 : 0;
  // Quiet nights do not use up intervalDay, so the two waits add up. On a later island on day 0,
  // with an interval of 2, this is 2 + 2 - 1 = 3: the dusk of day 2 lowers it to 1, that of day 3
  // to 0. If today's dusk has passed, the count starts from tomorrow.
  return std::max(nextDusk, QuietNights() - today) + std::max(1, raid.intervalDay) - 1;
}

void SeaRover::ToNight() {
  SeaRoverSave& raid = Raid();
  const int today = GMData::Data().mDayData.dayNum;
  // Marks the dusk as counted before anything else is tested, so a later call on the same day
  // cannot lower the interval twice.
  if (std::exchange(raid.duskDay, today) == today) return;
  if (today < QuietNights()) return;
  // The order matters: while nothing draws the raiders, the interval is not lowered, and the wait
  // stands still.
  if (!MonsterController::MayCome() || --raid.intervalDay > 0) return;
  if (const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
      lighthouse && !lighthouse->m_BuildInfoBase->IsFire())
    lighthouse->m_BuildInfoBase->AddHP(lighthouse->g_MaxHP());
  raid.invadeState = State::night;
}

void SeaRover::WiatInvade() {
  const int chapter = PlayerDataMgr::CurChapterID();
  // No raid is brought closer for a player who has a later island unlocked or already holds the
  // map pieces that the next one costs.
  if (!MonsterController::MayCome() || chapter < PlayerDataMgr::data->unlockChapyerID ||
      GlobalFunction::GetProp(StaticValue::MapFragPropID) >= Cave::PriceOf(chapter + 1))
    return;
  if (--Raid().intervalDay <= 0) Raid().invadeState = State::night;
}

void SeaRover::ToDay() {
  SeaRoverSave& raid = Raid();
  if (PlayerDataMgr::IsInvade()) MonsterController::Ins().BreakOff();
  // These two stages follow a finished fight and must run to their end, because the last one
  // resets the inbreak through SetMonsterInbreak. Anything else, a countdown too, is dropped when
  // the day changes.
  if (raid.invadeState != State::waitMReturn && raid.invadeState != State::InvadeOver_outPort)
    raid.invadeState = State::toDay;
}

void SeaRover::CountDown() {
  const DayData& day = GMData::Data().mDayData;
  SeaRoverSave& raid = Raid();
  // Read from the day's clock and not counted here, so both stay in step, and at night it is 0 and
  // they land. It must be set before IsSoon, which reads it from the record.
  raid.downTime = day.isDayOrNight ? day.dayCd : 0;
  if (!std::exchange(seen_, true)) OnNews(RaidNews::Sighted); // also for who comes back meanwhile
  if (IsSoon() && !std::exchange(warned_, true)) OnNews(RaidNews::Soon);
  if (raid.downTime <= 0) MonsterController::Ins().BeginInvade_init();
}

// ---- ashore ----

void SeaRover::BeginLanding() {
  LogInfo("海盗船到达港口");
  SeaRoverSave& raid = Raid();
  // Set before the routine starts, since GoAshoreOneByOne gives up in any other stage.
  raid.invadeState = State::beginInvade;
  GameEventSystem::OnNeedChanageBuildFunction();
  raid.downTime = raid.downTime_max = float(Wave().InbreakTime);
  OnNews(RaidNews::Landing);
  GoToAshore();
}

Routine SeaRover::GoAshoreOneByOne() {
  auto& all = MonsterController::Ins();
  SeaRoverSave& raid = Raid();
  const MonsterInvasion_PropertyBase& wave = Wave();
  const auto room = [&] { return int(PlayerDataMgr::GetMonsterList().size()) < wave.MaxMonsterCount; };
  // The list holds kind and amount in turn: {3, 2, 6, 1} lands two of kind 3, then one of kind 6.
  // A kind of 0 lands nobody.
  for (size_t i = 0; i + 1 < wave.monsterType.size(); i += 2) {
    const int id = wave.monsterType[i];
    for (int left = id == 0 ? 0 : wave.monsterType[i + 1]; left > 0; --left) {
      while (!room()) co_await Seconds(1);
      co_await Seconds(Const_DataGetter::Data().monsterDisembark);
      // The raid may have ended during the waits above, so the stage is tested again before
      // anybody is put ashore.
      if (raid.invadeState != State::beginInvade) co_return;
      const auto places = all.createPosList();
      const vec3 at = places.empty() ? Where().Position() : ruleRandom.Pick(places)->transform.Position();
      auto save = std::make_shared<MonsterSave>(MonsterSave::Raider(id, wave));
      save->m_CreatPosX = at.x + ruleRandom.Float(-0.3f, 0.3f);
      save->m_CreatPosZ = at.z;
      save->Shield = id == ShieldBearer && PlayerDataMgr::CurChapterID() == 1;
      PlayerDataMgr::GetMonsterList().push_back(save);
      all.CreateMonster(save);
      if (PlayerDataMgr::CurChapterID() == 2) all.Puff({save->m_CreatPosX, 0, save->m_CreatPosZ}); // out of the snow
      // Raised only after the raider is in the list. OnFrame needs the full count and an empty
      // list for a victory, so the last one to land cannot be missed.
      ++raid.curCreateCount;
    }
  }
}

void SeaRover::InvadeOver(bool monsterWin) {
  LogInfo(monsterWin ? "防守失败" : "防守成功");
  landing_.Stop();
  SeaRoverSave& raid = Raid();
  // Seen from the raiders' side: true means that the player has lost.
  raid.isWin = monsterWin;
  raid.invadeState = monsterWin ? State::waitMReturn : State::InvadeOver_outPort;
  if (monsterWin) raid.intervalDay = Wave().failIntervalDay;
  OnNews(monsterWin ? RaidNews::Lost : RaidNews::Repelled);
}

void SeaRover::GiveUp() {
  landing_.Stop();
  // Unlike a defeat, this does not wait for raiders to walk off but goes straight to the day.
  Raid().invadeState = State::toDay;
  Raid().downTime = 0;
  Raid().intervalDay = Wave().failIntervalDay; // they come again, as after a defeat
  OnNews(RaidNews::Dawn);
}

// ---- at sea ----

// It comes in as the countdown runs, lies off the beach during the raid, and then sails home.
void SeaRover::Sail() {
  const auto& all = MonsterController::Ins();
  SeaRoverSave& raid = Raid();
  const bool comes = raid.invadeState == State::night || raid.invadeState == State::InvadeDownTime;
  const bool there =
      PlayerDataMgr::IsInvade() || raid.invadeState == State::gotoPort || raid.invadeState == State::waitMReturn;
  // left_ is the time since the raid ended: 0 while the ship is needed, then up to 25 seconds of
  // sailing home, then -1, which hides it until the next raid.
  if (comes || there) left_ = 0;
  else if (left_ >= 0) left_ += InWorld().clock.Delta();
  constexpr float HomeTime = 25;
  if (left_ > HomeTime) left_ = -1;
  // With 60 seconds in all and 15 left, it has come three quarters of the way. The floor of 1
  // keeps a missing maximum from dividing by zero.
  const float in = comes ? 1 - raid.downTime / std::max(1.f, raid.downTime_max) : 1;
  MonsterController::Places home = all.ExitPath;
  if (!all.RoverGoPortPath.empty())
    home.insert(home.begin(), all.RoverGoPortPath.back()); // it sails from where it lies
  const auto [at, way] = left_ > 0 ? Along(home, left_ / HomeTime) : Along(all.RoverGoPortPath, in);
  Where().SetPosition(at);
  Where().SetForward(way);
  raid.curPos_x = at.x;
  raid.curPos_Z = at.z;
  Get<Model>()->SetEnabled(left_ >= 0);
}

} // namespace Orbek
