// One thing that a building tells of itself: its output, its stock, how long something takes. A window's template says
// which; a value is a function in the source file of whoever knows it:
//
//   - {use: kit/value, says: beds, text: $1.beds, icon: icons/people}
//
//   BUILDING_VALUE(beds) { return {Format("{0}/{1}", patients, all)}; }
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

struct ValueShown {
  std::string text = {};    // empty: this building has nothing of the kind
  int resource = 0;         // shows its icon, and a tap tells what it is
  std::string picture = {}; // in place of that, or of the window's own
  std::string label = {};   // the same
  bool song = false;        // the work song is in it
  float full = -1;          // 0 to 1: how far the ground behind it is filled
  bool bad = false;         // written in red
  int taken = 0, places = 0;

  static ValueShown Of(int taken, int places); // "2/4"
};

class BuildingValue : public BuildingPanel {
public:
  std::string says;
  Ref<Text> value;
  Maybe<Text> caption;
  Maybe<Image> icon, Full;
  FIELDS(says, value, caption, icon, Full)

  using Tell = ValueShown (*)(const BuildingBase&);
  static ValueShown Ask(const std::string& says, const BuildingBase& building);
  static bool Add(const char* name, Tell tell) { return All()[name] = tell, true; }

  void OnCreate() override;
  void Check(ContentCheck& check) override;

protected:
  void Show() override;

private:
  static OrderedMap<std::string, Tell>& All();
  int resource_ = 0;
};

int Load(const DBuildingInfo_PropertyBase& building, int bag); // what its people bring at once; the last may stick out

#define BUILDING_VALUE(NAME)                                                                                           \
  static ValueShown Value_##NAME(const BuildingBase& building);                                                        \
  [[maybe_unused]] static const bool tells_##NAME = BuildingValue::Add(#NAME, Value_##NAME);                           \
  static ValueShown Value_##NAME([[maybe_unused]] const BuildingBase& building)

} // namespace Orbek
