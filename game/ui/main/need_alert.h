// Who is hungry, tired or ill, at the edge of the main screen. A tap tells what it means.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

// One of the three.
class NeedAlert : public Component {
public:
  int need = 0; // row of PZBPlayerLiveID
  Ref<Button> button;
  Ref<Text> count;
  Ref<SceneObject> spot; // where its bubble points
  FIELDS(need, button, count, spot)
  int in_need = 0; // so many villagers
};

class NeedAlerts : public Component {
public:
  Ref<SceneObject> move_Tips; // the bubble
  Ref<Button> tips_obj;       // behind it, over the whole screen
  Ref<Text> tips_Text, tips1_Text, tips2_Text;
  FIELDS(move_Tips, tips_obj, tips_Text, tips1_Text, tips2_Text)

  void SetAITips(); // counts them
  void OnCreate() override;
  void OnFrame() override;

private:
  void Explain(const NeedAlert& alert);
  void Close();
  float left_ = 0; // seconds until the bubble closes
};

} // namespace Orbek
