/*
 * Moves villagers through a building's places and drives their work cycles. OnJoin ties a villager
 * to a pooled figure and a place, Show walks the figure in, and StartWork lets OnWork count time
 * for it. Step then asks the building to Begin, goes through its phases and calls Finish. Phase
 * and payment lie in the saved work places, while the time within a phase lies in cycles_. OnRun
 * has to come first, since joining and reading places do nothing before it.
 */
#include "game/production/crew.h"
#include "game/framework/pool_mgr.h"
#include "game/production/workshop_build_info.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/loads.h"

namespace Orbek {
COMPONENT(Crew)
namespace {
constexpr float Breath = 0.1f; // seconds between two cycles, and between two tries to begin one
}

WorkshopBuildInfo& Crew::Shop() const { return static_cast<WorkshopBuildInfo&>(Info()); }
// Those who work together share entry 0, whatever their own place is.
WorkPlace& Crew::Place(int place) const { return Info().g_SaveData()->workPlaces[size_t(together ? 0 : place)]; }

// The pointer leads into hands_, so it doesn't outlive a join or a departure.
Crew::Hand* Crew::Find(const AIFSMControl& villager) {
  const auto found = std::find_if(hands_.begin(), hands_.end(), [&](Hand& hand) { return hand.chrAI == &villager; });
  return found == hands_.end() ? nullptr : &*found;
}
int Crew::AtWork() const {
  return int(std::count_if(hands_.begin(), hands_.end(), [](const Hand& hand) { return hand.m_startWork; }));
}

// ---- the building begins, moves, grows ----

void Crew::OnRun() {
  // Set before the calls below, which return at once without it.
  ready_ = true;
  OnPlace();
  for (auto& villager : BuildingBase::Villagers(Info().g_BuildingBase()._MonkeyGarr)) {
    if (!villager) continue;
    if (villager->mFSMStateType() == FSMStateType::None) OnEnter(*villager); // he is inside already
    else OnJoin(*villager);
  }
}

void Crew::OnPlace() {
  if (!ready_) return;
  pos_ = PlotWorkPosParm::Read(Object(), Info().g_BuildingBase().g_BuildLevel());
  cycles_.resize(pos_.plotPos.size());
  auto& places = Info().g_SaveData()->workPlaces;
  // Grows but doesn't shrink, so what is saved for higher places stays.
  places.resize(std::max(places.size(), pos_.plotPos.size()));
  // How far the building has moved since the last reading. Figures at work are set on their new
  // stand, those still walking have their way shifted by it.
  const vec3 way = Where().Position() - std::exchange(stood_, Where().Position());
  for (Hand& hand : hands_)
    if (hand.m_startWork) hand.worker->Where().SetPosition(GetPlotWithOffsetPost(hand.poltID));
    else hand.worker->Redirect(way);
}

// ---- villagers ----

// The lowest place that is free. Where there is none he stays outside.
void Crew::OnJoin(AIFSMControl& villager) {
  if (!ready_ || Find(villager)) return;
  // With places 0 and 2 taken he gets 1.
  int place = 0;
  const auto taken = [&](const Hand& hand) { return hand.poltID == place; };
  while (std::any_of(hands_.begin(), hands_.end(), taken)) ++place;
  if (place >= int(pos_.plotPos.size())) return LogError("下标越界，超过驻守人数");
  const vec3 door = pos_.workInPos.empty() ? Where().Position() : pos_.workInPos[0];
  SceneObject* figure = PoolMgr::Ins().Spawn(Info().m_DataInfo().WrokerPreName, &Object(), door);
  if (!figure) return;
  auto& worker = figure->GetOrAdd<WorkerBase>();
  // Hidden until Show: he has his place from now on, but may still be on his way here.
  worker.ShowSelf(false);
  hands_.push_back({.chrAI = &villager, .worker = &worker, .poltID = place});
  Place(place).used = true;
  LoadIronMat(place);
}

// Places are taken in their order. The piles hang on the building, and move with it.
void Crew::LoadIronMat(int place) {
  // A pile outlasts its worker. As the lowest free place is given out, a new place is exactly the
  // next index of the list.
  if (pile.empty() || place < int(IronMatList.size())) return;
  IronMatList.push_back(PoolMgr::Ins().Spawn(pile, &Object(), GetPlotPos(place)));
}

// Joining twice does no harm, and who found no place has no hand to show.
void Crew::OnEnter(AIFSMControl& villager) {
  OnJoin(villager);
  if (Hand* hand = Find(villager)) Show(*hand);
}

// Where the villager himself has come in, on any side of the building: his figure begins and ends there.
std::optional<vec3> Crew::Outside(const AIFSMControl& villager) const {
  const vec3 at = villager.Where().Position();
  return glm::distance(at, Where().Position()) < 4 ? std::optional(at) : std::nullopt;
}

void Crew::Show(Hand& hand) {
  hand.onMyWay = false;
  if (hand.m_startWork) return;
  hand.worker->Dress(*hand.chrAI, Info().m_DataInfo().ID);
  hand.worker->ShowSelf(true);
  if (const auto from = Outside(*hand.chrAI)) hand.worker->Where().SetPosition(*from);
  // A copy, since his own stand is added at its end.
  auto way = pos_.workInPos;
  way.push_back(GetPlotWithOffsetPost(hand.poltID));
  // Holds the villager and not the hand, because hands_ may have shifted by the time he arrives.
  hand.worker->Walk(way, [this, villager = hand.chrAI] {
    if (villager) StartWork(*villager);
  });
}

// He must still have a hand here, as the result of Find is used unchecked.
void Crew::StartWork(AIFSMControl& villager) {
  Hand& hand = *Find(villager);
  hand.m_startWork = true;
  hand.worker->Where().LookAtLevel(GetPlotPos(hand.poltID));
  Perform(hand.poltID);
}

// Whatever he was about to do, `go` comes in the end: at the door, or at once when nobody sees him.
bool Crew::OnLeave(AIFSMControl& villager, RestType need, const std::function<void()>& go) {
  if (!Shop().LetsGo(need)) return true;
  Hand* hand = Find(villager);
  if (!hand) {
    if (go) go();
    return true;
  }
  // Clearing onMyWay also makes the callback of Fetch do nothing later, so the load isn't counted
  // twice.
  if (std::exchange(hand->onMyWay, false)) { // what he has fetched so far isn't lost
    Place(hand->poltID).taken += std::exchange(villager.errand._Hamal_num, 0);
    villager.aIData->num = 0;
  }
  hand->m_startWork = false;
  // The time goes back to zero, but the phase he had reached is kept.
  if (startsOver) cycles_[size_t(hand->poltID)].time = 0;
  // He no longer counts in AtWork here, so a shared job pauses when the last one leaves.
  if (!together || AtWork() == 0) Shop().OnBreak(hand->poltID);
  WalkOut(*hand, go);
  return true;
}
void Crew::WalkOut(Hand& hand, std::function<void()> then) {
  // From here on OnWork passes him over, while his figure is still walking out.
  hand.m_startWork = false;
  auto way = pos_.workOutPos;
  if (const auto to = Outside(*hand.chrAI)) way.push_back(*to);
  hand.worker->Walk(way, [worker = hand.worker, then = std::move(then)] {
    worker->ShowSelf(false);
    if (then) then();
  });
}

void Crew::Fetch(Hand& hand, int resource, int num) {
  hand.onMyWay = true;
  PutBack(*hand.chrAI); // what he once carried for others doesn't count here
  WalkOut(hand, [this, villager = hand.chrAI, resource, num] {
    if (!villager || !Find(*villager)) return;
    const auto back = [this, here = Ref(this), villager] { // the building may be gone when he comes back
      Hand* hand = here && villager ? Find(*villager) : nullptr;
      // OnLeave has called him away meanwhile and has already booked his load.
      if (!hand || !hand->onMyWay) return;
      Place(hand->poltID).taken += std::exchange(villager->errand._Hamal_num, 0);
      Show(*hand);
    };
    // When no store has it any more, he comes back with empty hands.
    if (!villager->EnterHamalState(resource, num, pos_.resourcePos.get(), {}, back, FSMStateType::None, 0)) {
      // The failed errand ends through the same callback, so he walks in again and Step can ask
      // Begin anew.
      villager->Wish(FSMStateType::None);
      back();
    }
  });
}

void Crew::OnGone(AIFSMControl& villager) {
  Hand* hand = Find(villager);
  if (!hand) return;
  // Copied before the erase below, which invalidates hand.
  const int place = hand->poltID;
  if (hand->worker) PoolMgr::Ins().Despawn(&hand->worker->Object());
  std::erase_if(hands_, [&](Hand& one) { return one.chrAI == &villager; });
  if (!together || AtWork() == 0) Shop().OnBreak(place);
}

// ---- work ----

void Crew::OnWork(float passed) {
  if (together) {
    // One step for all, however many they are: more hands speed it up only through PhaseTimes.
    if (AtWork() > 0) Step(0, passed);
    return;
  }
  for (size_t i = 0; i < hands_.size(); ++i) // a yield may send somebody away
    if (hands_[i].m_startWork && !hands_[i].onMyWay) Step(hands_[i].poltID, passed);
}

void Crew::Step(int place, float passed) {
  Cycle& cycle = cycles_[size_t(place)];
  WorkPlace& saved = Place(place);
  cycle.time += passed;
  if (!saved.paid) {
    if (cycle.time < Breath) return;
    cycle.time = 0;
    // Somebody is found for certain, as OnWork steps a place only while one is at work there.
    const auto hand = std::find_if(hands_.begin(), hands_.end(),
                                   [&](Hand& one) { return one.m_startWork && (together || one.poltID == place); });
    saved.paid = Shop().Begin(*hand, saved);
    saved.phase = 0;
    if (saved.paid) Perform(place);
    return;
  }
  if (cycle.lengths.empty()) cycle.lengths = Shop().PhaseTimes();
  if (cycle.time <= cycle.lengths[size_t(saved.phase)]) return;
  // The surplus is dropped: 2.03 seconds in a phase of 2 don't carry 0.03 over.
  cycle.time = 0;
  if (++saved.phase < int(cycle.lengths.size())) return Perform(place);
  saved.phase = 0;
  saved.paid = false;
  // Counts all who belong here, also those who aren't at their place just now.
  const int workers = together ? int(hands_.size()) : 1;
  Perform(place);
  // Comes last, since a yield may send somebody away; the references above aren't used after it.
  Shop().Finish(together ? Where().Position() : GetPlotWithOffsetPost(place), workers);
}

void Crew::Perform(int place) {
  Act(place);
  Shop().OnPhase(place);
}
// Takes the phase lengths anew but keeps the time spent: with 6 of 10 seconds done, a cut to 5
// ends the phase at the next step.
void Crew::Hurry() {
  for (const Hand& hand : hands_)
    if (hand.m_startWork) Act(hand.poltID);
}
void Crew::Act(int place) {
  const WorkPlace& saved = Place(place);
  cycles_[size_t(together ? 0 : place)].lengths = Shop().PhaseTimes();
  const float speed = AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork) > 1 ? 2 : 1;
  for (Hand& hand : hands_) {
    if (!hand.m_startWork || (!together && hand.poltID != place)) continue;
    // Phases beyond the last act repeat it. With no acts the subtraction wraps round to a huge
    // number, which does no harm as the list is then not read.
    const size_t act = std::min(size_t(actByPlace ? hand.poltID : saved.phase), acts.size() - 1);
    if (saved.paid && !acts.empty()) hand.worker->Do(acts[act].clip, acts[act].tool, speed);
    else hand.worker->Do("idle");
  }
}

bool Crew::Working(int place) const {
  const auto at = [&](const Hand& hand) { return hand.m_startWork && (together || hand.poltID == place); };
  return std::any_of(hands_.begin(), hands_.end(), at) && Place(place).paid;
}
// Finished phases plus the time in this one: lengths 1, 10 and 1 with 5 seconds in the second give
// 6 / 12 = 0.5. Without lengths it is 0.
float Crew::Progress(int place) const {
  const Cycle& cycle = cycles_[size_t(together ? 0 : place)];
  float done = cycle.time, all = 0;
  for (size_t i = 0; i < cycle.lengths.size(); ++i) {
    all += cycle.lengths[i];
    if (int(i) < Place(place).phase) done += cycle.lengths[i];
  }
  return all > 0 ? std::min(1.f, done / all) : 0;
}

} // namespace Orbek
