/*
 * Makes a tap on certain pictures give resources or cards. Look is meant to be called again and
 * again: it finds windows that have appeared and equips each one once.
 */
#include "game/devtools/gift_taps.h"
#include "engine/ui/button.h"
#include "game/framework/ui_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/cards/hero_window.h"
#include "game/ui/main/counter.h"
#include "game/ui/main/ui_main.h"

namespace Orbek {
namespace {

template <class Window> Window* Newcomer(Ref<UIBase>& known) {
  // A window found for the first time is stored in known and returned; the same one gives null on
  // the next call, or its button would gain another listener each time.
  Window* window = UIMgr::Ins().GetUIByAllUIDic<Window>();
  return window && std::exchange(known, window) != window ? window : nullptr;
}

void OnTap(SceneObject& object, std::function<void()> give) {
  object.Get<Image>()->touch = true;
  Button& button = object.GetOrAdd<Button>();
  button.clicked.Listen(button, std::move(give));
}

void Give(int resource) {
  const bool stored = GlobalFunction::PropisFromWareHouse(resource);
  const int held = GlobalFunction::GetProp(resource), least = stored ? 500 : 1000;
  const int more = stored ? held + held / 2 : held / 2;
  // Stored: 400 held give 500 more, 600 give 900. Otherwise 300 held are filled up to 1000, and
  // 1500 give 750.
  GlobalFunction::AddProp(resource, held >= least ? more : stored ? least : least - held);
}

} // namespace

void GiftTaps::Look() {
  if (UIMain* main = Newcomer<UIMain>(main_))
    for (MainRItem* counter : main->Object().GetAllBelow<MainRItem>(true))
      OnTap(counter->Object(), [counter] { Give(counter->item); });
  if (UIRoleCardDes* window = Newcomer<UIRoleCardDes>(hero_))
    OnTap(window->m_DebrisIcon->Object(), [window] { GMData::AddCard(window->mPanelData.hero, 5); });
}

} // namespace Orbek
