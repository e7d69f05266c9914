/*
 * Checks what listeners may do while an event, a watched value or a watched map is calling them:
 * come, go, throw, or change the very thing they listen to. Each test records the calls and
 * compares their order.
 */
#include "engine/core/event.h"
#include "engine/core/format.h"
#include "tests/precompiled.h"

namespace ember {
namespace {

using testing::ElementsAre;

TEST(Events, ListenersMayComeGoAndFailWhileItIsRaised) {
  Event<int> event;
  Span a, b;
  std::string heard;
  // Captured by reference, as the number is known only after Listen has returned.
  int self = event.Listen(a, [&](int depth) {
    heard += 'a';
    event.Remove(self);
    event.Listen(a, [&](int) { heard += 'n'; });
    if (depth > 0) event(depth - 1);
  });
  event.Listen(a, [&](int) { throw std::runtime_error("fails"); });
  event.Listen(b, [&](int) { heard += 'b'; });
  // The first listener writes a, removes itself and raises the event again; that inner raise
  // reaches b and the new n. The outer one then goes on to b but passes over n, which came after
  // it began.
  event(1);
  EXPECT_EQ(std::exchange(heard, ""), "abnb");
  Event<int> last;
  last.Listen(a, [&](int) { b.End(); });
  last.Listen(b, [&](int) { heard += 'b'; }); // its owner ends before its turn
  last(0);
  EXPECT_EQ(heard, "");
}

TEST(Events, NoListenerOfAValueHearsAnOlderOneLast) {
  Value<int> value(1);
  Span owner;
  std::vector<int> first, second;
  value.Watch(owner, [&](int now) {
    first.push_back(now);
    if (now == 2) value = 3;
  });
  value.Watch(owner, [&](int now) { second.push_back(now); });
  // The first watcher hears 2 and sets 3, which both hear at once. The 2 still due to the second
  // is dropped as outdated.
  value = 2;
  EXPECT_THAT(first, ElementsAre(1, 2, 3));
  EXPECT_THAT(second, ElementsAre(1, 3));
  std::vector<int> third;
  value.Watch(owner, [&](int now) {
    third.push_back(now);
    // Setting 4 again while being told 4 calls nobody, or this would never end.
    value = 4; // in its very first call
  });
  EXPECT_THAT(third, ElementsAre(3, 4));
  Value<int> other(5);
  value = other; // the number, not the listeners
  EXPECT_THAT(third, ElementsAre(3, 4, 5, 4));
}

TEST(Events, ListenersOfAMapMayChangeItWhileTheyAreTold) {
  OrderedMap<std::string, int> saved;
  const std::string wood = "a name too long to lie in the text itself";
  WatchedMap<std::string, int> map(saved);
  Span owner;
  std::string told;
  map.added.Listen(owner, [&](const std::string& key, int value) { told += "+" + key.substr(0, 1) + ToText(value); });
  map.replaced.Listen(owner, [&](auto& key, int old, int now) {
    told += "=" + ToText(old) + ToText(now);
    if (now == 3) map.Clear();
    EXPECT_EQ(key, wood);
  });
  map.removed.Listen(owner, [&](auto& key, int) {
    map.Clear();
    told += "-" + key.substr(0, 1);
  });
  map.cleared.Listen(owner, [&] {
    told += "0";
    if (told.size() < 20) map.Set("new", 7);
  });
  size_t count = 0;
  map.counted.Listen(owner, [&](size_t now) { count = now; });
  map.Set(wood, 1);
  map.Set(wood, 1);
  // The key passed is a reference into the map's own entry, which Clear destroys while the
  // listeners still need it. Unlike Value, the map also reports a value replaced by its equal: the
  // =11.
  map.Set(saved.begin()->first, 3); // its key goes while they are told
  EXPECT_EQ(std::exchange(told, ""), "+a1=11=130+n7");
  EXPECT_EQ(count, 1u);
  map.Remove(saved.begin()->first);
  EXPECT_EQ(told, "0+n7-n");
  EXPECT_EQ(count, saved.size());
}

} // namespace
} // namespace ember
