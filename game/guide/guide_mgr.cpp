#include "game/guide/guide_mgr.h"
#include "engine/core/format.h"
#include "engine/input/input.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/cave/cave.h"
#include "game/combat/monster_controller.h"
#include "game/combat/sea_rover.h"
#include "game/framework/camera_moves.h"
#include "game/framework/language_mgr.h"
#include "game/framework/main_camera.h"
#include "game/framework/music_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/rewards/treasure_box.h"
#include "game/scene/gm_wall.h"
#include "game/start/chapter_scene.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/tables/world_tables.h"
#include "game/ui/build/build_menu.h"
#include "game/ui/buildings/work.h"
#include "game/ui/cave/play_new_level.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/raid/monster_inbreak_panel.h"
#include "game/ui/signs/ware_house_select.h"
#include "game/ui/store/ui_res_eff.h"
#include "game/villagers/ai_mgr.h"
#include "texts/30.h"
#include "texts/47.h"
#include "texts/51.h"

namespace Orbek {
COMPONENT(GuideMgr)

// What a step teaches to build.
struct Lesson {
  GuideStep step;
  int kind;
  int talk; // comes first: a row of GuideMsg; 0: none
  TextName build;
  std::optional<TextName> staff = {}; // when somebody shall work there
  bool newcomer = false;              // who lands just now, and is free
  int coal = 0;                       // to burn there
  bool placesAlone = false;           // the player finds its place by himself
  bool gift = false;                  // its materials are, whatever he has
  bool atBoat = false;                // there they talk
};

namespace {

constexpr double Later = 30; // seconds of play until it asks again who couldn't do it

constexpr int Camp = 1003, Canteen = 1019, Field = 1020, Tower = 1012, Hospital = 1014, Kiln = 1025, Bonfire = 1033;

namespace says = texts::t47;
constexpr Lesson Lessons[] = {
    {GuideStep::Build_lieren, Camp, 0, says::camp, says::camp_worker},
    {GuideStep::Build_ShiTang, Canteen, 3, says::canteen, says::canteen_worker},
    {.step = GuideStep::Build_NongTian,
     .kind = Field,
     .talk = 4,
     .build = says::field,
     .staff = says::field_worker,
     .atBoat = true},
    {GuideStep::add_Fire, Kiln, 0, says::kiln, says::kiln_worker, true},
    {GuideStep::add_ManToStove, Bonfire, 0, says::bonfire, says::bonfire_worker, true, 10},
    {.step = GuideStep::Build_Tower, .kind = Tower, .talk = 6, .build = says::tower, .gift = true},
    {.step = GuideStep::Build_Hospital, .kind = Hospital, .talk = 7, .build = says::hospital, .placesAlone = true},
};

const Lesson* LessonOf(GuideStep step) {
  const auto* lesson = std::ranges::find(Lessons, step, &Lesson::step);
  return lesson == std::end(Lessons) ? nullptr : lesson;
}

BuildingBase* First(int kind) {
  const auto& all = BuildingMgr::Ins().OfID(kind);
  return all.empty() ? nullptr : all.front().get();
}
bool Staffed(int kind) {
  const BuildingBase* building = First(kind);
  return building && building->m_BuildComplete() && !building->_MonkeyGarr.empty();
}
const BuildingBase* Placing(int kind) { // null when no such building looks for its place
  const auto& placed = BuildingMgr::Ins().m_CurrOperation;
  return placed && !placed->m_BuildSave && placed->g_BuildID() == kind ? placed.get() : nullptr;
}
bool Done(GuideStep step) { return PlayerDataMgr::CheckGuideRate(step); }
void SetDone(GuideStep step, bool done = true) { PlayerDataMgr::GetGuideRateDic()[int(step)] = done; }

// Analytics hears how far newcomers come with their first buildings, each step once.
enum class Steps { MenuOpen = 2, Placing, Placed, WindowOpen, Staffed };
void Report(int kind, int& told, Steps reached) {
  static constexpr const char* Events[] = {"Guide_{0}_Build", "Guide_{0}_Build_UI", "Guide_{0}_UI_Build", "{0}_Tick",
                                           "{0}_UI",          "{0}_UI_Plus"};
  const char* name = kind == Camp ? "Logging" : kind == Canteen ? "Cafeteria" : kind == Field ? "Field" : nullptr;
  for (; name && told < int(reached); ++told) SDK_AD_Mgr::SendData(Format(Events[told], name));
}

// What the table asks of a building before this part may begin.
bool Reached(const GuideMsg_PropertyBase& row) {
  return row.NeedSomeID.size() == 2 && BuildingMgr::Ins().GetBuildLv(row.NeedSomeID[0], row.NeedSomeID[1]);
}

UIMain* Screen() { return UIMgr::Ins().GetUIByAllUIDic<UIMain>(); }
MonsterInbreakPanel* RaidPanel() { return UIMgr::Ins().GetUIByShowingUIDic<MonsterInbreakPanel>(); }

// From its sail to its end a raid has the screen, and only the guide to the guard belongs to it. None comes while the
// chapter's own steps last.
bool GivesWay(GuideStep step) { return step > GuideStep::tower_add && SeaRover::IsNear(); }

// There is nothing to say any more: the player did it while this had to wait.
bool Known(GuideStep step) {
  if (step == GuideStep::Guide_treasureBox) return NormalBox::Now() != NormalBox::Free;
  const auto* lesson = LessonOf(step);
  return lesson && First(lesson->kind);
}

// Closes the windows that lie over it. One may open by itself, or have been about to when the guide began.
void Uncover(const GuideTarget& target) {
  UIMgr& windows = UIMgr::Ins();
  bool over = target.element.empty(); // all lie over the island
  for (const auto& level : windows.levels)
    for (const auto& object : level->Children()) {
      if (const UIBase* window = object->Get<UIBase>(); over && window && !window->oftenShow)
        windows.HideUI(object->name);
      over = over || target.element.starts_with(object->name + "/");
    }
}

} // namespace

// ---- the next thing to tap ----

GuideTarget GuideMgr::NextToBuild(int kind) {
  if (First(kind)) return {};
  if (const BuildingBase* placed = Placing(kind)) // one sees what one says yes to
    return {"WorldUIPanel/m_AffiremBtn", &placed->Object()};
  if (auto* menu = UIMgr::Ins().GetUIByShowingUIDic<UIBuCreat>()) {
    menu->GetItemBuildBtn(kind); // scrolls there
    return {Format("UIBuCreat/Entry{0}/m_CreatBtn", kind)};
  }
  return {"UIMain/build_Btn"};
}

GuideTarget GuideMgr::NextToStaff(int kind) {
  BuildingBase* building = First(kind);
  if (!building || !building->m_BuildComplete() || Staffed(kind) || !AIMgr::Ins().ISMonkeyNum(1)) return {};
  if (building->m_BuildInfoBase->IsFire()) return {}; // its window doesn't open
  const std::string& window = building->m_BuildInfoBase->window;
  if (UIMgr::Ins().IsOpen(window)) return {window + "/m_AddPeopleBtn"};
  return {"", &building->Object()};
}

// ---- parts of steps ----

NovicGuidePanel& GuideMgr::Panel() const { return *UIMgr::Ins().GetUIByAllUIDic<NovicGuidePanel>(); }

Routine GuideMgr::Look(SceneObject& at, float distance) {
  Panel().SetBgActive(true);
  SetCameraMove(at, {}, distance);
  co_await UnscaledSeconds(0.5); // it glides
}

Routine GuideMgr::Tap() {
  tapped_ = false;
  co_await Until([this] { return tapped_; });
  patience_.Renew();
  MusicMgr::Ins().PlayMusicEff(SoundType::Guide_Click);
}

Routine GuideMgr::Story(TextName text) {
  Panel().SetBgActive(true);
  Panel().ShowJuqingObj(text);
  co_await Tap();
  Panel().HideThisPanelAllUI();
}

// The rows of GuideMsg go by their place. A tap first ends the line, then brings the next.
Routine GuideMgr::Talk(int row) {
  const auto& part = GuideMsg_DataGetter::GetDataByIndex(row - 1);
  Panel().SetBgActive(true);
  for (size_t line = 0; line < part.role.size(); ++line) {
    Panel().SetGuideText(LanguageMgr::GetNewTranstion(part.Dec[2 * line], part.Dec[2 * line + 1]), part.role[line],
                         line == 0);
    do co_await Tap();
    while (!Panel().StopPrintText());
  }
  Panel().HideThisPanelAllUI();
}

void GuideMgr::Point(const GuideTarget& next) {
  if (next) Uncover(next);
  patience_.Ask(next);
  Panel().SetHandPos(next);
}

// The guide never asks for what the player can't pay; and one sees where it comes from.
bool GuideMgr::Supply(int kind, bool gift) {
  bool lacked = false;
  for (auto& [material, amount] : BuildingMgr::Ins().GetCreatMats(kind)) {
    const int lacking = gift ? amount : amount - GlobalFunction::GetProp(material);
    if (lacking <= 0) continue;
    lacked = true;
    GlobalFunction::AddProp(material, lacking, true);
    UIResEff::SetEffShow(material, lacking);
  }
  return lacked;
}

Routine GuideMgr::Build(int kind, TextName tip, bool placesAlone) {
  if (First(kind)) co_return;
  Panel().SetTipsText(tip);
  int told = 0;
  while (!First(kind)) {
    Supply(kind); // the village may have used some meanwhile
    if (placesAlone && Placing(kind)) break;
    const GuideTarget next = NextToBuild(kind);
    if (next.element.starts_with("UIBuCreat/")) Report(kind, told, Steps::MenuOpen);
    if (next.element.starts_with("WorldUIPanel/")) Report(kind, told, Steps::Placing);
    Point(next);
    co_await NextFrame();
  }
  Report(kind, told, Steps::Placed);
  patience_.Renew();
  Panel().HideThisPanelAllUI();
  UIMgr::Ins().HideAllUI_oftenShow();
}

Routine GuideMgr::Staff(int kind, TextName tip) {
  Panel().SetBgActive(true);
  for (; First(kind) && !First(kind)->m_BuildComplete(); co_await NextFrame())
    if (!NobodyBuilds(*First(kind))) patience_.Renew(); // or is on his way there
  if (!First(kind) || Staffed(kind)) co_return;
  co_await Look(First(kind)->Object());
  Panel().SetTipsText(tip);
  int told = int(Steps::Placed);
  while (First(kind) && !Staffed(kind)) {
    const GuideTarget next = NextToStaff(kind);
    if (!next.element.empty()) Report(kind, told, Steps::WindowOpen);
    Point(next);
    co_await NextFrame();
  }
  if (Staffed(kind)) Report(kind, told, Steps::Staffed);
  Panel().HideThisPanelAllUI();
  Panel().SetBgActive(true);
  co_await UnscaledSeconds(1.3); // one sees who goes there
  UIMgr::Ins().HideAllUI_oftenShow();
}

Routine GuideMgr::ShowNew(std::string icon, TextName what, std::string element) {
  Panel().SetBgActive(true);
  Panel().Unlock(icon, what);
  co_await UnscaledSeconds(0.5);
  co_await Tap();
  if (Screen()) Screen()->ShowAllUI();
  co_await Panel().FlyTo(element);
  Panel().HideThisPanelAllUI();
}

// The map, the first stage, a hero, and off they go.
GuideTarget GuideMgr::NextToFight() {
  const auto* cave = UIMgr::Ins().GetUIByShowingUIDic<PlayNewLevel>();
  return {cave ? cave->NextToTap() : "UIMain/Chapter_btn"};
}

Routine GuideMgr::Fight() {
  Panel().SetBgActive(true);
  for (GuideTarget next; (next = NextToFight()); co_await NextFrame()) Point(next);
  Panel().HideThisPanelAllUI();
}

// The store, the crate in it, its lid.
GuideTarget GuideMgr::NextToCrate() {
  if (UIMgr::Ins().IsOpen("UIBoxTips")) return {"UIBoxTips/m_OpenBtn"};
  if (UIMgr::Ins().IsOpen("StorePanel")) return {"StorePanel/Crate/onClick_Btn"};
  return {"UIMain/Store_btn"};
}

Routine GuideMgr::OpenCrate() {
  Panel().SetBgActive(true);
  Panel().SetTipsText(says::crate);
  while (!UIMgr::Ins().IsOpen("UIBoxReward") && NormalBox::Now() == NormalBox::Free) {
    const GuideTarget next = NextToCrate();
    Panel().Tips_obj->SetActive(next.element.starts_with("UIMain/")); // until one is in the shop
    Point(next);
    co_await NextFrame();
  }
  Panel().HideThisPanelAllUI();
}

// ---- steps ----

// Never under a video, whose reward is still to open, nor over a raid's banner. Only the guard can't wait until the
// player has closed his windows. A building that looks for its place stays in his hand; only what he knows already is
// ticked off meanwhile. What he shall build waits for the site that he has, and for room; and nobody speaks of black
// sails in the first night, which is a gift.
bool GuideMgr::MayBegin(GuideStep step) const {
  if (InWorld().clock.Now() < later_.Get(step)) return false;
  if (GivesWay(step) || Use<Publishing>().VideoRuns() || (RaidPanel() && RaidPanel()->ShowsBanner())) return false;
  if (step == GuideStep::tower_add) // time will stand still: somebody must be free to go
    return (SeaRover::IsSoon() || PlayerDataMgr::IsInvade()) && NextToStaff(Tower);
  if (UIMgr::Ins().GetShowUICount() > 0) return false;
  if (BuildingMgr::Ins().g_IsSelectPattern()) return step > GuideStep::tower_add && Known(step);
  if (step != GuideStep::Build_Tower && step != GuideStep::Build_Hospital) return true;
  const DayData& today = GMData::Data().mDayData;
  if (step == GuideStep::Build_Tower && (!today.isDayOrNight || today.dayNum < 1)) return false;
  const auto& all = BuildingMgr::Ins();
  const auto& building = DBuildingInfo_DataGetter::GetDataByID(LessonOf(step)->kind);
  return First(building.ID) || (Reached(GuideMsg_DataGetter::GetDataByID(int(step))) && !all.IsHaveBuildCreating() &&
                                all.HaveBuildPos(building.Xnum, building.Znum, MapGridType(building.CreatTerrain)));
}

Routine GuideMgr::Play(GuideStep step) {
  Begin(step);
  if (const Lesson* lesson = LessonOf(step)) co_await Teach(*lesson);
  else co_await Tell(step);
  End(true);
}
void GuideMgr::OnFrame() {
  if (Use<Input>().Pressed()) patience_.Tap();
}

// One that a raid breaks off begins anew after it, and one that can't be done a while later.
Routine GuideMgr::Try(GuideStep step) {
  RoutineHandle playing = Run(Play(step));
  co_await Until([&] { return !playing.Running() || GivesWay(step) || patience_.Over(); });
  if (!playing.Running()) co_return;
  playing.Stop();
  if (patience_.Over()) later_[step] = InWorld().clock.Now() + Later;
  UIMgr::Ins().HideAllUI_oftenShow(); // those that it has led into
  BuildingMgr::Ins().Cancle();
  End(false);
  if (PlayerDataMgr::IsOnGuide() && Screen()) Screen()->ShowAllUI(); // he may need what was still hidden
}

// Nobody else does anything on the screen meanwhile.
void GuideMgr::Begin(GuideStep step) {
  step_ = step;
  patience_.Begin();
  UIMgr::Ins().HideAllUI_oftenShow();
  if (RaidPanel()) RaidPanel()->InvesDesPanel_obj->SetActive(false);
  BuildingMgr::Ins().Cancle();
  WareHouseResSelect::CloseWareHouseSelectObj();
  UIMgr::Ins().ShowUI<NovicGuidePanel>();
  Panel().HideThisPanelAllUI();
  Panel().SetBgActive(true);
  MainCamera::Ins().Guide_Camera().SetEnabled(false);
  if (Screen()) PlayerDataMgr::IsOnGuide() ? Screen()->HideDownUi() : Screen()->HideDownUi_trig();
}
void GuideMgr::End(bool done) {
  SetDone(step_, done);
  InWorld().clock.Resume(*this);
  UIMgr::Ins().HideUI<NovicGuidePanel>();
  MainCamera::Ins().Guide_Camera().SetEnabled(true);
  step_ = GuideStep::GuideNull;
}

Routine GuideMgr::Teach(const Lesson& lesson) {
  const bool stood = First(lesson.kind); // before the game was closed; whoever came to work there is here, too
  const bool gift = lesson.gift && !std::exchange(PlayerDataMgr::GetGuideRateDic()[int(GuideStep::Tower_gift)], true);
  if (!stood && Supply(lesson.kind, gift)) co_await UnscaledSeconds(1.6);
  if (lesson.talk && !stood) {
    if (lesson.atBoat) co_await Look(BuildingMgr::Ins().m_BoatBuild->Object());
    co_await Talk(lesson.talk);
    if (lesson.atBoat) co_await Look(BuildingMgr::Ins().m_LightHouseBuild->Object());
  }
  co_await Build(lesson.kind, lesson.build, lesson.placesAlone);
  if (lesson.newcomer && (!stood || !AIMgr::Ins().ISMonkeyNum(1))) AIMgr::Ins().ADAddPop();
  if (lesson.staff) co_await Staff(lesson.kind, *lesson.staff);
  if (lesson.coal) GlobalFunction::AddProp(StaticValue::AdvancedCoalPropID, lesson.coal, true);
}

Routine GuideMgr::Tell(GuideStep step) {
  switch (step) {
  case GuideStep::FirstSigninGame:
    co_await Story(texts::t30::shipwreck);
    co_await Talk(1);
    break;
  case GuideStep::FirstSigninGame_2:
    co_await Look(BuildingMgr::Ins().m_LightHouseBuild->Object());
    co_await Story(texts::t30::snow);
    co_await Talk(10);
    break;
  case GuideStep::FirstSigninGame_3:
    co_await Look(BuildingMgr::Ins().m_LightHouseBuild->Object());
    co_await Story(texts::t30::jungle);
    co_await Talk(15);
    break;
  case GuideStep::Guide_Task:
    co_await Look(*GMWall::Ins().Gate, VillageView); // the whole village, for it is the player's now
    co_await Story(texts::t30::settled);
    SDK_AD_Mgr::SendData("Feature_Unlock_Task_UI");
    co_await ShowNew("icons/scroll", says::tasks, "UIMain/m_TaskPanelBtn");
    break;
  case GuideStep::guide_hole:
    SetDone(step); // the way there stays on the main screen
    co_await ShowNew("icons/cave", texts::t51::map, "UIMain/Chapter_btn");
    if (Cave::Level() > 1) break; // he has fought there while this had to wait
    co_await Talk(9);
    co_await Fight();
    break;
  case GuideStep::Guide_treasureBox:
    co_await Talk(8);
    co_await OpenCrate();
    break;
  case GuideStep::tower_add: // raiders are seconds away
    InWorld().clock.Pause(*this);
    co_await Staff(Tower, says::tower_guard);
    break;
  default:
    break;
  }
}

bool GuideMgr::Gives(int kind) {
  const GuideStep now = PlayerDataMgr::GetCurGuideRate();
  return PlayerDataMgr::IsOnGuide() && std::ranges::any_of(Lessons, [&](const Lesson& lesson) {
           return lesson.kind == kind && lesson.step >= now && lesson.step < GuideStep::tower_add;
         });
}

void GuideMgr::OnStart() {
  AIMgr::OnSomebodyIll.Listen(*this, [this] { CheckTriggerGuide(GuideStep::Build_Hospital); });
  Run(Lead());
}

Routine GuideMgr::Lead() {
  co_await Until([] { return InChapter() && !AIMgr::Ins()._AllAI.empty(); });
  UIMgr::Ins().ShowUI<NovicGuidePanel>();
  Panel().tapped.Listen(*this, [this] { tapped_ = true; });
  while (PlayerDataMgr::IsOnGuide()) {
    const auto step = PlayerDataMgr::GetCurGuideRate();
    co_await Until([=, this] { return MayBegin(step); });
    co_await Try(step);
    if (!Done(step)) continue;
    const auto next = GuideStep(int(step) + 1);
    const bool last = next == GuideStep::guideOver_2 || next == GuideStep::guideOver_3;
    PlayerDataMgr::SetCurGuideRate(last ? GuideStep::guideOver : next);
  }
  if (Screen()) Screen()->ShowAllUI();

  for (;;) {
    co_await UnscaledSeconds(1); // at the start one sees the island first
    CheckOccasions();
    std::erase_if(triggerGuideQue_, Done);
    const auto next = std::ranges::find_if(triggerGuideQue_, [this](GuideStep step) { return MayBegin(step); });
    if (next == triggerGuideQue_.end()) continue;
    if (Known(*next)) SetDone(*next);
    else co_await Try(*next);
  }
}

void GuideMgr::CheckOccasions() {
  for (const auto& row : GuideMsg_DataGetter::GetArray())
    if (row.ID > 100 && row.ID != int(GuideStep::Build_Hospital) && Reached(row)) CheckTriggerGuide(GuideStep(row.ID));
  if (Staffed(Tower)) SetDone(GuideStep::tower_add); // who has done it once knows
  else if (SeaRover::IsSoon() && NextToStaff(Tower)) CheckTriggerGuide(GuideStep::tower_add);
  if (!GMData::GetAllCard().empty()) CheckTriggerGuide(GuideStep::guide_hole);
  // The first crate is washed ashore as soon as work on that level begins.
  const auto& crate = GuideMsg_DataGetter::GetDataByID(GuideRow::FirstCrate).NeedSomeID;
  if (const BuildingBase* one = First(crate[0]);
      one && one->g_BuildLevel() + (one->m_IsFillEndurance() ? 0 : 1) >= crate[1]) {
    PlayerDataMgr::GetStoreSave().unlockBox = true;
    CheckTriggerGuide(GuideStep::Guide_treasureBox);
  }
  if (Done(GuideStep::Build_Tower)) MonsterController::Ins().Init();
}

void GuideMgr::CheckTriggerGuide(GuideStep guide) {
  if (Done(guide) || std::ranges::count(triggerGuideQue_, guide)) return;
  if (guide == GuideStep::tower_add) triggerGuideQue_.push_front(guide); // it can't wait
  else triggerGuideQue_.push_back(guide);
}

} // namespace Orbek
