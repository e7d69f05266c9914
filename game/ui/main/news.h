// News of the villagers, above the task on the main screen: who was lost, who has landed.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"
#include "game/state/game_mgr.h"

namespace Orbek {

// One of them. It leaves by itself.
class DhTips : public Component {
public:
  float CloseTime = 3;                                         // its time starts at 1
  Ref<SceneObject> eat, enemy, healing, leopard, pop, warning; // icons
  Ref<SceneObject> Next;                                       // a tap tells more
  Ref<Text> Death_Text;
  Ref<Button> Death_Btn;
  FIELDS(CloseTime, eat, enemy, healing, leopard, pop, warning, Next, Death_Text, Death_Btn)

  void OnShowe(DeathType deathType);
  void OnShowe(const std::string& tips, bool bad = false);
  void OnStart() override;
  void OnFrame() override;

private:
  void Pop(DeathType icon, const std::string& text);
  float timer = 1;
  Tween tween;
};

class News : public Component {
public:
  Ref<DhTips> dhTips;    // all others are copies of it
  Ref<Button> Death_Btn; // there once too many were lost
  FIELDS(dhTips, Death_Btn)

  void SetDeath(DeathType type);             // somebody was lost
  void SetDeath(const std::string& tidings); // anything else
  void DHClear();                            // the player has heard of the deaths
  void OnCreate() override;

private:
  DhTips& Next();
  bool TooMany() const;
  std::vector<Ref<DhTips>> dayTimestList;
  std::vector<double> dTimestShow; // when they were lost
};

// What they died of.
class UIDeathTipsPanel : public UIBase {
public:
  Ref<Button> close_Btn, affirm_Btn;
  Ref<Text> enemy_Text, eat_Text, healing_Text, beast_Text, injury_Text, sleep_Text;
  Ref<Text> des_Text; // advice against each cause
  FIELDS_AFTER(UIBase, close_Btn, affirm_Btn, enemy_Text, eat_Text, healing_Text, beast_Text, injury_Text, sleep_Text,
               des_Text)

  void OnInit() override;
  void OnShow() override;
  inline static Event<bool> heard; // it closes; true: the player wants newcomers
};

} // namespace Orbek
