// Who works where: the villagers at a glance, every place of work, and one button that fills them all.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"
#include "game/ui/buildings/worker_row.h"

namespace Orbek {

// A place of work. Its workers and their buttons are a BuildPeopleItem on the same object.
class BuildPeopleShowItem : public RowOf<Ref<BuildingBase>> {
public:
  Ref<Image> m_BuildIcon, m_BuildShowIcon; // the building, and what comes from it
  Ref<Text> m_BuildNmae, m_WorkName, m_WorkNumDes;
  Ref<SceneObject> m_BtnObjs, m_FireTipObj;
  FIELDS(m_BuildIcon, m_BuildShowIcon, m_BuildNmae, m_WorkName, m_WorkNumDes, m_BtnObjs, m_FireTipObj)
  void Show() override;
  void ShowWorkers();
};

class UIPeopleMgr : public UIBase {
public:
  Ref<Button> m_CloseBtnBig, m_CloseBtn, m_PeopleShowStateTipBtn, m_OneDispatchBtn;
  Ref<Text> Working, CanNotWork, NotHaveWork;
  Rows<BuildPeopleShowItem> m_BuildItemParent;
  FIELDS_AFTER(UIBase, m_CloseBtnBig, m_CloseBtn, m_PeopleShowStateTipBtn, m_OneDispatchBtn, Working, CanNotWork,
               NotHaveWork, m_BuildItemParent)

  void OnInit() override;
  void OnShow() override;
  void OnHide() override;
  static bool WantsWorker(const BuildingBase& building); // there is room, and something to do
  static bool SomebodyToSend();                          // and each building site keeps a builder

private:
  void ShowPanel();
  void ShowPeople();
  void OneDispatch();
};

// What the signs on workers mean.
class UIPeopleMgrTip : public UIBase {
public:
  Ref<Button> m_CloseBigBtn, m_CloseBtn;
  FIELDS_AFTER(UIBase, m_CloseBigBtn, m_CloseBtn)
  void OnInit() override;
  void OnShow() override { Object().MoveLast(); }
};

} // namespace Orbek
