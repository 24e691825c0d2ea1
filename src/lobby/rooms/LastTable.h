#pragma once
#include <string>

namespace Tessaro {

class ActiveGameModel;

// What the player hears after the server sent them away from a table, on whichever screen they come out.
std::string WhyKicked(const ActiveGameModel& game);

}    // namespace Tessaro
