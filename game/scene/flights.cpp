// What flies and floats over the island.
#include "engine/core/random.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/world/camera.h"
#include "engine/world/ground.h"
#include "engine/world/model.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/scene/speech.h"
#include "game/scene/world_ui.h"
#include "game/state/global_function.h"
#include "game/tables/resource_tables.h"
#include "game/ui/store/gain_flights.h"

namespace Orbek {
namespace {

constexpr float Height = 3;     // of every arc
constexpr int MostIcons = 15;   // of a reward
constexpr double TrailEnds = 2; // seconds after a projectile has arrived

// The i-th of several lands a little later than the one before.
float Duration(int i) { return 0.32f + 0.08f * float(i); }

// A word above a place of the island.
template <class T> T* Float(const char* name, SceneObject* under, vec3 at, float x, float y) {
  T* word = PoolMgr::Ins().Spawn<T>(name, under);
  if (!word) return nullptr;
  const vec3 size = word->Where().LocalScale();
  word->Where().SetPosition(AboveGround(at) + vec3(x * size.x, y * size.y, 0));
  return word;
}

// What rises near the edge of the screen steps aside, so that one can read it.
void Rise(FlutterText& word, const std::string& text) {
  constexpr float Icon = 58, Edge = 8, Near = 200; // on the canvas; farther inside nothing is cut off
  const vec3 at = word.Where().Position();
  const auto seen = [&](vec3 place) { return ScreenToCanvas(ToScreen(*Rect::Of(word.Object()), place)).x; };
  const float here = Camera::Main() ? seen(at) : -1, width = CanvasSize().x;
  if (here >= 0 && here <= width && std::min(here, width - here) < Near) {
    const float unit = seen(at + vec3(1, 0, 0)) - here;
    const float letters = TextLayout(text, word.msgLabel->Style(), vec2(0)).Size().x;
    const float half = (Icon + letters) / 2 * word.Where().LocalScale().x * unit + Edge;
    const float aside = std::clamp(here, half, std::max(half, width - half)) - here;
    if (unit > 0) word.Where().SetPosition(at + vec3(aside / unit, 0, 0));
  }
  word.StartAnimate(text);
}

void ShowIcon(PassingText& word, int id) {
  if (std::exchange(word._id, id) != id) word.msgBackground->SetSprite(GlobalFunction::GetSmallPropIcon(id));
}

} // namespace

// ---- rewards ----

void MapCWMgr::Fly(int id, SceneObject& start, SceneObject& end, float seconds, std::function<void()> then) {
  const auto& row = PZBMainRes_DataGetter::GetDataByID(id);
  SceneObject* icon = PoolMgr::Ins().Spawn(row.Prefabs, parabol_Tran.get(), start.transform.Position());
  if (!icon) return then ? then() : void();
  Tween(*this).Fly(*icon, end, seconds, Height).Ease(Ease::Linear).Then([icon = Ref(icon), then = std::move(then)] {
    PoolMgr::Ins().Despawn(icon.get());
    if (then) then();
  });
}

void MapCWMgr::Gain(SceneObject& at, int id, int num) {
  const auto& row = PZBMainRes_DataGetter::GetDataByID(id);
  ComIconMoveY(at, id, Format("{0}+{1}", LanguageMgr::GetNewTranstion(row.name), num), 50);
}

void MapCWMgr::AddParaBol(int id, int num, SceneObject& start_pos, SceneObject& end_pos) {
  Fly(id, start_pos, end_pos, 0.3f, [=, this, end = Ref(&end_pos)] {
    if (end) Gain(*end, id, num);
  });
}

void MapCWMgr::Bring(int id, int num, SceneObject& start_pos, SceneObject& end_pos) {
  Fly(id, start_pos, end_pos, 0.3f, [=, this, end = Ref(&end_pos)] {
    if (!end) return;
    Gain(*end, id, num);
    OnIncome(end->transform.Position(), id, num);
  });
}

void MapCWMgr::AllAddParaBol(int id, int num, SceneObject& start_pos, SceneObject& end_pos) {
  const int icons = std::min(num, MostIcons);
  for (int i = 0; i < icons - 1; ++i) Fly(id, start_pos, end_pos, Duration(i));
  if (icons <= 0) return;
  const auto flying = unpaid.insert(unpaid.end(), {id, num});
  Fly(id, start_pos, end_pos, Duration(icons - 1), [=, this, end = Ref(&end_pos)] {
    unpaid.erase(flying);
    if (end) Gain(*end, id, num);
    GlobalFunction::AddProp(id, num, true);
  });
}

void MapCWMgr::Drop(vec3 at, int id) {
  const std::string& look = PZBMainRes_DataGetter::GetDataByID(id).HamalShow;
  SceneObject* goods =
      look.empty() ? nullptr : PoolMgr::Ins().Spawn("DropItem", parabol_Tran.get(), at + vec3(0, 2, 0));
  if (!goods) return;
  goods->Get<Model>()->SetModel(look);
  const float angle = lookRandom.Float(0, 6.283f);
  Tween(*goods).Move(*goods, at + vec3(std::cos(angle), 0, std::sin(angle)) * 1.6f, 0.6f).Ease(Ease::OutBounce);
  PoolMgr::Ins().Despawn(goods, 3);
}

// ---- projectiles ----

void MapCWMgr::Shoot(const std::string& projectile, const char* trail, SceneObject& start, SceneObject& end,
                     float seconds) {
  SceneObject* shot = PoolMgr::Ins().Spawn(projectile, parabol_Tran.get(), start.transform.Position());
  if (!shot) return;
  for (auto& child : shot->Children()) child->SetActive(child->name == trail);
  Tween(*this).Fly(*shot, end, seconds, Height).Ease(Ease::Linear).Then([shot = Ref(shot)] {
    if (shot) PoolMgr::Ins().Despawn(shot.get(), TrailEnds);
  });
}
void MapCWMgr::BulletPar(SceneObject& start_pos, const std::vector<Ref<SceneObject>>& end_pos, bool show) {
  for (size_t i = 0; i < end_pos.size(); ++i)
    if (end_pos[i]) Shoot("bullet_1008", show ? "trail_1" : "trail_2", start_pos, *end_pos[i], Duration(int(i)));
}
void MapCWMgr::BulletPar(SceneObject& start_pos, SceneObject& end_pos) {
  Shoot("bullet_1010", "trail_1", start_pos, end_pos, 1);
}

// ---- words ----

DialogWorld* MapCWMgr::ParabolComplete(SceneObject& move_pos, const std::string& name) {
  if (!DialogWorld::Seen(move_pos)) return nullptr;
  if (std::ranges::any_of(speaking_, [&](const auto& one) { return one && one->Near(move_pos); })) return nullptr;
  auto* bubble = WorldUIMgr::Ins().CreatWordUI<DialogWorld>("DialogWorld", true);
  if (!bubble) return nullptr;
  bubble->Say(move_pos, name);
  return speaking_.emplace_back(bubble).get();
}

void MapCWMgr::ComIconMoveY(SceneObject& end_pos, int id, const std::string& name, float y) {
  auto* word = Float<FlutterText>("iocn_move", _FlutterText_Tran.get(), end_pos.transform.Position(), 0, y);
  if (!word) return;
  ShowIcon(*word, id);
  Rise(*word, name);
}

void MapCWMgr::ComIconMoveY(SceneObject& end_pos, const std::string& icon, const std::string& name, float y) {
  auto* word = Float<FlutterText>("iocn_move", _FlutterText_Tran.get(), end_pos.transform.Position(), 0, y);
  if (!word) return;
  word->_id = -1;
  word->msgBackground->SetSprite(icon);
  Rise(*word, name);
}

// What work brings, and what raiders take. Something falls out even when they get nothing.
void MapCWMgr::Yield(vec3 at, int id, int num) {
  if (num > 0) return AddResPop::Show(at, id, num);
  Drop(at, id);
  if (num == 0) return;
  auto* word = Float<FlutterText>("iocn_move", _FlutterText_Tran.get(), at, 0, 50);
  if (!word) return;
  ShowIcon(*word, id);
  Rise(*word, Format("<color=#EE0000>{0}</color>", num));
}

void MapCWMgr::UIComIconMoveY(SceneObject& end_pos, int id, const std::string& name, float y) {
  auto* word = PoolMgr::Ins().Spawn<FlutterText>("ui_iocn_move", &end_pos, end_pos.transform.Position());
  if (!word) return;
  word->Where().SetLocalPosition(word->Where().LocalPosition() + vec3(0, y, 0));
  ShowIcon(*word, id);
  word->StartAnimate(name);
}

void MapCWMgr::ComUIIconMoveY(SceneObject& end_pos, const std::string& name) {
  SceneObject* word = AssetMgr::Ins().LoadGameobj("ui_iocn");
  if (!word) return;
  word->SetParent(end_pos, false);
  word->Get<UIFlutterText>()->Init(name);
}

void MapCWMgr::AIDeathMoveY(SceneObject& end_pos, const std::string& name, float y) {
  if (auto* word = Float<FlutterText>("death_move", _FlutterText_Tran.get(), end_pos.transform.Position(), 20, y))
    word->Death(name);
}

} // namespace Orbek
