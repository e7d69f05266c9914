/*
 * Keeps a table of named functions that each tell one value of a building, and shows the value a
 * template names. Ask looks the name up, and Show writes the answer; an empty text hides the whole
 * object.
 */
#include "game/ui/buildings/building_value.h"
#include "engine/content/check.h"
#include "engine/core/format.h"
#include "engine/ui/button.h"
#include "game/framework/language_mgr.h"
#include "game/state/global_function.h"
#include "game/ui/small/introduce.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BuildingValue)

OrderedMap<std::string, BuildingValue::Tell>& BuildingValue::All() {
  // Values register themselves while static variables are set up, in no fixed order across source
  // files. Being local to the function, the table exists by the first call.
  static OrderedMap<std::string, Tell> all;
  return all;
}

// An unknown name gives an empty answer with zero counts, so callers needn't test for it.
ValueShown BuildingValue::Ask(const std::string& says, const BuildingBase& building) {
  const Tell* tell = All().Find(says);
  return tell ? (*tell)(building) : ValueShown();
}
ValueShown ValueShown::Of(int taken, int places) {
  return {.text = Format("{0}/{1}", taken, places), .taken = taken, .places = places};
}

void BuildingValue::OnCreate() {
  if (Button* button = Get<Button>())
    button->clicked.Listen(*this, [this] {
      if (resource_) ShowPropDesTip(resource_, Where().Position());
    });
}

void BuildingValue::Check(ContentCheck& check) {
  if (says.empty() || All().Contains(says)) return;
  std::string names;
  for (auto& [name, tell] : All()) names += " " + name;
  check.Complain("no building tells \"" + says + "\"; there are:" + names);
}

void BuildingValue::Show() {
  const ValueShown shown = Ask(says, Building());
  Object().SetActive(!shown.text.empty());
  value->Set(shown.bad ? "<color=short>" + shown.text + "</color>" : shown.text);
  resource_ = shown.resource;
  // A picture goes before the resource's icon; with neither, the template's own icon stays.
  if (!shown.picture.empty() && icon) icon->SetSprite(shown.picture);
  else if (resource_ && icon) icon->SetSprite(GlobalFunction::GetSmallPropIcon(resource_));
  if (!shown.label.empty() && caption)
    caption->Set(shown.song ? LanguageMgr::GetNewTranstion(texts::t56::with_song, shown.label) : shown.label);
  // The default of -1 hides the bar, while 0 shows it empty.
  if (Full) Full->Object().SetActive(shown.full >= 0), Full->SetFillAmount(shown.full);
}

} // namespace Orbek
