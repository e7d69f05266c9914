// A skill or a piece of gear, and its next level.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/cards/growth.h"

namespace Orbek {

class AbilityPage : public Component {
public:
  Ref<Text> Title, Lev, MaterialNum, TipsTxt;
  Ref<Image> Icon, MaterialIcon;
  Ref<Button> UpgradeBtn;
  Ref<SceneObject> Material;
  Maybe<Text> Desc, NowValueTxt, NextValueTxt; // of a skill
  Maybe<Text> AttackProperty, OtherProperty;   // of gear: what it adds
  Maybe<SceneObject> Next, Other, Limit;
  bool gear = false;
  FIELDS(Title, Lev, MaterialNum, TipsTxt, Icon, MaterialIcon, UpgradeBtn, Material, Desc, NowValueTxt, NextValueTxt,
         AttackProperty, OtherProperty, Next, Other, Limit, gear)

  void Show(int hero);
  void OnCreate() override;

private:
  void ShowSkill(const CardData& card);
  void ShowGear(const CardData& card);
  void Upgrade();
  Growth Kind() const { return gear ? Growth::Gear : Growth::Skill; }
  int hero_ = 0;
};

} // namespace Orbek
