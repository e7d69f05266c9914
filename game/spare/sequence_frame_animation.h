// Sheets of pictures that a shader runs through: how many rows they have, how fast, and whether they stand still. The
// game's own shaders don't know sheets; its pictures run by FrameAnimation.
#pragma once
#include "engine/world/model.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct SequenceFrameAnimation {
  static void PlayUISecqueAnimation(Material& sheet, int rowCount, float speed) {
    sheet.Set("_RowCount", float(rowCount));
    sheet.Set("_Speed", speed);
  }
  static void PauseUISecqueAnimation(Material& sheet) { sheet.Set("_Pause", 1); }
  static void ResumeUISecqueAnimation(Material& sheet) { Halt(sheet, 0); }
  static void StopUISecqueAnimation(Material& sheet) { Halt(sheet, 1); }

  // A model gets a material of its own.
  static void PlayUISecqueAnimation(Model& on, int rowCount, float speed) {
    PlayUISecqueAnimation(on.OwnMaterial(), rowCount, speed);
  }
  static void PauseUISecqueAnimation(Model& on) { PauseUISecqueAnimation(on.OwnMaterial()); }
  static void ResumeUISecqueAnimation(Model& on) { ResumeUISecqueAnimation(on.OwnMaterial()); }
  static void StopUISecqueAnimation(Model& on) { StopUISecqueAnimation(on.OwnMaterial()); }

private:
  static void Halt(Material& sheet, int halted) {
    sheet.Set("_Pause", halted);
    sheet.Set("_Stop", halted);
  }
};

} // namespace Orbek
