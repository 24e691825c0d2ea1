#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "shell/screens/BaseView.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/elements/TournamentPrizeView.h"

namespace Tessaro {

// The champion's cup. The listener hears of the claim when the celebration is over.
class TournamentFinalPrizeView : public BaseView, public ITournamentFinalPrizeView {
public:
    void Fill(const std::string& prizeText, bool isGoldTournament) override;
    void StartAnimations() override;

    void Describe(engine::Fields& fields) override;

private:
    void OnClaimButtonPressed();

    engine::Ref<engine::Node> popup, banner, claimButton, wonParticles;
    engine::Ref<TournamentPrizeView> prizeView;
    engine::Ref<engine::Group> prizeTexts;
    engine::OwnedTween _pulse, _animation;
};

}    // namespace Tessaro
