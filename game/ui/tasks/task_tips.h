// Short news about tasks. They slide in from the right and fade.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct UITaskCompleteTipsData : UIDataBase {
  std::string descStr;
  bool complete = true; // good news
  FIELDS(descStr, complete)
};

class UITaskCompleteTips : public UIWindow<UITaskCompleteTipsData> {
public:
  Ref<Rect> BaseMidPos, BaseRightPos; // where one stops, and where it comes from
  FIELDS_AFTER(UIBase, BaseMidPos, BaseRightPos)
  static void Say(const std::string& text, bool complete);
  void OnLate() override;

protected:
  void OnShow() override { Pop(); }

private:
  void Pop();
  int shown_ = 0;
};

class UITaskCompleteClose : public Component {
public:
  Ref<SceneObject> completeIcon, notCompleteIcon;
  Ref<Text> noticeText;
  FIELDS(completeIcon, notCompleteIcon, noticeText)
  void StartPop(const UITaskCompleteTipsData& news, float from, std::function<void()> then);
  void OnLate() override;

private:
  Sequence pop_;
};

// In each chapter's scene: tells when a task is done, while nothing else is before the player's eyes.
class TaskNews : public Component {
public:
  void OnCreate() override;
  void OnFrame() override;

private:
  bool news_ = false;
};

} // namespace Orbek
