#include "lobby/rooms/LastTable.h"

#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

std::string WhyKicked(const ActiveGameModel& game) {
    if (game.KickReason == KickReason::NotEnoughChip && game.LastWinnerUid == 0)
        return Util::Localized("kicked_without_winner");
    return Util::Localized("kicked_" + std::to_string(static_cast<int>(game.KickReason)),
                           Util::NameInSentence(game.LastWinnerName));
}

}    // namespace Tessaro
