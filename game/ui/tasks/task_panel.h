// The list of tasks: what they ask, how far they are, and the way there. Together they open a chest.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/skeleton.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"
#include "game/guide/task_mgr.h"

namespace Orbek {

class UITaskPanelItem : public RowOf<std::shared_ptr<TaskInfo>> {
public:
  Ref<SceneObject> CompleteGreenObj, CompleteObj, NotCompleteObj, Collected;
  Ref<Image> TargetIconImg, TaskTypeImg, RewardIconImg;
  Ref<Text> TaskDescText, RewardAmountText, CompleteCountText, NotCompleteCountText;
  Ref<Text> When; // of what one can only wait for
  Ref<Button> CompleteBtn, NotCompleteBtn;
  FIELDS(CompleteGreenObj, CompleteObj, NotCompleteObj, Collected, TargetIconImg, TaskTypeImg, RewardIconImg,
         TaskDescText, RewardAmountText, CompleteCountText, NotCompleteCountText, When, CompleteBtn, NotCompleteBtn)
  void OnCreate() override;
  void Show() override;

  static std::string Description(const Task_PropertyBase& task);
  static std::string Picture(const Task_PropertyBase& task);

private:
  void Collect();
  const TaskInfo* shown_ = nullptr;
  double since_ = -1; // when it took another one's place
};

class UITaskPanel : public UIBase {
public:
  Ref<Button> Close1_Btn, Close2_Btn, TreasureBox_Btn, TreasureBox1_Btn, TreasureBox2_Btn, StageReward_Btn;
  Ref<Slider> Program_img;
  Ref<Rect> programCountTrans; // rides on the bar
  Ref<Text> TaskCount_Text, CompleRewardDesc_Text, StageRewardAmount_Text;
  Ref<SceneObject> TreasureBox1_Obj, TreasureBox2_Obj, StageReward_Obj;
  Ref<Image> StageRewardIcon_Img;
  Ref<Skeleton> Chest;
  Rows<UITaskPanelItem> Item_trans;
  FIELDS_AFTER(UIBase, Close1_Btn, Close2_Btn, TreasureBox_Btn, TreasureBox1_Btn, TreasureBox2_Btn, StageReward_Btn,
               Program_img, programCountTrans, TaskCount_Text, CompleRewardDesc_Text, StageRewardAmount_Text,
               TreasureBox1_Obj, TreasureBox2_Obj, StageReward_Obj, StageRewardIcon_Img, Chest, Item_trans)

protected:
  void OnInit() override;
  void OnShow() override;

private:
  void FlashItem();
  void Arrange();
  void FlashTaskProgram();
  void ShowStageReward(bool show);
  void OpenChest();
  // What the rows show: by whose turn it is as the window opens, and from then on each keeps its place.
  std::vector<std::shared_ptr<TaskInfo>> shown_;
  std::map<const TaskInfo*, double> collected_; // and when: its stamp is seen before the next one takes its place
  bool opens_ = false;                          // the chest
};

} // namespace Orbek
