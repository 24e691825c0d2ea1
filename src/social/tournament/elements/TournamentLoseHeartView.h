#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/node.h"
#include "social/tournament/elements/TournamentHeartView.h"

namespace Tessaro {

// A heart that can get wings and fall. It stands on the node of the heart's picture.
class TournamentLoseHeartEntry : public engine::Component {
public:
    void Activate(bool isLast);
    void Deactivate() { GetNode().SetActive(false); }
    engine::Motion Fall();

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> heartImage;
    engine::Ref<engine::Node> animatedContainer;    // a heart with wings and text, in place of the picture
    std::vector<engine::Ref<engine::Node>> wings;
    engine::Ref<engine::Node> target;    // where the container falls to
};

// The hearts before a lost game; the last of them falls.
class TournamentLoseHeartView : public TournamentHeartView {
public:
    void SetActiveCount(int count) override;
    void HideAll();
    engine::Motion ShowWithAnimationAll();
    engine::Motion AnimateLostHeart();

private:
    TournamentLoseHeartEntry& Entry(int index) const;

    int _lostHeart = 0;
};

}    // namespace Tessaro
