// The places for workers in a building, who stands there and how they are.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

// One place. Signs that a template doesn't have are left out.
class BuildWorkerItem : public Component {
public:
  Ref<SceneObject> m_NullIconObj, m_HeadIconObj, m_NotHeadIconObj; // nobody, well, in trouble
  Maybe<SceneObject> m_NotWorkTipObj, m_BeillTipObj, m_BeillTipObj02, m_HungerTipObj, m_EatFoodTipObj, m_WeakTipObj,
      m_SleepTipObj;
  FIELDS(m_NullIconObj, m_HeadIconObj, m_NotHeadIconObj, m_NotWorkTipObj, m_BeillTipObj, m_BeillTipObj02,
         m_HungerTipObj, m_EatFoodTipObj, m_WeakTipObj, m_SleepTipObj)

  void SetHide() { Object().SetActive(false); }
  void SetNull() { Look(nullptr, nullptr); }
  void SetNotNull() { Look(&m_HeadIconObj, nullptr); }
  void SetWorker(AIFSMControl* villager); // or null: nobody

private:
  // One of the three heads, and one sign besides sleep.
  void Look(const Ref<SceneObject>* head, const Maybe<SceneObject>* sign);
};

class BuildPeopleItem : public BuildingPanel {
public:
  Ref<Button> m_AddPeopleBtn, m_LessonPeopleBtn;
  FIELDS(m_AddPeopleBtn, m_LessonPeopleBtn)
  Button* GetAddPeopleBtn() const { return m_AddPeopleBtn.get(); }

  void OnCreate() override;
  static int Places(const BuildingBase& building); // that its level opens

protected:
  void Show() override;

private:
  void AddPeople();
  void LessonPeople();
  std::vector<BuildWorkerItem*> m_Workers;
};

} // namespace Orbek
