#include "social/profile/StatisticProfileSectionView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void StatisticProfileSectionView::Describe(engine::Fields& fields) {
    fields.Link("playedGames", playedGames);
    fields.Link("brokenPots", brokenPots);
    fields.Link("biggestWin", biggestWin);
    fields.Link("biggestPot", biggestPot);
}

void StatisticProfileSectionView::Fill(const UserProfile& profile) {
    playedGames->SetText(Util::NumberToString(profile.GameCount));
    brokenPots->SetText(std::to_string(profile.BrokenPotCount));
    biggestWin->SetText(Util::ChipFormat(profile.BiggestWin, /*showDollarSign=*/true));
    biggestPot->SetText(Util::ChipFormat(profile.BiggestPotWin, /*showDollarSign=*/true));
}

}    // namespace Tessaro
