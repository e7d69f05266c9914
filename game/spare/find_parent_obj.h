// Tells in the log which floors are near its object.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class FindParentObj : public Component {
public:
  float radius = 1;
  bool isUpdate = false; // in every frame, not only at the beginning
  FIELDS(radius, isUpdate)

  void OnCreate() override { Probe(); }
  void OnStart() override { Probe(); }
  void OnFrame() override {
    if (isUpdate) Probe();
  }

private:
  void Probe() const;
};

} // namespace Orbek
