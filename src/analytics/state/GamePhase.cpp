/*
 * Supplies the table that pairs each game phase with the text by which it is reported.
 */
#include "analytics/state/GamePhase.h"

namespace Vantor::Metrics::Analytics {

// The parameter has no name because its value isn't used; its type alone selects this overload.
const engine::EnumNames& NamesOf(GamePhase) {
    using enum GamePhase;
    // Built on the first call and kept until the program ends, so the returned reference stays
    // valid. A new phase needs a pair here as well as a member in the enum, and its position
    // counts too, since FrameTimes casts a phase to the event's enum by number.
    static const engine::EnumNames names =
        engine::MakeEnumNames<GamePhase>({{InGame, "InGame"},
                                          {InMainMenu, "InMainMenu"},
                                          {InLevelSelection, "InLevelSelection"},
                                          {InLoading, "InLoading"},
                                          {InDialog, "InDialog"},
                                          {InCoreLoop, "InCoreLoop"},
                                          {InAppStartLoading, "InAppStartLoading"},
                                          {InAppResumeLoading, "InAppResumeLoading"},
                                          {InStoreDialog, "InStoreDialog"},
                                          {InChatDialog, "InChatDialog"},
                                          {InTradeDialog, "InTradeDialog"},
                                          {InLeagueDialog, "InLeagueDialog"},
                                          {InLeaderboardDialog, "InLeaderboardDialog"},
                                          {InMatchmakingDialog, "InMatchmakingDialog"},
                                          {InEndOfGameDialog, "InEndOfGameDialog"},
                                          {InPvPLoop, "InPvPLoop"}});
    return names;
}

}    // namespace Vantor::Metrics::Analytics
