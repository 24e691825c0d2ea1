#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/node.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace Tessaro {

class TournamentStepElementView : public engine::Component {
public:
    void SetNumber(int number) { numberText->SetText(std::to_string(number)); }
    void SetTextColor(engine::Color color) { numberText->SetColor(color); }
    void ShowChest() { chest->SetActive(true); }
    void DisableSeparator() { separator->SetActive(false); }

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> chest, separator;
    engine::Ref<engine::Text> numberText;
};

// The ladder of games to win, with a marker on the one to come. Steps count from 0, and are clamped to the ladder.
class TournamentStepView : public engine::Component {
public:
    static constexpr int MostSteps = 30;    // whatever the server says; the least is one

    void SetRequiredSteps(int count);    // call it first
    void SetTournamentType(bool isGold);
    void SetCurrentStep(int step);
    void SetRedButton();
    void ShowLastElementChest();
    engine::Motion SetNextStepWithAnimation(int nextStep);

    void Describe(engine::Fields& fields) override;

private:
    TournamentStepElementView& ElementAt(int step) const;
    void PutMarkerInto(int step);

    engine::Ref<TournamentStepElementView> referenceElement;
    engine::Ref<engine::Image> marker;
    engine::SpritePtr redSprite;
    std::vector<engine::Ref<TournamentStepElementView>> _elements;
    engine::OwnedTween _pulse;
};

}    // namespace Tessaro
