// A page with every widget, to see and try the interface kit.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace ember {

class KitPage : public Component {
public:
  std::vector<Ref<SceneObject>> Tabs, Pages;
  Ref<Slider> Fire;
  Ref<SceneObject> Toast;
  Ref<Button> Upgrade_Btn, Done_Btn, Close_Btn;
  Ref<DropDown> Language;
  OrderedMap<std::string, std::string> words; // English to Chinese

  void OnCreate() override;
  void OnStart() override;
  void Show(int page);
  void Say(bool chinese);
  FIELDS(Tabs, Pages, Fire, Toast, Upgrade_Btn, Done_Btn, Close_Btn, Language, words)

private:
  std::vector<std::pair<Ref<Text>, std::string>> texts_;
};

} // namespace ember
