#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

namespace engine {
class JsonFields;
}

namespace Tessaro {

enum class TableState { OPEN = 0, GAME_STARTED = 1, CLOSED = 2, RESTARTING = 3 };
const engine::EnumNames& NamesOf(TableState);

struct TableInfo {
    std::int64_t TableId = 0;
    std::int64_t BetChip = 0;     // of one game
    std::int64_t SafeChip = 0;    // in the pot
    std::int64_t Dealer = 0;      // a user id; 0 for none
    int RemainingSeconds = 0;
    bool IsDouble = false;    // two teams play
    bool IsChatEnabled = false;
    TableState State = TableState::OPEN;
    void Describe(engine::JsonFields& fields);
};

}    // namespace Tessaro
