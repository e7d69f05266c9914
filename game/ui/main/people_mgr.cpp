/*
 * Shows the places of work and fills them with idle villagers. Opening the window builds one row
 * for each finished place; a timer then renews only the numbers, while a building finished or torn
 * down rebuilds the rows. The button for all sends people as long as WantsWorker, which judges the
 * place, and SomebodyToSend, which judges the people, both agree. Both are static, so the main
 * screen asks them too.
 */
#include "game/ui/main/people_mgr.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/production/production_build_info.h"
#include "game/state/global_function.h"
#include "game/villagers/ai_mgr.h"
#include "texts/10.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BuildPeopleShowItem)
COMPONENT(UIPeopleMgr)
COMPONENT(UIPeopleMgrTip)
namespace {

constexpr double Interval = 0.5;

// Finished buildings whose row has ShowPeopleMgr above 0; sites are left out until they are done.
std::vector<Ref<BuildingBase>> PlacesOfWork() {
  std::vector<Ref<BuildingBase>> places;
  for (auto& [id, buildings] : BuildingMgr::Ins().m_TableIDToBuild)
    for (auto& building : buildings)
      if (building->m_DataInfo().ShowPeopleMgr > 0 && building->m_BuildComplete()) places.push_back(building);
  return places;
}
// A task wants people there, or what they make.
bool Asked(const BuildingBase& place) {
  return TaskMgr::Asks(TaskType::SendWorker, place.g_BuildID()) ||
         TaskMgr::Asks(TaskType::AddResource, place.m_DataInfo().SavePropID);
}
bool HasWork(const AIFSMControl& villager) { return villager.aIData->build_Type == AIBuild_Type::garrison; }
// Who is ill or hurt is unfit, with or without a place of work.
bool Unfit(const AIFSMControl& villager) {
  return villager.aIData->_HealthValue <= 0 || villager.aIData->isInjury ||
         (HasWork(villager) && villager.m_ALStateShowType() == ALStateShowType::CanNotWork);
}

} // namespace

// ---- a place ----

void BuildPeopleShowItem::Show() {
  const auto& row = item->m_DataInfo();
  m_BuildIcon->SetSprite(row.IconFolder + "/" + row.Icon);
  if (row.SavePropID > 0) m_BuildShowIcon->SetSprite(GlobalFunction::GetSmallPropIcon(row.SavePropID));
  else m_BuildShowIcon->SetSprite(row.PMgrIconFD + "/" + row.PMgrIcon);
  m_BuildNmae->Set(LanguageMgr::GetNewTranstion(row.Name) + " " +
                   LanguageMgr::GetNewTranstion(texts::t56::lv, item->g_BuildLevel()));
  m_WorkName->Set(LanguageMgr::GetNewTranstion(row.WorkName));
  Get<BuildPeopleItem>()->Bind(*item);
  ShowWorkers();
}
void BuildPeopleShowItem::ShowWorkers() {
  // The timer comes here without Show, so a row without a building is passed over.
  if (!item) return;
  const bool burns = item->m_BuildInfoBase->IsFire();
  m_BtnObjs->SetActive(!burns);
  m_FireTipObj->SetActive(burns);
  m_WorkNumDes->Set(Format("{0}/{1}", item->m_BuildInfoBase->g_CurrMonkeyNum(), BuildPeopleItem::Places(*item)));
}

// ---- all of them ----

void UIPeopleMgr::OnInit() {
  ClosedBy({m_CloseBtnBig, m_CloseBtn});
  m_PeopleShowStateTipBtn->clicked.Listen(*this, [] { UIMgr::Ins().ShowUI<UIPeopleMgrTip>(); });
  m_OneDispatchBtn->clicked.Listen(*this, [this] { OneDispatch(); });
}

void UIPeopleMgr::OnShow() {
  Object().MoveLast();
  ShowPanel();
  // Tied to Showing() because each opening listens anew; on *this the listeners would pile up.
  BuildingMgr::OnBuildCompleteCallBack.Listen(Showing(), [this](BuildingBase&) { ShowPanel(); });
  BuildingMgr::OnBuildDesCallBack.Listen(Showing(), [this](BuildingBase&) { ShowPanel(); });
  Every(Showing(), Interval, Interval, [this] { ShowPeople(); });
}
void UIPeopleMgr::OnHide() { BuildingPanel::Unbind(Object()); }

void UIPeopleMgr::ShowPanel() {
  BuildingPanel::Unbind(Object()); // a row that is left over lets go of its building
  m_BuildItemParent.Fill(PlacesOfWork());
  ShowPeople();
}

void UIPeopleMgr::ShowPeople() {
  int working = 0, unfit = 0, free = 0;
  // Unfit is asked first, so an injured worker counts once, as unfit, and the three numbers add up
  // to _AllAI.
  for (const auto& villager : AIMgr::Ins()._AllAI) ++(Unfit(*villager) ? unfit : HasWork(*villager) ? working : free);
  Working->Set(std::to_string(working));
  CanNotWork->Set(std::to_string(unfit));
  NotHaveWork->Set(std::to_string(free));
  for (BuildPeopleShowItem* place : m_BuildItemParent.Made()) place->ShowWorkers();
}

bool UIPeopleMgr::WantsWorker(const BuildingBase& building) {
  const auto& behaviour = *building.m_BuildInfoBase;
  if (!building.m_BuildComplete() || !LightHouseBuild::WantsWorkers(building)) return false;
  if (behaviour.IsFire()) return false; // its own people come back when the fire is out
  if (behaviour.g_CurrMonkeyNum() >= BuildPeopleItem::Places(building)) return false;
  // Null for a place that isn't a ProductionBuildInfo, which then wants people as long as it has
  // room. A full maker wants them only when a task names it.
  const auto* maker = dynamic_cast<const ProductionBuildInfo*>(&behaviour);
  return !maker || maker->g_Trouble() != ProductionBuildInfo::Full ||
         TaskMgr::Asks(TaskType::SendWorker, building.g_BuildID());
}

bool UIPeopleMgr::SomebodyToSend() {
  constexpr int Builders = 10; // one in so many: a single one eats and sleeps while every site waits
  const auto sites =
      std::ranges::count_if(BuildingMgr::Ins().m_CreatBuildings, [](auto& site) { return site->CanGoOn(); });
  const int people = int(AIMgr::Ins()._AllAI.size());
  // One more than stay behind: with 2 sites and 35 people max(1, 2, 3) keeps 3, so ISMonkeyNum is
  // asked for 4. Without sites one still stays.
  return AIMgr::Ins().ISMonkeyNum(1 + std::max({1, int(sites), people / Builders}));
}

// One place after the other: first those that a task asks for, then those where nobody is. A new tower has its guard
// before the oldest lumber camp has its last hand.
void UIPeopleMgr::OneDispatch() {
  auto places = PlacesOfWork();
  // Ranks are taken before anybody is sent, so a place keeps its turn when its first worker
  // arrives. Equal ranks keep the order of the list.
  std::ranges::stable_sort(places, {}, [](auto& building) {
    return Asked(*building) ? 0 : building->m_BuildInfoBase->g_CurrMonkeyNum() == 0 ? 1 : 2;
  });
  bool room = false;
  for (const auto& building : places)
    while (WantsWorker(*building)) {
      // Noted before anybody is looked for, so that a lack of room and a lack of people get
      // different tips below.
      room = true;
      // Leaves only this place; the next one tries again. A success has to raise g_CurrMonkeyNum,
      // or the loop wouldn't end.
      if (!SomebodyToSend() || !building->m_BuildInfoBase->AddMonskey()) break;
    }
  if (!room) ShowGameTip(texts::t10::most);
  else if (!SomebodyToSend()) ShowGameTip(AIMgr::Ins().ISMonkeyNum(1) ? texts::t10::one_builds : texts::t10::no_idle);
  ShowPeople();
}

void UIPeopleMgrTip::OnInit() { ClosedBy({m_CloseBigBtn, m_CloseBtn}); }

} // namespace Orbek
