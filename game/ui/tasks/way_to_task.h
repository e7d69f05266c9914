// Where a task can be done, or a good comes from: closes all windows and opens the place.
#pragma once
#include "game/guide/task_mgr.h"

namespace Orbek {

bool HasWay(const Task_PropertyBase& task); // nobody can go and meet raiders
void WayToTask(const Task_PropertyBase& task);
// Which comes first: what waits to be collected, what can be done now, what another task must open, and last what one
// can only wait for.
int TurnOf(const TaskInfo& task);

void WayToGood(int good); // to its makers, or to the building that they lack

// The next level of one of these buildings: whether it can be paid, and where.
bool MayRaise(int kind);
void WayToRaise(int kind);

std::string AfterAllTasks(); // the way to the next island, in words

} // namespace Orbek
