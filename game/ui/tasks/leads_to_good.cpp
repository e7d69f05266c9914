// On what lights up in kit/material while one has too little: a tap leads to where more comes from.
#include "engine/ui/button.h"
#include "game/ui/price.h"
#include "game/ui/tasks/way_to_task.h"

namespace Orbek {

class LeadsToGood : public Component {
public:
  void OnCreate() override {
    Get<Button>()->clicked.Listen(*this, [this] { WayToGood(Object().GetAbove<Price>()->item.resource); });
  }
};
COMPONENT(LeadsToGood)

} // namespace Orbek
