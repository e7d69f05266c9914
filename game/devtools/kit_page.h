// A window with every part of the interface kit, to see and to try:
//
//   build/embershore --offscreen --do noguide --do 'show KitPage {"page": 2, "chinese": true}' --shot kit.png
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/slider.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct KitPageData : UIDataBase {
  int page = 1;
  bool chinese = false;
  FIELDS(page, chinese)
};

class KitPage : public UIWindow<KitPageData> {
public:
  std::vector<Ref<SceneObject>> Tabs, Pages;
  Ref<Slider> Fire;
  Ref<SceneObject> Toast;
  Ref<Button> Upgrade_Btn, Done_Btn, Close_Btn;
  Ref<DropDown> Language;
  OrderedMap<std::string, std::string> words; // English to Chinese
  FIELDS_AFTER(UIBase, Tabs, Pages, Fire, Toast, Upgrade_Btn, Done_Btn, Close_Btn, Language, words)

  void OnInit() override;
  void OnShow() override;

private:
  void Turn(int page);
  void Say(bool chinese);
  std::vector<std::pair<Ref<Text>, std::string>> texts_; // with what they said first
};

} // namespace Orbek
