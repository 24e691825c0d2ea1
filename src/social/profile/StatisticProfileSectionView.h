#pragma once
#include "engine/ui/text.h"
#include "social/models/UserProfile.h"
#include "social/profile/ProfileSectionView.h"

namespace Tessaro {

class StatisticProfileSectionView : public ProfileSectionView {
public:
    Tessaro::ProfileSection ProfileSection() const override { return Tessaro::ProfileSection::Statistics; }
    void Fill(const UserProfile& profile);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> playedGames, brokenPots, biggestWin, biggestPot;
};

}    // namespace Tessaro
