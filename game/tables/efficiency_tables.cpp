#include "game/tables/efficiency_tables.h"
#include "game/tables/static_value.h"

const std::vector<EfficiencyTracks>& EfficiencyTracks::All() {
  using Orbek::StaticValue;
#define TRACKS(BUILDING, KIND, TRADE)                                                                                  \
  {                                                                                                                    \
    StaticValue::BUILDING, EfficiencyTrade::KIND, DMain##TRADE##EfficientLv_DataGetter::GetData,                       \
        DMinor##TRADE##EfficientLv_DataGetter::GetData                                                                 \
  }
  static const std::vector<EfficiencyTracks> all = {TRACKS(m_FarmlandBuildID, Fishing, Farmland),
                                                    TRACKS(m_CroplandBuildID, Fishing, Cropland),
                                                    TRACKS(m_FishBuildID, Fishing, Fishing),
                                                    TRACKS(m_HomeBuildID, Home, Home),
                                                    TRACKS(m_BigHomeBuildID, Home, BigHome),
                                                    TRACKS(m_SmelterBuildID, Smelt, Smelter),
                                                    TRACKS(m_SawMillBuildID, Smelt, SawMill),
                                                    TRACKS(m_CanteenBuildID, Canteen, Cook),
                                                    TRACKS(m_HospitalBuildID, Hospital, Hospital),
                                                    TRACKS(m_IronBuildID, IronBuild, Iron),
                                                    TRACKS(m_HuntingBuildID, GoHuntingBuild, GoHunting),
                                                    TRACKS(m_BarracksBuildID, BarracksBuild, Barracks),
                                                    TRACKS(m_WoodBuildID, WareHouse, Wood),
                                                    TRACKS(m_StoneBuildID, WareHouse, Stone)};
#undef TRACKS
  return all;
}
