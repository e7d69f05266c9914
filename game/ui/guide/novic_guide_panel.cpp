#include "game/ui/guide/novic_guide_panel.h"
#include "engine/core/format.h"
#include "engine/physics/physics.h"
#include "engine/ui/canvas.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/camera.h"
#include "game/buildings/building_base.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/main/screen_top.h"
#include "texts/47.h"

namespace Orbek {
COMPONENT(NovicGuidePanel)
COMPONENT(DialogBoxItem)
namespace {

constexpr float LetterTime = 0.03f; // seconds
constexpr float HandWaits = 0.35f;  // so that the eye finds the place, and what opens has come to rest
constexpr float Around = 24;        // what the light shows beside its target
// The tip stands below what is at the top of the screen, or below the title of a window that isn't a building's.
constexpr float TipBelow = 36;  // Coco's hat has room there
constexpr float PawHeight = 70; // as much of it as must be seen

} // namespace

// ---- a line ----

void DialogBoxItem::BeginSetTextDec(const std::string& text) {
  GuideDec_Text->Set(text);
  GuideDec_Text->ShowCharacters(shown_ = 0);
  time_ = 0;
}
bool DialogBoxItem::StopPrintText() {
  if (shown_ < 0) return true;
  GuideDec_Text->ShowCharacters(shown_ = -1);
  return false;
}
void DialogBoxItem::OnFrame() {
  if (shown_ < 0) return;
  time_ += InWorld().clock.UnscaledDelta();
  shown_ = int(time_ / LetterTime);
  if (shown_ >= GuideDec_Text->Characters()) shown_ = -1;
  GuideDec_Text->ShowCharacters(shown_);
}

// ---- the window ----

void NovicGuidePanel::OnInit() {
  Bg_btn->clicked.Listen(*this, [this] {
    const auto hole = target_.element.empty() ? Aim() : std::nullopt; // whatever else stands before the building
    const vec2 at = ScreenToCanvas(Use<Input>().Position());
    if (target_.place && hole && at.x > hole->min.x && at.x < hole->max.x && at.y > hole->min.y && at.y < hole->max.y)
      target_.place->Get<BuildingBase>()->OnPlayerLickBuild();
    else tapped();
  });
  for (auto& pattern : {dialogBoxItem1, dialogBoxItem2}) pattern->Object().SetActive(false);
  HideThisPanelAllUI();
}

void NovicGuidePanel::HideThisPanelAllUI() {
  for (SceneObject* part : {DialogBG_obj.get(), &Spotlight->Object(), &HandSkeleton_obj->Object(), Tips_obj.get(),
                            GuQing_obj.get(), UnlockTask_obj.get()})
    part->SetActive(false);
  SetBgActive(false);
  target_ = {};
}

void NovicGuidePanel::SetGuideText(const std::string& text, int who, bool first) {
  if (first)
    for (auto& line : std::exchange(lines_, {})) line->Object().Destroy();
  const auto& pattern = who == 1 ? dialogBoxItem1 : dialogBoxItem2;
  line_ = pattern->Object().Copy().Get<DialogBoxItem>();
  lines_.push_back(line_);
  line_->Object().SetPlace(line_->Object().Parent()->ChildCount() - 1);
  line_->Object().SetActive(true);
  line_->BeginSetTextDec(text);
  DialogBG_obj->SetActive(true);
  Keeper->Play(who == 1 ? "talk" : "idle", true);
  Coco->Play(who == 1 ? "idle" : "talk", true);
}

void NovicGuidePanel::SetTipsText(TextName text) {
  rally_ = false;
  Tips_obj->SetActive(true);
  LanguageMgr::SetTranstion(Tips_Text.get(), text);
}

void NovicGuidePanel::Guid_rallyPos(bool shown) {
  if (shown) SetTipsText(texts::t47::gather);
  else if (rally_) Tips_obj->SetActive(false);
  rally_ = shown;
}

void NovicGuidePanel::ShowJuqingObj(TextName text) {
  GuQing_obj->SetActive(true);
  Picture->SetSprite(Format("loading/chapter_{0}", PlayerDataMgr::CurChapterID()));
  LanguageMgr::SetTranstion(GuQing_Text.get(), text);
}

// ---- the paw ----

void NovicGuidePanel::SetHandPos(const GuideTarget& target) {
  if (target == target_) return;
  target_ = target;
  wait_ = HandWaits;
}

// The building's box, as one sees it: a field is flat and wide, a tower high.
std::optional<Area> NovicGuidePanel::Place() const {
  const auto camera = Camera::Main();
  const Collider* box = target_.place ? target_.place->Get<Collider>() : nullptr;
  if (!camera || !box) return {};
  Area light{vec2(1e9f), vec2(-1e9f)};
  for (int corner = 0; corner < 8; ++corner) {
    const vec3 side = vec3(corner & 1, corner >> 1 & 1, corner >> 2) - 0.5f;
    const vec2 at = ScreenToCanvas(camera->ToScreen(box->Where().Position() + box->center + box->size * side));
    light = {glm::min(light.min, at), glm::max(light.max, at)};
  }
  return Area{light.min - Around, light.max + Around};
}

std::optional<Area> NovicGuidePanel::Aim() const {
  if (target_.element.empty()) return Place();
  const SceneObject* element = UIMgr::Ins().Element(target_.element);
  const Rect* rect = element ? Rect::Of(*element) : nullptr;
  if (!rect) return {};
  Area hole = CanvasArea(*rect);
  for (const auto& part : element->Children()) // a name below its picture belongs to it
    if (part->Active() && part->Get<Text>()) hole.min.y = std::min(hole.min.y, CanvasArea(*Rect::Of(*part)).min.y);
  return Area{hole.min - Around, hole.max + Around};
}

void NovicGuidePanel::PlaceTip() {
  if (!Tips_obj->Active()) return;
  const UIMgr& windows = UIMgr::Ins();
  const bool overWindow = windows.GetShowUICount() > 0 && !windows.ViewCleared();
  const float top = (overWindow ? UIMgr::BelowTitle() : ScreenTop::BelowAll()) - TipBelow;
  Rect::Of(*Tips_obj)->SetAnchoredPosition({0, top - CanvasSize().y});
}

void NovicGuidePanel::OnLate() {
  PlaceTip();
  const auto aim = Aim();
  if (!aim) wait_ = HandWaits;
  wait_ -= InWorld().clock.UnscaledDelta();
  const bool shown = aim && wait_ <= 0;
  for (const auto& part : {Spotlight, HandSkeleton_obj}) part->Object().SetActive(shown);
  // The light lets the finger through to its target alone.
  if (target_) SetBgActive(!shown || target_.element.empty());
  if (!shown) return;
  Area light = *aim;
  if (const auto place = Place()) light = {glm::min(light.min, place->min), glm::max(light.max, place->max)};
  const vec2 pixel = ScreenToCanvas(vec2(1)); // between two of them the dark's parts would leave a seam
  light = {glm::round(light.min / pixel) * pixel, glm::round(light.max / pixel) * pixel};
  Spotlight->SetSize(light.Size());
  Spotlight->SetAnchoredPosition(light.min);
  const bool right = aim->max.x > DesignSize.x - 120; // no room for the paw there
  const bool below = aim->min.y > PawHeight;          // there it hides nothing that one has yet to read
  const vec2 side{right ? -1 : 1, below ? -1 : 1};
  HandSkeleton_obj->SetAnchoredPosition(aim->Center() + aim->Size() * side * 0.3f);
  HandSkeleton_obj->Where().SetLocalScale({side, 1});
}

// ---- something new ----

void NovicGuidePanel::Unlock(const std::string& icon, TextName what) {
  TaskIcon->SetSprite(icon);
  LanguageMgr::SetTranstion(UnlockTask3_Text.get(), what);
  UnlockTask_obj->SetActive(true);
  TaskIcon_trans->SetActive(true);
  TaskIcon_trans->transform.SetLocalScale(1);
  Rect::Of(*TaskIcon_trans)->SetAnchoredPosition({0, 60});
}

Routine NovicGuidePanel::FlyTo(std::string element) {
  constexpr float Flight = 0.8f; // seconds
  SceneObject* end = UIMgr::Ins().Element(element);
  if (!end) co_return;
  Tween(*this).Scale(TaskIcon_trans, 0.3f, 0.5f);
  Tween(*this).Move(TaskIcon_trans, end->transform.Position(), Flight);
  co_await Seconds(Flight);
}

} // namespace Orbek
