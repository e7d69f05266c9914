/*
 * Shares a thread's time among named accounts, each moment to one account alone. Whenever the
 * current account changes, Charge first books the time since the last change to the old one. A
 * Timed inside another takes over in Enter and gives back in Leave, so the outer one doesn't count
 * the inner one's time.
 */
#include "engine/core/timed.h"
#include "engine/core/world.h"
#include <chrono>

namespace ember {
namespace {

struct Account {
  const char* what;
  const std::type_info* type;
  double seconds = 0;
};
thread_local std::vector<Account> accounts; // the first is for all that nobody named
thread_local size_t current = 0;
thread_local double since = 0;

void Charge() {
  const double now = std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
  if (!accounts.empty()) accounts[current].seconds += now - since;
  since = now;
}

} // namespace

void Timed::Begin() {
  Charge();
  accounts = {{"the rest", nullptr}};
  current = 0;
  on_ = true;
}

std::vector<Timed::Share> Timed::End() {
  Charge();
  on_ = false;
  std::vector<Share> shares;
  for (const Account& account : accounts)
    shares.push_back({account.type ? World::NameOf(*account.type) : account.what, account.seconds});
  accounts.clear();
  std::ranges::sort(shares, std::greater(), &Share::seconds);
  return shares;
}

void Timed::Enter(const char* what, const std::type_info* type) {
  Charge();
  entered_ = true;
  around_ = current;
  // Compares addresses, not letters. When none matches, the index is already that of the account
  // added next.
  current = size_t(std::ranges::find(accounts, what, &Account::what) - accounts.begin());
  if (current == accounts.size()) accounts.push_back({what, type});
}

void Timed::Leave() {
  if (!on_) return; // the frame ended within
  Charge();
  current = around_;
}

} // namespace ember
