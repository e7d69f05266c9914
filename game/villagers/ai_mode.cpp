#include "game/villagers/ai_mode.h"
#include "engine/core/format.h"
#include "game/framework/game_event_system.h"
#include "game/state/game_mgr.h"
#include "game/tables/technology_tables.h"
#include "game/tables/villager_tables.h"

namespace Orbek {
COMPONENT(AIMode)

namespace {
constexpr const char* Tools[] = {"hammer", "axe", "pick", "spear"};
constexpr const char* Items[] = {"carry_log",    "carry_stone", "carry_ore",    "carry_ore",
                                 "carry_ingots", "carry_ore",   "carry_planks", "carry_stone",
                                 "carry_food",   "carry_coal",  "carry_ice",    "carry_food"};
bool IsHair(const std::string& hat) { return hat.starts_with("hair_"); }
} // namespace

void AIMode::OnCreate() {
  if (Tool) trade_ = Tool->model;
  GameEventSystem::OnKeJiChanage.Listen(*this, [this](TyType) {
    if (build_id > 0) SetUpMode();
  });
}

void AIMode::OnStart(int id, int g_BuildID) {
  if (std::exchange(mode_id, id) != id) {
    SetHead();
    SetUpMode();
  }
  if (std::exchange(build_id, g_BuildID) != g_BuildID) SetUpMode();
  const auto kind =
      g_BuildID > 0 ? BuildFunType(DBuildingInfo_DataGetter::GetDataByID(g_BuildID).BuildFunction) : BuildFunType::None;
  const BuildingKind& work = KindOf(kind);
  if (work.load) SetItemMT(*work.load);
  else if (!work.keepsLoad) SetHildItemMT();
}

void AIMode::SetHead() {
  const auto& row = PZBPlayerMode_DataGetter::GetDataByID(mode_id);
  const std::string number = std::to_string(row.head + 1);
  Put(Look, "look_" + number);
  if (Hat && IsHair(Hat->model)) Put(Hat, "hair_" + number);
  for (const std::string& name : {row.hair, row.skin})
    if (const auto material = LoadMaterial("Material/" + name))
      for (auto& model : {Figure, Look, Hat})
        if (model)
          for (const auto& [color, with] : material->paint) model->SetPaint(color, with);
}

void AIMode::SetUpMode(int index) {
  if (index == -1 && build_id > 0) index = GameMgr::GetMode(build_id);
  if (index == -1) {
    SetBody(1);
    SetWeapon(1);
    return;
  }
  const auto& row = PZBTechnologyMode_DataGetter::GetDataByIndex(index);
  SetBody(row.body);
  SetWeapon(row.weapon);
}

// A shirt from the second level on, and better metal.
void AIMode::SetBody(int lv) {
  static constexpr const char* Shirts[] = {"belly", "teal", "coral"};
  if (std::exchange(curBody, lv) != lv && Figure) Figure->SetPaint("belly", Shirts[size_t(std::clamp(lv, 1, 3)) - 1]);
}
void AIMode::SetWeapon(int lv) {
  static constexpr const char* Metals[] = {"iron", "copper", "banana"};
  if (std::exchange(cuWeapon, lv) == lv || !Tool) return;
  Tool->SetPaint("iron", Metals[size_t(std::clamp(lv, 1, 3)) - 1]);
  Put(Tool, trade_);
}

void AIMode::SetTool(ModeComToolType tool) { Put(Tool, Tools[size_t(tool)]); }
void AIMode::SetHildTool() {
  Put(Tool, "");
  SetHildItemMT();
}
void AIMode::SetHildItemMT() { Put(Load, ""); }
void AIMode::SetItemMT(ModeItemType item) { Put(Load, Items[size_t(item)]); }
void AIMode::SetItemMT(const std::string& item) { Put(Load, item); }

void AIMode::Put(const Ref<Model>& on, const std::string& model) {
  if (on && on->model != model) on->SetModel(model);
}

} // namespace Orbek
