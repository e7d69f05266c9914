// The accounts for scripts.
#include "game/framework/language_mgr.h"
#include "game/start/game_command.h"
#include "game/state/global_function.h"
#include "game/tables/resource_tables.h"
#include <cstdio>

namespace Orbek {

GAME_COMMAND(goods, "",
             "prints what there is, what a minute brings and takes by the accounts, and what it really did since the "
             "last time") {
  static std::map<int, int> before;
  static double when = 0;
  const double now = World::Get().clock.Now(), minutes = (now - std::exchange(when, now)) / 60;
  std::printf("%-10s %8s %8s %8s %8s %8s\n", "", "there", "made", "used", "expected", "really");
  for (const auto& row : PZBMainRes_DataGetter::GetArray()) {
    const int there = GlobalFunction::GetProp(row.ID), last = std::exchange(before[row.ID], there);
    const auto made = GlobalFunction::GetPropTotalCreat_IncludeCost(row.ID);
    const auto used = GlobalFunction::GetPropTotalCost_IncludeCost(row.ID);
    if (there == 0 && last == 0 && made.num == 0 && used.num == 0) continue;
    std::printf("%-10s %8d %8.1f%c%8.1f%c%8.1f %8.1f\n", row.Iocn.c_str(), there, double(made.num),
                made.covered ? ' ' : '!', double(used.num), used.covered ? ' ' : '!', double(made.num - used.num),
                (there - last) / std::max(minutes, 1e-3));
  }
}

} // namespace Orbek
