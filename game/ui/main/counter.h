// How much there is of a resource, on the main screen. It is there from the first piece on.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"

namespace Orbek {

class MainRItem : public RowOf<int> {
public:
  Ref<Image> icon;
  Ref<Text> TextNum;
  FIELDS(item, icon, TextNum)

  void SetText(); // runs up or down to what there is
  void Swell();   // something has arrived
  void OnCreate() override;
  void Show() override;

private:
  void Write(float number);
  float shown_ = 0;
  Tween running_;
};

// A counter for each good in the table, in its order. Diamonds have a place of their own.
class GoodsCounters : public Component {
public:
  Rows<MainRItem> Good;
  int few = 0;     // so many have their full size
  float small = 1; // the size of all when there are more
  FIELDS(Good, few, small)
  void OnCreate() override;
  void OnFrame() override;
};

// What has just been gained: it pops up, then flies to where it is kept, or just rises.
class GetResMultiItem : public Component {
public:
  Ref<Image> m_CurrImg;
  Ref<Text> m_CurrText;
  FIELDS(m_CurrImg, m_CurrText)

  void SetData(int resource, int num, SceneObject* target);
  void SetExp(int resource, int num) { SetData(resource, num, nullptr); }
  void OnClipEvent(const std::string&) override { OnNeedMoveTarget(); }

private:
  void OnNeedMoveTarget();
  Ref<SceneObject> m_CurrTarget;
};

} // namespace Orbek
