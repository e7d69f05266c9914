// On the `Short` of a price, which is there while one has too little: a tap leads to where more comes from.
#include "engine/ui/button.h"
#include "game/framework/tips.h"
#include "game/ui/price.h"
#include "game/ui/tasks/way_to_task.h"

namespace Orbek {

class LeadsToGood : public Component {
public:
  void OnCreate() override {
    Get<Button>()->clicked.Listen(*this, [this] {
      const int good = Object().GetAbove<Price>()->item.resource;
      good == Price::Fame ? ShowHonorTip() : WayToGood(good);
    });
  }
};
COMPONENT(LeadsToGood)

} // namespace Orbek
