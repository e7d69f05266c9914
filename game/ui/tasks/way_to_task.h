// Where a task can be done, or a good comes from: closes all windows and opens the place.
#pragma once
#include "game/tables/task_tables.h"

namespace Orbek {

bool HasWay(const Task_PropertyBase& task); // nobody can go and meet raiders
void WayToTask(const Task_PropertyBase& task);
void WayToGood(int good);    // to its makers, or to the building that they lack
std::string AfterAllTasks(); // the way to the next island, in words

} // namespace Orbek
