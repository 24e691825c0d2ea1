#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "social/tournament/elements/TournamentPlayerView.h"

namespace Tessaro {

// The card of an opponent. Fake faces roll through its frame; after Fill they slow down and stop at his picture.
class TournamentOpponentView : public TournamentPlayerView {
public:
    void StartSpinner();    // only while it is shown
    void Fill(const TournamentMatchMakePlayer& player) override;

    void OnDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    enum Place { Entry, Middle, Exit, PlaceCount };

    engine::Routine Spin();
    engine::Motion Roll(engine::Image& avatar, Place to);
    void PutAt(engine::Image& avatar, Place place);
    void FitIntoFrame(engine::Node& avatar) const;
    void ComeAround(engine::Image& avatar);
    void OnFirstInMiddle();
    void OnFirstAtExit();

    std::vector<engine::Ref<engine::Image>> fakeAvatars;    // one at each place; the first two move
    std::vector<engine::SpritePtr> fakeSprites;
    engine::Ref<engine::Node> questionMark;
    engine::Ref<engine::Node> realPicture;    // on the first avatar

    std::vector<engine::Vec3> _places;
    bool _isSpinning = false, _isFound = false, _isSlow = false;
    engine::OwnedTween _spinner;
};

}    // namespace Tessaro
