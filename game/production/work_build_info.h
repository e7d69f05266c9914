// Buildings without work of their own, for islands to come. A work building saves some of what others use.
#pragma once
#include "game/buildings/build_info_base.h"

namespace Orbek {

class WorkBuildInfo : public BuildInfoBase {
public:
  int m_LessConsumer() const; // percent
};

class ToolBuildingInfo : public BuildInfoBase {};

} // namespace Orbek
