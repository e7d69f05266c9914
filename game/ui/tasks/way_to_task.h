// Where a task can be done: closes the list and opens the place.
#pragma once
#include "game/tables/task_tables.h"

namespace Orbek {

bool HasWay(const Task_PropertyBase& task); // nobody can go and meet raiders
void WayToTask(const Task_PropertyBase& task);
std::string AfterAllTasks(); // the way to the next island, in words

} // namespace Orbek
