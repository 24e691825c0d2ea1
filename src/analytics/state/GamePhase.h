#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

namespace Vantor::Metrics::Analytics {

// What the player is doing. The members' names go to the backend.
enum class GamePhase : std::int32_t {
    InGame,
    InMainMenu,
    InLevelSelection,
    InLoading,
    InDialog,
    InCoreLoop,
    InAppStartLoading,
    InAppResumeLoading,
    InStoreDialog,
    InChatDialog,
    InTradeDialog,
    InLeagueDialog,
    InLeaderboardDialog,
    InMatchmakingDialog,
    InEndOfGameDialog,
    InPvPLoop
};
const engine::EnumNames& NamesOf(GamePhase);

}    // namespace Vantor::Metrics::Analytics
