#include "game/production/work_build_info.h"
#include "game/buildings/building_base.h"

namespace Orbek {
COMPONENT(WorkBuildInfo)
COMPONENT(ToolBuildingInfo)

int WorkBuildInfo::m_LessConsumer() const {
  return m_BuildIsRun() && m_DataLvInfo() ? m_DataLvInfo()->LessConsumer : 0;
}

} // namespace Orbek
