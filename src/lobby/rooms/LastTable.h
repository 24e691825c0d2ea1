#pragma once
#include <string>

namespace Tessaro {

class ActiveGameModel;

// The text that tells the player why the server sent him away from a table.
std::string WhyKicked(const ActiveGameModel& game);

}    // namespace Tessaro
