#pragma once
#include <string>

#include "standin/world.h"

namespace standin {

// Does what a developer has typed, or given on a command line: "full-pot", "refuse-draw", "fail dailybonus slow".
// Throws std::invalid_argument for what is no switch.
void ThrowSwitch(World& world, const std::string& line);
std::string SwitchesHelp();

}    // namespace standin
