/*
 * Shows one page of widgets at a time and wires up the controls on it. OnCreate notes the English
 * of every text before anything can translate it, and Say always starts from these notes, so the
 * language can be switched back and forth. Tabs and Pages belong together by index.
 */
#include "game/demo/kit_page.h"
#include "engine/core/timers.h"
#include "engine/motion/tween.h"
#include "engine/ui/group.h"

namespace ember {

COMPONENT(KitPage)

void KitPage::OnCreate() {
  for (Text* text : Object().GetAllBelow<Text>(true)) texts_.push_back({text, text->Get()});
  Show(0);
}

void KitPage::OnStart() {
  for (size_t i = 0; i < Tabs.size(); ++i)
    Tabs[i]->Get<Button>()->clicked.Listen(*this, [this, i] { Show(int(i)); });
  Upgrade_Btn->clicked.Listen(*this, [this] {
    const float now = Fire->Get();
    // Climbs by 0.2 and starts over from the top: 0.5 goes to 0.7, 1 goes to 0.1.
    Tween(*this).Value(now, now > 0.9f ? 0.1f : now + 0.2f, 0.4f, [this](float value) { Fire->Set(value); });
  });
  Done_Btn->clicked.Listen(*this, [this] {
    Group& group = *Toast->Get<Group>();
    group.opacity = 1;
    Toast->SetActive(true);
    Tween(*this)
        .Value(1, 0, 0.5f, [this](float opacity) { Toast->Get<Group>()->opacity = opacity; })
        .Delay(2)
        .Then([this] { Toast->SetActive(false); });
  });
  Close_Btn->clicked.Listen(*this, [this] { Object().SetActive(false); });
  Language->changed.Listen(*this, [this](int language) { Say(language == 1); });
}

void KitPage::Show(int page) {
  for (int i = 0; i < int(Tabs.size()); ++i) {
    Tabs[size_t(i)]->Child("On")->SetActive(i == page);
    Tabs[size_t(i)]->Child("Off")->SetActive(i != page);
    Pages[size_t(i)]->SetActive(i == page);
  }
  Group& group = *Pages[size_t(page)]->Get<Group>();
  Tween(*this).Value(0, 1, 0.25f, [&group](float opacity) { group.opacity = opacity; });
}

void KitPage::Say(bool chinese) {
  for (auto& [text, english] : texts_)
    if (text) text->Set(chinese ? words.Get(english, english) : english);
}

} // namespace ember
