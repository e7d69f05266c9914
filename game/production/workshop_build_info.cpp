#include "game/production/workshop_build_info.h"
#include "engine/content/check.h"
#include "game/state/global_function.h"

namespace Orbek {

void WorkshopBuildInfo::Finish(vec3 at, int workers) { Deliver(at, made_.Add(GetHarvestNum() * float(workers))); }

void WorkshopBuildInfo::MsgAdv(AdvAllType kind, bool ended) {
  ProductionBuildInfo::MsgAdv(kind, ended);
  if (kind == AdvAllType::EfficiencyWork) Get<Crew>()->Hurry();
}

int WorkshopBuildInfo::g_Trouble() const {
  if (g_StockIsFull()) return Full;
  const bool lacks =
      m_NeedMatID() > 0 && g_CurrMonkeyNum() > 0 && float(GlobalFunction::GetProp(m_NeedMatID())) < g_NeedNum();
  return lacks ? m_NeedMatID() : 0;
}

void WorkshopBuildInfo::Check(ContentCheck& check) {
  if (!Get<Crew>()) check.Complain("villagers work inside: the building needs a Crew, as Sawmill has it");
  if (!Object().Child("WorkerPos")) check.Complain("villagers work inside: add their places, `use: WorkPlaces`");
}

} // namespace Orbek
