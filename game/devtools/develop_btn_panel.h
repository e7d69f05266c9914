// Buttons that change the running game. What a script command does already, its button calls.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/singleton.h"

namespace Orbek {

struct DevelopBtnResgiter {
  using Buttons = OrderedMap<std::string, std::function<void()>>; // by what stands on them
  static void ResgiterBtn(const std::string& btnName, std::function<void()> clickAction);
  static const Buttons& GetDevelopResgiterBtnDic();
};

class DevelopBtnRow : public RowOf<std::string> {
public:
  void OnCreate() override;
  void Show() override { GetBelow<Text>()->Set(item); }
};

class DevelopBtnPanel : public Component {
public:
  Rows<DevelopBtnRow> btnParentTrans;
  FIELDS(btnParentTrans)
  void OnStart() override;
};

} // namespace Orbek
