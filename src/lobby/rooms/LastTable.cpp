#include "lobby/rooms/LastTable.h"

#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

std::string WhyKicked(const ActiveGameModel& game) {
    return Util::Localized("kicked_" + std::to_string(static_cast<int>(game.KickReason)), game.LastWinnerName);
}

void ForgetLastTable(ActiveGameModel& game) {
    game.KickReason = KickReason::None;
    game.LastWinnerName.clear();
    game.Reset();
}

}    // namespace Tessaro
