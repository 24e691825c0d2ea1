/*
 * The popup that sells hearts, with a single and a multiple offer side by side. Set the timer's
 * start once, then update it with what remains.
 */
#pragma once
#include "engine/ui/layout_groups.h"
#include "engine/ui/slider.h"
#include "shell/screens/BaseView.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/views/TournamentOfferItem.h"

namespace Tessaro {

class TournamentOfferView : public BaseView, public ITournamentOfferView {
public:
    // Sets the full length and shows it at once; UpdateTimer must count in the same unit.
    void SetTimer(int startCount) override;
    void SetSingleOffer(const TournamentOfferModel& offer) override;
    void SetMultipleOffer(const TournamentOfferModel& offer) override;
    // For when there is one offer to show; the wider side margins narrow the layout around it.
    void HideMultipleOffer() override;
    void UpdateTimer(std::int64_t remaining) override;

    void Describe(engine::Fields& fields) override;

private:
    void OnSingleOfferPressed();
    void OnMultipleOfferPressed();

    engine::Ref<TournamentOfferItem> singleItem, multipleItem;
    engine::Ref<engine::LayoutGroup> itemsLayout;
    engine::Ref<engine::Slider> timerSlider;
    engine::Ref<engine::Text> timerText;
    // What the listener is handed on a press.
    TournamentOfferModel _singleOffer, _multipleOffer;
};

}    // namespace Tessaro
