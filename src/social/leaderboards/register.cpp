#include "social/leaderboards/register.h"

#include "social/leaderboards/LeaderboardCellView.h"
#include "social/leaderboards/LeaderboardView.h"
#include "social/leaderboards/Top100CurrentView.h"
#include "social/leaderboards/Top100LeaderboardItem.h"
#include "social/leaderboards/Top100LeaderboardView.h"
#include "social/leaderboards/Top100LeaderboardWinnersView.h"
#include "social/leaderboards/Top100View.h"

namespace Tessaro {

void RegisterLeaderboards(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<LeaderboardCellView>("LeaderboardCellView");
    catalogue.Add<LeaderboardView>("LeaderboardView");
    catalogue.Add<Top100Boards>("Top100Boards");
    catalogue.Add<Top100CurrentView>("Top100CurrentView");
    catalogue.Add<Top100LeaderboardItem>("Top100LeaderboardItem");
    catalogue.Add<Top100LeaderboardView>("Top100LeaderboardView");
    catalogue.Add<Top100LeaderboardWinnersView>("Top100LeaderboardWinnersView");
    catalogue.Add<Top100View>("Top100View");
}

}    // namespace Tessaro
