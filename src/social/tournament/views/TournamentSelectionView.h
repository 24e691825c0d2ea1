#pragma once
#include <cstdint>

#include "engine/motion/tween.h"
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"

namespace Tessaro {

// The card of one entry: what it costs, and what can be won.
class TournamentSelectionView : public engine::Component {
public:
    void Fill(std::int64_t prize, const std::string& costText, int loseCount, int totalStep);
    void SetOpen(bool isOpen);

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    bool isGold = false;
    engine::Ref<UiButton> playButton;
    engine::Ref<engine::Text> playButtonText, infoText, prizeText;
    engine::OwnedTween _pulse;
};

}    // namespace Tessaro
