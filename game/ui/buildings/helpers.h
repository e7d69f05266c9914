// Who lends a hand in a building: the hero of its trade, and builders for hire.
#pragma once
#include "engine/ui/button.h"
#include "game/ui/buildings/building_panel.h"
#include "game/ui/price.h"

namespace Orbek {

class NpcBuildUI : public BuildingPanel {
public:
  Ref<SceneObject> Show_obj, _unlock, NotUnlock, upTipsObj;
  Ref<Image> NPC_img, comIcon; // he, and what gets better
  Ref<Button> NPC_btn;
  Ref<Text> desAdd_text, lvNum;
  FIELDS(Show_obj, _unlock, NotUnlock, upTipsObj, NPC_img, comIcon, NPC_btn, desAdd_text, lvNum)
  void OnCreate() override;

protected:
  void Show() override;

private:
  void Open();
};

// Hired builders stay for a while, on the whole island. Some are free each day.
class PartTimeJob : public BuildingPanel {
public:
  Ref<SceneObject> Objbg; // says: hire somebody here
  Ref<Button> free_btn;
  Ref<Text> des_text, free_text, cd_text;
  Ref<Price> numItem;
  FIELDS(Objbg, free_btn, des_text, free_text, cd_text, numItem)
  void OnCreate() override;

protected:
  void Show() override;

private:
  void Hire();
};

} // namespace Orbek
