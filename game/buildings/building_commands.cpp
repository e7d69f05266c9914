// Buildings for scripts. All but `build` act on the building of the last command.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/move_build_contral.h"
#include "game/framework/camera_moves.h"
#include "game/start/game_command.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include <sstream>

namespace Orbek {
namespace {

Ref<BuildingBase> last;

int NameToID(const std::string& name) {
  for (const auto& row : DBuildingInfo_DataGetter::GetArray())
    if (row.PreName == name || std::to_string(row.ID) == name) return row.ID;
  throw std::runtime_error("there is no building \"" + name + "\"");
}

// What the other commands act on. Before its place is confirmed there is nothing to do with it.
BuildingBase& Last() {
  if (last && last->m_BuildSave) return *last;
  throw std::runtime_error("there is no building yet, or its place isn't confirmed");
}

// Not the lighthouse and the boat: the island has them from the start, and there they stay.
void MustBeThePlayers(int kind) {
  if (kind == StaticValue::m_LightBuildID || kind == StaticValue::m_BaseBoatBuildID)
    throw std::runtime_error("this one belongs to the island from the start");
}

std::optional<vec3> Place(std::istream& words) {
  float x = 0, z = 0;
  char comma = 0;
  if (!(words >> x >> comma >> z)) return {};
  return vec3(x, 0, z);
}

void Confirm() {
  if (BuildingMgr::Ins().Affirem()) return;
  BuildingMgr::Ins().Cancle();
  throw std::runtime_error("it can't stand there");
}

} // namespace

GAME_COMMAND(order, "NAME|ID X,Z", "a new building that looks for its place; without X,Z the game finds one") {
  std::istringstream words(arguments);
  std::string name;
  words >> name;
  last = nullptr;
  const int kind = NameToID(name);
  MustBeThePlayers(kind);
  auto& all = BuildingMgr::Ins();
  all.CreatBuild(kind);
  last = all.m_CurrOperation;
  const auto place = Place(words);
  if (!last || !place) return;
  last->SetCreatPos(*place);
  SetCameraMove(last->Object());
}
GAME_COMMAND(build, "NAME|ID X,Z", "a new building, there and then") {
  Command_order(arguments);
  if (last) Confirm();
}
GAME_COMMAND(open, "[NAME|ID]", "taps it, or the first of that name") {
  if (!arguments.empty()) {
    const auto& all = BuildingMgr::Ins().OfID(NameToID(arguments));
    if (all.empty()) throw std::runtime_error("none stands on the island");
    last = all[0];
  }
  Last().OnPlayerLickBuild();
}
GAME_COMMAND(town, "NUMBER", "so many finished buildings of all kinds, as far as there is room") {
  std::vector<int> kinds;
  for (const auto& row : DBuildingInfo_DataGetter::GetArray())
    if (row.CreatOrder > 0) kinds.push_back(row.ID);
  auto& all = BuildingMgr::Ins();
  for (int i = 0; i < std::atoi(arguments.c_str()); ++i) {
    all.CreatBuild(kinds[size_t(i) % kinds.size()]);
    last = all.m_CurrOperation;
    if (last && all.Affirem()) last->QuickCreatComplete();
    else all.Cancle();
  }
}
GAME_COMMAND(fill, "[AMOUNT]", "brings all materials to the site, or so much of the first that it lacks") {
  BuildingBase& site = Last();
  if (const int amount = std::atoi(arguments.c_str())) site.FillMats(site.GetTempFillMatsID(), amount);
  else
    for (auto& [material, amount] : BuildingBase::Mats(site.m_CreatBuildMinorMats())) site.FillMats(material, amount);
}
GAME_COMMAND(work, "AMOUNT", "does so much of the labour") { Last().AddEdurance(std::atoi(arguments.c_str())); }
GAME_COMMAND(complete, "", "ends the construction or the upgrade") { Last().QuickCreatComplete(); }
GAME_COMMAND(upgrade, "", "begins the next level") { Last().UpLevelBuild(); }
GAME_COMMAND(strike, "AMOUNT", "takes hit points") { Last().m_BuildInfoBase->LeesenHP(std::atoi(arguments.c_str())); }
GAME_COMMAND(burn, "", "sets it on fire") { Last().m_BuildInfoBase->SetCurrHP(0); }
GAME_COMMAND(repair, "", "makes it whole again") { Last().m_BuildInfoBase->SetCurrHP(Last().g_MaxHP()); }
GAME_COMMAND(give, "RESOURCE AMOUNT", "goods, by their row in PZBMainRes") {
  std::istringstream words(arguments);
  int resource = 0, amount = 0;
  words >> resource >> amount;
  GlobalFunction::AddProp(resource, amount, true);
}
GAME_COMMAND(demolish, "", "takes it away") {
  MustBeThePlayers(Last().g_BuildID());
  Last().DestroyBuild();
}
GAME_COMMAND(pick, "X,Z", "begins to move it, to this place") {
  std::istringstream words(arguments);
  MustBeThePlayers(Last().g_BuildID());
  Last().MoveBuild();
  const auto& control = BuildingMgr::Ins().m_MoveBuildContral;
  if (const auto place = Place(words); control && place) control->SetMovePos(*place);
}
GAME_COMMAND(move, "X,Z", "moves it") {
  Command_pick(arguments);
  if (BuildingMgr::Ins().m_MoveBuildContral) Confirm();
}

} // namespace Orbek
