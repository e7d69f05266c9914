#include "game/buildings/building_commands.h"
#include "engine/platform/app.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/move_build_contral.h"
#include <sstream>

namespace Orbek {
namespace {

Ref<BuildingBase> last;

int KindOf(const std::string& name) {
  for (const auto& row : DBuildingInfo_DataGetter::GetArray())
    if (row.PreName == name || std::to_string(row.ID) == name) return row.ID;
  LogError("There is no building \"" + name + "\".");
  return 0;
}

std::optional<vec3> Place(std::istream& words) {
  float x = 0, z = 0;
  char comma = 0;
  if (!(words >> x >> comma >> z)) return {};
  return vec3(x, 0, z);
}

void Build(std::istream& words) {
  std::string name;
  words >> name;
  const int kind = KindOf(name);
  if (!kind) return;
  auto& all = BuildingMgr::Ins();
  all.CreatBuild(kind);
  if (!all.m_CurrOperation) return;
  if (const auto place = Place(words)) all.m_CurrOperation->SetCreatPos(*place);
  last = all.m_CurrOperation;
  if (all.Affirem()) return;
  LogError(name + " can't stand there.");
  all.Cancle();
}

void Move(std::istream& words) {
  const auto place = Place(words);
  if (!place) return;
  auto& all = BuildingMgr::Ins();
  last->MoveBuild();
  all.m_MoveBuildContral->SetMovePos(*place);
  if (all.Affirem()) return;
  LogError("It can't stand there.");
  all.Cancle();
}

void Fill() {
  for (auto& [material, amount] : BuildingBase::Mats(last->m_CreatBuildMinorMats())) last->FillMats(material, amount);
}

} // namespace

void AddBuildingCommands(App& app) {
  const auto add = [&](const char* name, std::function<void(std::istream&)> run) {
    app.Command(name, [run = std::move(run)](const std::string& arguments) {
      std::istringstream words(arguments);
      run(words);
    });
  };
  add("build", Build);
  add("move", Move);
  add("fill", [](std::istream&) { Fill(); });
  add("work", [](std::istream& words) {
    int labour = 0;
    words >> labour;
    last->AddEdurance(labour);
  });
  add("upgrade", [](std::istream&) { last->UpLevelBuild(); });
  add("burn", [](std::istream&) { last->m_BuildInfoBase->SetCurrHP(0); });
  add("repair", [](std::istream&) { last->m_BuildInfoBase->SetCurrHP(last->g_MaxHP()); });
  add("demolish", [](std::istream&) { last->DestroyBuild(); });
}

} // namespace Orbek
