#include "game/scene/map_cw_mgr.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/math_tools.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tag_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wall_outline.h"
#include "game/map/wm_mgr.h"
#include "game/production/production_build_info.h"
#include "game/scene/speech.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"

namespace Orbek {
COMPONENT(AdvBox)
COMPONENT(MapCWMgr)

namespace {

// Names in the saved game.
const std::string BasketPause = "guolanCd", BasketPlace = "guolan";
const std::string ChestStays = "adv_eff_1_other", ChestPause = "adv_Burial_1_other";
const std::string LuckyBoxPause = "luckyBox"; // of play

bool Runs(const std::string& cooldown) { return CDMgr::Get_AllCD(cooldown) > 0; }
void Place(Component& thing, const AataPOS& at) { thing.Where().SetPosition({at.x, thing.Where().Position().y, at.z}); }

// A boulder or a fir hides what lies in it or behind it. So finds lie before it, on the side of the village; or else
// beside it, where there is room on each side, and neither clouds nor anything else before them. Where there is no such
// place, nobody would see them: they wait for the next tree.
std::optional<vec3> PlaceBeside(vec3 node) {
  constexpr vec3 ToViewer(0, 0, 1), Aside(0.9f, 0, 0);
  const vec3 way = glm::normalize(1.2f * ToViewer - glm::normalize(node));
  const auto free = [](vec3 at) {
    const MapGrid* cell = GridMapMgr::Ins().GetMapGrid(at);
    return cell && !cell->g_isOccupy();
  };
  for (float away : {1.4f, 2.8f, 4.2f, 5.6f})
    for (float turn : {0.f, 45.f, -45.f, 90.f, -90.f})
      if (const vec3 at = node + FromEuler({0, turn, 0}) * way * away;
          MapViewMgr::Ins().IsClear(at) && free(at) && free(at + ToViewer) && free(at + Aside) && free(at - Aside))
        return at;
  return std::nullopt;
}

} // namespace

void AdvBox::Show(int look) {
  for (size_t i = 0; i < AdvBoxMode.size(); ++i) AdvBoxMode[i]->SetActive(int(i) + 1 == look);
  Object().SetActive(true);
  AdvBoxSystem->Play();
}

void MapCWMgr::OnStart() {
  After(*this, 0.5, [] { isInti = true; });
  RaycastMgr::tapped.Listen(*this, [this](SceneObject& tapped) { OnTap(tapped); });
  WMMgr::OnStroke.Listen(*this, [this](WildMine& node) { OnStroke(node); });
  WMMgr::OnUsedUp.Listen(*this, [this](WildMine& node) { OnUsedUp(node); });
  ProductionBuildInfo::OnYield.Listen(*this, [this](BuildingBase& building, vec3 at, int resource, int num) {
    Yield(at, resource, num);
    if (num > 0 && resource == building.m_DataInfo().SavePropID) OnIncome(at, resource, num);
  });
  const AyDataInfo& saved = GMData::Data();
  if (const AataPOS* at = saved.mapPos.Find(BasketPlace); at && Runs(BasketStays)) SetGuoLan({at->x, 0, at->z});
  if (saved.advBoxData.id != -1 && Runs(ChestStays)) SetAdvBox({saved.advBoxData.POS.x, 0, saved.advBoxData.POS.z});
  LuckyBoxUpData();
}

void MapCWMgr::OnFrame() {
  if (!isInti) return;
  if (guolan->Object().ActiveSelf() && !Runs(BasketStays)) guolan->Object().SetActive(false);
  if (AdvBox_->Object().ActiveSelf() && !Runs(ChestStays)) AdvBox_->Hide();
  LuckyBoxUpData();
  std::erase_if(speaking_, [](const auto& one) { return !one || !one->Object().ActiveSelf(); });
  for (auto one = speaking_.begin(); one != speaking_.end(); ++one)
    (*one)->interrupts = std::any_of(speaking_.begin(), one, [&](auto& first) { return (*one)->Covers(*first); });
}

void MapCWMgr::OnTap(SceneObject& tapped) {
  if (tapped.tag == TagMgr::GetTag(TagType::guolan)) AddGuoLan();
  if (tapped.tag == TagMgr::GetTag(TagType::Adv_Box)) OnAdvBox();
  if (tapped.tag == TagMgr::GetTag(TagType::LuckyBox)) OnLuckyBox();
}

// ---- the fruit basket: what a used-up tree leaves behind ----

void MapCWMgr::OnUsedUp(WildMine& node) {
  if (Runs(BasketPause) || Runs(BasketStays)) return;
  const auto place = PlaceBeside(node.Where().Position());
  if (!place) return;
  SetGuoLan(*place);
  const auto& values = Const_DataGetter::Data();
  CDMgr::Set_CDReplace(BasketStays, values.guolanShowCD);
  CDMgr::Set_CDReplace(BasketPause, values.guolanCD + values.guolanShowCD);
}

void MapCWMgr::SetGuoLan(vec3 pos) {
  const AataPOS at{pos.x, pos.z};
  GMData::Data().mapPos.Set(BasketPlace, at);
  Place(*guolan, at);
  guolan->Object().SetActive(true);
  guolan->Play();
}

void MapCWMgr::AddGuoLan() {
  const auto& values = Const_DataGetter::Data();
  CDMgr::Set_CDReplace(BasketStays, 0);
  CDMgr::Set_CDReplace(BasketPause, values.guolanCD);
  guolan->Object().SetActive(false);
  const int food = Truncate(values.guolanNum * GlobalFunction::GetPropTotalCreat(StaticValue::RouPropID));
  AllAddParaBol(StaticValue::RouPropID, std::max(food, values.guolanMinNum), guolan->Object(),
                BuildingMgr::Ins().m_LightHouseBuild->Object());
}

// ---- the chest, where somebody strikes a tree or a rock ----

void MapCWMgr::OnStroke(WildMine& node) {
  if (!Runs(BasketPause) && !Runs(BasketStays)) return; // first a basket
  if (node.wildMinesType == WildMinesType::_fruit || Runs(ChestStays) || Runs(ChestPause)) return;
  const auto place = PlaceBeside(node.Where().Position());
  if (!place) return;
  GMData::Data().advBoxData.id = -1;
  SetAdvBox(*place);
}

void MapCWMgr::SetAdvBox(vec3 pos, bool isPos) {
  AdvBoxData& chest = GMData::Data().advBoxData;
  if (chest.id == -1) {
    if (!DrawAdvBox()) return; // in the first minutes there is nothing that could lie in it
    if (isPos) pos = ModelControlManager::Current().GetCreatePos(AnimalTran.get());
    chest.POS = {pos.x, pos.z};
  }
  Place(*AdvBox_, {pos.x, pos.z});
  AdvBox_->Show(chest.id);
}

// Which chest, and what lies in it: rather what the player has least of.
bool MapCWMgr::DrawAdvBox() {
  OrderedMap<int, int> weights;
  int least = 0;
  for (int id : GMData::Data().mRes_Id) {
    const auto& row = PZBMainRes_DataGetter::GetDataByID(id);
    if (row.advBoxNum2.size() < 3 || (id == StaticValue::RouPropID && GlobalFunction::GetProp(id) > 10)) continue;
    if (weights.empty() || GlobalFunction::GetProp(id) < GlobalFunction::GetProp(least)) least = id;
    weights.Set(id, row.advBoxWeight);
  }
  if (weights.empty()) return false;
  weights[least] += PZBMainRes_DataGetter::GetDataByID(least).advBoxWeightMin;

  const auto& offer = PZB_SpecialAdv_DataGetter::GetDataByID(1);
  CDMgr::Set_CDReplace(ChestStays, float(offer.effTime));
  CDMgr::Set_CDReplace(ChestPause, float(offer.intervalCD2 + offer.effTime));
  AdvBoxData& chest = GMData::Data().advBoxData;
  chest.id = MathToolss::GetWeight(offer.canIdWeight);
  chest.res_id = weights.size() == 1 ? least : MathToolss::GetWeight(weights);
  const auto& row = PZBMainRes_DataGetter::GetDataByID(chest.res_id);
  const float worth = MathToolss::_GetArrayValue(row.advBoxNum2, chest.id - 1) * GlobalFunction::GetADResNum(row.ID);
  chest.res_Num = std::max(Truncate(worth), MathToolss::_GetArrayValue(row.advBoxMinNum, chest.id - 1));
  return true;
}

// ---- the lucky box, once in a while; it waits until somebody takes it ----

void MapCWMgr::LuckyBoxUpData() {
  const bool there = LuckyBox->Object().ActiveSelf(), taken = std::exchange(luckyBoxThere_, there) && !there;
  if (there || (!taken && Runs(LuckyBoxPause))) return;
  const auto& row = PZB_LuckyBox_DataGetter::GetDataByID(1);
  const auto& needs = row.buildIdLv;
  if (!taken && (needs.size() < 2 || BuildingMgr::Ins().GetBuildLv(needs[0], needs[1]))) SetLuckyBox();
  else CDMgr::Set_CDReplace(LuckyBoxPause, float(row.intervalCD2), false);
}

} // namespace Orbek
