#include "server_link/responses/TableInfo.h"

#include "engine/json/json.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(TableState) {
    using enum TableState;
    static const auto names = engine::MakeEnumNames<TableState>(
        {{OPEN, "OPEN"}, {GAME_STARTED, "GAME_STARTED"}, {CLOSED, "CLOSED"}, {RESTARTING, "RESTARTING"}});
    return names;
}

void TableInfo::Describe(engine::JsonFields& fields) {
    fields("tableId", TableId);
    fields("bet", BetChip);
    fields("safe", SafeChip);
    fields("dealer", Dealer);
    fields("remainingSeconds", RemainingSeconds);
    fields("isDouble", IsDouble);
    fields("isChatEnabled", IsChatEnabled);
    fields("state", State);
}

}    // namespace Tessaro
