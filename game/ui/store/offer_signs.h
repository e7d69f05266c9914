// What the main screen shows of offers: the present that waits, the work song, and what runs with its time.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

class LoopOffer : public Component {
public:
  Ref<Button> loopAdv_btn;
  Ref<SceneObject> loopIcon_1, loopIcon_2, loopIcon_3, loopIcon_4;
  FIELDS(loopAdv_btn, loopIcon_1, loopIcon_2, loopIcon_3, loopIcon_4)
  void OnCreate() override;

private:
  void SetAdLoop(int id); // -1: none
};

class SongOffer : public Component {
public:
  Ref<Button> regularAdv_Btn;
  Ref<Text> add_Text, regAdvCd_Text;
  Ref<SceneObject> regularAdv2_obj, regularAdv_Btn_red; // its time; nobody sings
  FIELDS(regularAdv_Btn, add_Text, regAdvCd_Text, regularAdv2_obj, regularAdv_Btn_red)
  void OnCreate() override;

private:
  void Show();
};

class RunningOffers : public Component {
public:
  std::vector<Ref<SceneObject>> signs; // the four offers that take turns, and the helpers
  FIELDS(signs)
  void OnCreate() override;

private:
  void Show();
};

} // namespace Orbek
