#include "game/framework/state_machine.h"
#include <gtest/gtest.h>

namespace Orbek {
namespace {

enum class Mood : int { None, Idle, Work, Death, Unknown };

struct Actor {
  std::string seen;
  StateMachine<Mood> machine{Mood::None, Mood::Death};
  std::optional<Mood> onEnteringIdle;
};
template <char Letter> struct Noted : StateTemplate<Actor> {
  using StateTemplate::StateTemplate;
  void OnEnter() override {
    owner.seen += {'+', Letter};
    if (Letter == 'i' && owner.onEnteringIdle) owner.machine.Wish(*owner.onEnteringIdle);
  }
  void OnStay() override { owner.seen += Letter; }
  void OnExit() override { owner.seen += {'-', Letter}; }
};

// Steps: a letter wishes (n none, i idle, w work, d death, u a state that he doesn't have), | is a fixed step, . a
// tick.
std::string Play(const char* steps, std::optional<Mood> onEnteringIdle = {}) {
  Actor actor;
  actor.onEnteringIdle = onEnteringIdle;
  actor.machine.AddState<Noted<'i'>>(Mood::Idle, actor);
  actor.machine.AddState<Noted<'w'>>(Mood::Work, actor);
  actor.machine.AddState<Noted<'d'>>(Mood::Death, actor);
  actor.machine.Begin(Mood::Idle);
  for (; *steps; ++steps) {
    if (*steps == '|') actor.machine.Apply();
    else if (*steps == '.') actor.machine.Update();
    else actor.machine.Wish(Mood(std::string_view("niwdu").find(*steps)));
  }
  return actor.seen;
}

TEST(StateMachine, WishesCountAtTheNextFixedStep) {
  EXPECT_EQ(Play(".w.|."), "+ii-i+ww") << "the old state has no say any more until then";
  EXPECT_EQ(Play("wi|."), "+ii") << "the last wish wins";
  EXPECT_EQ(Play("n.|.i|."), "+i-i+ii") << "parked: no tick, and left when something begins";
  EXPECT_EQ(Play("n|w.|."), "+i-i+ww") << "and what was parked has no say when another one is due";
  EXPECT_EQ(Play("u|.w|"), "+ii-i+w") << "an unknown state changes nothing";
  EXPECT_EQ(Play("dw|.i|."), "+i-i+ddd") << "death is final, wished or reached";
  EXPECT_EQ(Play(".|.", Mood::Work), "+i-i+ww") << "a wish of the first state's own entry stands";
}

} // namespace
} // namespace Orbek
