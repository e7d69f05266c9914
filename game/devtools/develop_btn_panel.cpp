/*
 * Holds a table of named actions and shows it as a list of buttons. The table is made on first use
 * with the actions below, and ResgiterBtn adds to it; the panel copies the names when it starts,
 * and each row looks its action up by name when clicked. Most actions write straight into the
 * game's data or call the managers that play uses.
 */
#include "game/devtools/develop_btn_panel.h"
#include "engine/platform/publishing.h"
#include "game/cave/cave.h"
#include "game/framework/game_event_system.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/adv_control.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/state/raid_records.h"
#include "game/tables/resource_tables.h"
#include "game/tables/world_tables.h"
#include "game/ui/cave/play_new_level.h"

namespace Orbek {
COMPONENT(DevelopBtnRow)
COMPONENT(DevelopBtnPanel)
namespace {

constexpr int Heroes = 22;

void GoToStage(int stage) {
  // Written before the window is looked for, so the level changes even when the cave isn't open;
  // an open one also shows its map anew and scrolls there.
  Cave::Data().levelId = stage;
  const PlayNewLevel* cave = UIMgr::Ins().GetUIByShowingUIDic<PlayNewLevel>();
  if (!cave) return;
  cave->GameLevel_obj->SetMapShow();
  cave->GameLevel_obj->ScrollToLevel();
}

void SetFame(int fame) {
  GMData::Data()._UIMainData.prosperity = fame;
  // The number is written directly, so the event is what tells others of it.
  GameEventSystem::OnHonorChanange();
}

void Offer(int id) {
  // The waiting time is cleared before the offer is shown.
  CDMgr::Set_CDReplace(AdvBuff::GetAdvBurialCDId(id, AdvType::loop), 0);
  AdvControl::Ins().Show(id);
}

void EndOffers() {
  for (int id = 1; id <= 3; ++id) CDMgr::Set_CDReplace(AdvBuff::GetAdvCDId(id, AdvType::loop), 0);
  CDMgr::Set_CDReplace(AdvBuff::GetAdvCDId(1, AdvType::regular), 0);
}

// An announced raid lands as soon as the sun has set.
void EndCountdown() {
  const auto state = PlayerDataMgr::GetSeaRoverSave().invadeState;
  // Just an announced raid is hurried on, by moving the clock. While raiders are leaving a message
  // is logged, and in other states nothing happens.
  if (state == InvadeState_SeaRover::InvadeDownTime) DayClock::Ins().DaySetting(0);
  else if (state == InvadeState_SeaRover::waitMReturn) LogError("等一会把，，，");
}

DevelopBtnResgiter::Buttons AllButtons() {
  // The order here is the order of the buttons on the panel.
  DevelopBtnResgiter::Buttons all;
  all.Set("关卡+1", [] { GoToStage(Cave::Level() + 1); });
  all.Set("关卡100", [] { GoToStage(100); });
  all.Set("批量增加道具", [] {
    for (const auto& row : PZBMainRes_DataGetter::GetArray()) GlobalFunction::AddProp(row.ID, 500);
  });
  all.Set("不看视频", [] { Use<Publishing>().videosReady = false; });
  all.Set("看视频", [] { Use<Publishing>().videosReady = true; });
  all.Set("视频打点++", SDK_AD_Mgr::AdNumm);
  all.Set("丰衣足食", [] { Offer(1); });
  all.Set("效率工作", [] { Offer(2); });
  all.Set("疾步如飞", [] { Offer(3); });
  all.Set("清理广告CD", EndOffers);
  all.Set("结束当前入侵的倒计时", EndCountdown);
  all.Set("增加声望", [] { SetFame(GMData::Data()._UIMainData.prosperity + 1000); });
  all.Set("清空声望", [] { SetFame(0); });
  all.Set("打开商城宝箱", [] { PlayerDataMgr::GetStoreSave().unlockBox = true; });
  all.Set("打开好评", [] { UIMgr::Ins().ShowUI("UIAssessStar"); });
  // Buttons 1001 to 1022. Each captures its own number by value, as the loop's variable is gone by
  // the time of the click.
  for (int hero = 1001; hero <= 1000 + Heroes; ++hero) all.Set(std::to_string(hero), [hero] { GMData::AddCard(hero); });
  all.Set("加地图碎片", [] { GlobalFunction::AddProp(Map_DataGetter::GetDataByID(2).needGold.at(0), 100); });
  // Adds up: two presses from normal speed make 2. The next button goes back to 1.
  all.Set("加速", [] { World::Get().clock.SetSpeed(World::Get().clock.Speed() + 0.5f); });
  all.Set("正常速度", [] { World::Get().clock.SetSpeed(1); });
  all.Set("清除机器人", [] { PlayerDataMgr::GetStoreSave().buyOfflineAdmini = false; });
  return all;
}

DevelopBtnResgiter::Buttons& Registered() {
  // Made at the first call and not at program start, so ResgiterBtn may be called at any time and
  // finds the built-in names already there.
  static auto all = AllButtons();
  return all;
}

} // namespace

const DevelopBtnResgiter::Buttons& DevelopBtnResgiter::GetDevelopResgiterBtnDic() { return Registered(); }

void DevelopBtnResgiter::ResgiterBtn(const std::string& btnName, std::function<void()> clickAction) {
  // The first action keeps the name; the second is logged and dropped.
  if (Registered().Contains(btnName)) return LogError("按钮名字重复:" + btnName);
  Registered().Set(btnName, std::move(clickAction));
}

void DevelopBtnRow::OnCreate() {
  // The name is read at the click, so the row may be given its item after this.
  Get<Button>()->clicked.Listen(*this, [this] { (*Registered().Find(item))(); });
}

void DevelopBtnPanel::OnStart() {
  std::vector<std::string> names;
  // A button registered after this moment doesn't appear in the list.
  for (auto& [name, action] : Registered()) names.push_back(name);
  btnParentTrans.Fill(names);
}

} // namespace Orbek
