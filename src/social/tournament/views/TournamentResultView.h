#pragma once
#include "engine/ui/group.h"
#include "shell/screens/BaseView.h"
#include "social/tournament/elements/TournamentStepView.h"

namespace Tessaro {

// What the popups after a won and a lost game share: the title fades in, and a headline in the middle makes way for the
// ladder.
class TournamentResultView : public BaseView {
public:
    void Hide() override;    // ends the animation
    void Describe(engine::Fields& fields) override;

protected:
    struct Opening {
        float TitleSeconds = 0;
        float MaskDelay = 0;
    };

    void ShowRun(int markedStep, bool isGold, const std::string& text);
    engine::Sequence Open(Opening opening);    // ends with the ladder in its place

    engine::Ref<TournamentStepView> stepView;
    engine::OwnedTween _animation;

private:
    engine::Ref<engine::Group> title;
    engine::Ref<engine::Rectangle> centerMask, ladder;
    engine::Ref<engine::Text> stepText;
};

}    // namespace Tessaro
