#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/node.h"

namespace Tessaro {

// The cup with its crown, before turning rays.
class TournamentTitleView : public engine::Component {
public:
    void SetTournamentType(bool isGold);

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> sunburst;    // optional
    engine::OwnedTween _turning;
};

}    // namespace Tessaro
