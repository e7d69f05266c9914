#include "game/ui/buildings/worker_row.h"
#include "engine/ui/image.h"
#include "game/framework/tips.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "texts/10.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BuildWorkerItem)
COMPONENT(BuildPeopleItem)

void BuildWorkerItem::Look(const Ref<SceneObject>* head, const Maybe<SceneObject>* sign) {
  Object().SetActive(true);
  m_NullIconObj->SetActive(!head);
  for (const auto* each : {&m_HeadIconObj, &m_NotHeadIconObj}) (*each)->SetActive(each == head);
  for (const auto* each : {&m_NotWorkTipObj, &m_BeillTipObj, &m_BeillTipObj02, &m_HungerTipObj, &m_EatFoodTipObj,
                           &m_WeakTipObj, &m_SleepTipObj})
    if (*each) (*each)->SetActive(each == sign);
}

void BuildWorkerItem::SetWorker(AIFSMControl* villager) {
  if (!villager) return SetNull();
  if (villager->_HealthValue <= 0) {
    const int island = PlayerDataMgr::CurChapterID(); // in the snow one has a cold, in the jungle a sunstroke
    Look(&m_NotHeadIconObj, island == 1 ? &m_BeillTipObj : &m_BeillTipObj02);
    if (Image* icon = island > 1 && m_BeillTipObj02 ? m_BeillTipObj02->GetBelow<Image>(true) : nullptr)
      icon->SetSprite(island == 2 ? "ai_icon/bhealing_1" : "ai_icon/hot_1");
  } else if (villager->m_ALStateShowType() == ALStateShowType::CanNotWork) Look(&m_NotHeadIconObj, &m_NotWorkTipObj);
  else if (villager->_sleepValue <= 0) Look(&m_HeadIconObj, &m_WeakTipObj);
  else if (villager->_eatValue <= 0) Look(&m_HeadIconObj, villager->isEat ? &m_EatFoodTipObj : &m_HungerTipObj);
  else SetNotNull();
  if (m_SleepTipObj && villager->isSleep) m_SleepTipObj->SetActive(true);
}

void BuildPeopleItem::OnCreate() {
  m_Workers = Object().GetAllBelow<BuildWorkerItem>(true);
  m_AddPeopleBtn->clicked.Listen(*this, [this] { AddPeople(); });
  m_LessonPeopleBtn->clicked.Listen(*this, [this] { LessonPeople(); });
  m_AddPeopleBtn->repeats = m_LessonPeopleBtn->repeats = true;
}

int BuildPeopleItem::Places(const BuildingBase& building) {
  return std::min(building.m_DataInfo().WorkMaxNum, building.m_MonkeyNum());
}

void BuildPeopleItem::Show() {
  const int places = Places(Building()), present = Building().m_BuildInfoBase->g_CurrMonkeyNum();
  Object().SetActive(places > 0);
  const auto& workers = Building()._MonkeyGarr;
  for (int i = 0; i < int(m_Workers.size()); ++i) {
    if (i < places) m_Workers[i]->SetWorker(i < int(workers.size()) ? workers[i].get() : nullptr);
    else m_Workers[i]->SetHide();
  }
  m_LessonPeopleBtn->grey = present <= 0;
  m_AddPeopleBtn->grey = present >= places || !AIMgr::Ins().ISMonkeyNum(1);
}

void BuildPeopleItem::AddPeople() {
  if (!IsBound()) return;
  auto& behaviour = *Building().m_BuildInfoBase;
  const bool room = behaviour.g_CurrMonkeyNum() < Places(Building());
  if (!room || !behaviour.AddMonskey()) ShowGameTip(room ? texts::t10::no_idle : texts::t10::tower_full);
  Show();
}

void BuildPeopleItem::LessonPeople() {
  if (!IsBound()) return;
  auto& behaviour = *Building().m_BuildInfoBase;
  if (behaviour.g_CurrMonkeyNum() <= 0) return ShowGameTip(texts::t56::nobody);
  behaviour.ReomveMonskey();
  Show();
}

} // namespace Orbek
