// Events by number, for parts that share no header but this. Whoever registers says what comes with the event; others
// must say the same, or an exception tells.
//
//   const int heard = EventMgr::Register<int>(EType::Test1, [](int amount) { ... });
//   EventMgr::Fire(EType::Test1, 5);
//   EventMgr::UnRegistered<int>(EType::Test1, heard);
#pragma once
#include "engine/core/format.h"
#include "engine/core/ordered_map.h"
#include "game/tables/orbek.h"
#include <any>
#include <functional>
#include <stdexcept>
#include <typeinfo>

namespace Orbek {

enum class EType : int { Test1 };

class EventMgr {
  template <class... Args> using Callbacks = OrderedMap<int, std::function<void(Args...)>>;

public:
  // type_identity_t keeps the callback out of deduction, so the caller spells the argument types
  // out, as in Register<int>.
  template <class... Args>
  static int Register(EType event, std::type_identity_t<std::function<void(Args...)>> callback) {
    std::any& known = m_EventTable[event];
    // The first registration fixes the argument types of the event; later ones must match them
    // exactly.
    if (!known.has_value()) known = Callbacks<Args...>();
    auto* callbacks = std::any_cast<Callbacks<Args...>>(&known);
    if (!callbacks)
      Fail("尝试为事件{0}添加不同类型的委托，当前事件所对应的委托是{1}，要添加的委托类型为{2}", event, known.type(),
           typeid(Callbacks<Args...>));
    // Numbers run on across all events, beginning at 1, so two registrations don't share one.
    callbacks->Set(++last_, std::move(callback));
    return last_;
  }

  template <class... Args> static void UnRegistered(EType event, int registered) {
    std::any* known = m_EventTable.Find(event);
    if (!known) throw std::invalid_argument(Format("移除监听错误：没有事件码{0}", int(event)));
    auto* callbacks = std::any_cast<Callbacks<Args...>>(known);
    if (!callbacks)
      Fail("移除监听错误：尝试为事件{0}移除不同类型的委托，当前委托类型为{1}，要移除的委托类型为{2}", event,
           known->type(), typeid(Callbacks<Args...>));
    callbacks->Remove(registered);
    // With its last callback gone the event forgets its argument types, and the next Register may
    // choose others.
    if (callbacks->empty()) m_EventTable.Remove(event);
  }

  // The argument types come from the call: 5 looks for int callbacks, while 5.0f looks for float
  // ones and throws if the event holds int ones.
  template <class... Args> static void Fire(EType event, Args... args) {
    std::any* known = m_EventTable.Find(event);
    if (!known) return;
    const auto* callbacks = std::any_cast<Callbacks<Args...>>(known);
    if (!callbacks) throw std::invalid_argument(Format("广播事件错误：事件{0}对应委托具有不同的类型", int(event)));
    // A callback removed by an earlier one is still called this time, and one added waits for the
    // next Fire. The arguments aren't moved, since the next callback needs them too.
    for (auto& [number, call] : Callbacks<Args...>(*callbacks)) call(args...); // they may change the list
  }

private:
  [[noreturn]] static void Fail(const char* text, EType event, const std::type_info& known,
                                const std::type_info& wanted) {
    throw std::invalid_argument(Format(text, int(event), known.name(), wanted.name()));
  }
  inline static OrderedMap<EType, std::any> m_EventTable;
  inline static int last_ = 0;
};

} // namespace Orbek
