#pragma once
#include "game/framework/rows.h"
#include "game/ui/buildings/building_value.h"

namespace Orbek {

class BedRow : public RowOf<bool> { // taken or free
public:
  Ref<SceneObject> Patient;
  FIELDS(Patient)
  void Show() override { Patient->SetActive(item); }
};

// The beds of a home or a hospital. `says` is the value that counts them.
class BuildingBeds : public BuildingPanel {
public:
  std::string says;
  Rows<BedRow> beds;
  FIELDS(says, beds)

protected:
  void Show() override;
};

} // namespace Orbek
