#pragma once

namespace ember {
class App;
}

namespace Orbek {
// For scripts:
//   build NAME_OR_ID x,z    orders a building there and confirms it; without a place it goes where the game puts it
//   fill  work N  upgrade  burn  repair  demolish  move x,z     do so to the building of the last command
void AddBuildingCommands(ember::App& app);
} // namespace Orbek
