// An iron mine stands on a deposit of the map, which is gone as long as it stands.
#pragma once
#include "game/production/workshop_build_info.h"

namespace Orbek {

class SetGridType;

class IronBuildInfo : public WorkshopBuildInfo {
public:
  float HarvestResNum() const override;
  bool Begin(Crew::Hand&, WorkPlace&) override { return !g_StockIsFull(); }
  void OnCreatSave() override;
  void OnDestory() override;
  void OnCompleteMoveBuild() override;

private:
  void Cover(bool cover);
  Ref<SetGridType> m_OccupyIron;
};

} // namespace Orbek
