#pragma once
#include "engine/ui/text.h"
#include "shell/ui/RemoteImage.h"
#include "social/loyalty/ILoyaltyViews.h"
#include "social/loyalty/LoyaltyElementView.h"

namespace Tessaro {

// A membership card with the player on it.
class LoyaltyCardView : public LoyaltyElementView {
public:
    static std::string TierText(Tessaro::LoyaltyType type);    // "Elite member"

    void FillUserData(const LoyaltyMember& member);
    void Wear(const LoyaltyMember& member);    // the same, with the look and the text of the member's tier
    void SetCardText(std::string text, engine::Color color = {1, 1, 1, 1});
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<RemoteImage> picture;
    engine::Ref<engine::Text> nameText, levelText, chipsText, cardText;
};

}    // namespace Tessaro
