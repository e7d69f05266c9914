/*
 * Drives the hit point bars and the numbers of blows that float in the world. OnShow or OnShield
 * makes a bar opaque and sets its fills moving; OnFrame then keeps it over the one it follows and
 * fades it until Death hides it, while its owner still holds it for the next blow. A number begins
 * with SetText, is given its owner and sum by Stand, may take further blows through Add, and goes
 * back to the pool once OnFrame has faded it out.
 */
#include "game/scene/unit_bars.h"
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/ground.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/map_cw_mgr.h"

namespace Orbek {
COMPONENT(MonsterHpUI)
COMPONENT(WoundedText)

namespace {

constexpr float Bright = 0.95f; // a number: until then it can be read

// Keeps near full strength for a while, frame by frame, then goes fast. True when it has gone.
bool Fade(Group& group, float until, float slow, float fast, float seconds) {
  // The slow part goes by frames, the fast one by seconds: a bar takes about 100 frames from 1 to
  // 0.9, then 0.9 / 1.5 = 0.6 seconds to vanish.
  group.opacity -= group.opacity > until ? slow : fast * seconds;
  return group.opacity <= 0;
}

} // namespace

MonsterHpUI* MonsterHpUI::Need(Ref<MonsterHpUI>& kept, vec3 at, const char* look) {
  if (!kept) kept = PoolMgr::Ins().Spawn<MonsterHpUI>(look, MapCWMgr::Ins().Animal_Hp_Tran.get(), at);
  return kept.get();
}

void MonsterHpUI::OnShow(int curHp, int maxHp, SceneObject* follow) {
  ui_pos = follow;
  alpha->opacity = 1;
  begin = true;
  const float part = maxHp > 0 ? float(curHp) / float(maxHp) : 0;
  Tween(*this).Fill(HP_Filled, part, 0.1f);
  // Slower than the fill above, so that for a moment the two differ by what was just lost.
  Tween(*this).Fill(HPbg_Filled, part, 1.5f);
  text->Set(Format("{0}/{1}", curHp, maxHp));
  if (!whitehp_obj) return;
  // Must read the shield's state before the next line turns it off: the mark shows only if a
  // shield was still up until this call.
  UIzhakai_obj->SetActive(whitehp_obj->Active());
  whitehp_obj->SetActive(false);
}
void MonsterHpUI::OnShield(int left, int whole, int maxHp, SceneObject* follow) {
  OnShow(maxHp, maxHp, follow);
  const float part = whole > 0 ? float(left) / float(whole) : 0;
  Tween(*this).Fill(whitehp1_img, part, 0.1f);
  Tween(*this).Fill(whitehp2_img, part, 1.5f);
  // OnShow has just hidden the shield and perhaps lit the mark of a burst one, so both are put
  // right after it.
  UIzhakai_obj->SetActive(false);
  whitehp_obj->SetActive(true);
}
void MonsterHpUI::Over() {
  ui_pos = nullptr;
  begin = false;
}
void MonsterHpUI::Death() {
  Over();
  alpha->opacity = 0;
}
void MonsterHpUI::OnFrame() {
  if (!begin) return;
  if (ui_pos) Where().SetPosition(AboveGround(ui_pos->transform.Position()));
  if (Fade(*alpha, 0.9f, 0.001f, 1.5f, InWorld().clock.Delta())) Death();
}

void WoundedText::SetText(AiStype type, const std::string& hit, bool crit) {
  if (critIcon) critIcon->SetActive(crit);
  const bool own = type != AiStype::monster && !crit;
  hitText->outlineColor = own ? vec4(1) : TextInk().outlineColor;
  Rise(crit ? critColor : own ? ownColor : vec4(1), hit, 0, 2, 0.2f, own || crit ? 1 : 0.7f); // most fall on raiders
}
void WoundedText::SetText(const std::string& hit) {
  if (critIcon) critIcon->SetActive(false);
  Rise(vec4(1), hit, 0.5f, 1.2f, 0.3f);
}
void WoundedText::Rise(vec4 color, const std::string& hit, float from, float height, float seconds, float part) {
  const vec3 size = Where().LocalScale() * part; // of the template
  hitText->color = color;
  hitText->Set("-" + hit);
  const auto aside = [] { return lookRandom.Float(-15, 15); };
  hitText->Where().SetLocalPosition({aside(), aside(), 0});
  alpha->opacity = 1;
  Tween(*this).Scale(*this, size, seconds).From(size * from).Ease(Ease::OutBack);
  Tween(*this).MoveBy(*this, {0, height, 0}, seconds);
}
void WoundedText::Stand(AiStype of, int hit, int side) {
  // Kept because the number rises away from here, while Near must go on comparing with where the
  // blow fell.
  from_ = Where().Position();
  of_ = of;
  sum_ = hit;
  side_ = side;
  // Added to the random offset from Rise: 10 with side -1 becomes -36.
  hitText->Where().SetLocalPosition(hitText->Where().LocalPosition() + vec3(46 * side, 0, 0));
}
bool WoundedText::Near(vec3 at) const { return glm::distance(at, from_) < 1.3f; }
bool WoundedText::Add(vec3 at, AiStype of, int hit, bool crit) {
  // Once a number fades fast it takes no more. Before that, 5 added to 7 reads -12.
  if (!Near(at) || of != of_ || alpha->opacity <= Bright) return false;
  sum_ += hit;
  hitText->Set("-" + std::to_string(sum_));
  if (crit && critIcon) critIcon->SetActive(true);
  return true;
}
void WoundedText::OnFrame() {
  if (Fade(*alpha, Bright, 0.002f, 5, InWorld().clock.Delta())) PoolMgr::Ins().Despawn(&Object());
}

} // namespace Orbek
