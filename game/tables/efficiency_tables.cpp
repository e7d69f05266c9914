#include "game/tables/efficiency_tables.h"
#include "game/state/static_value.h"

const std::vector<EfficiencyTracks>& EfficiencyTracks::All() {
  using Orbek::StaticValue;
  constexpr const char *food = "食物建筑", *store = "仓库", *other = "建筑";
#define TRACKS(BUILDING, KIND, TRADE)                                                                                  \
  {                                                                                                                    \
    StaticValue::BUILDING, KIND, DMain##TRADE##EfficientLv_DataGetter::GetData,                                        \
        DMinor##TRADE##EfficientLv_DataGetter::GetData                                                                 \
  }
  static const std::vector<EfficiencyTracks> all = {
      TRACKS(m_FarmlandBuildID, food, Farmland),  TRACKS(m_CroplandBuildID, food, Cropland),
      TRACKS(m_FishBuildID, food, Fishing),       TRACKS(m_HomeBuildID, other, Home),
      TRACKS(m_BigHomeBuildID, other, BigHome),   TRACKS(m_SmelterBuildID, other, Smelter),
      TRACKS(m_SawMillBuildID, other, SawMill),   TRACKS(m_CanteenBuildID, other, Cook),
      TRACKS(m_HospitalBuildID, other, Hospital), TRACKS(m_IronBuildID, other, Iron),
      TRACKS(m_HuntingBuildID, other, GoHunting), TRACKS(m_BarracksBuildID, other, Barracks),
      TRACKS(m_WoodBuildID, store, Wood),         TRACKS(m_StoneBuildID, store, Stone)};
#undef TRACKS
  return all;
}
