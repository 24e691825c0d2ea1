#pragma once
#include <cstdint>
#include <memory>
#include <optional>

#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"
#include "social/models/Gift.h"

namespace Tessaro {

struct IGiftSectionView {
    virtual ~IGiftSectionView() = default;
    virtual void OnGiftClicked(int id) = 0;
};

// What decides which gifts the player may send to somebody.
struct GiftConditions {
    std::int64_t Bet = 0, MyChips = 0;               // the chips have to keep covering the bet
    std::shared_ptr<const Gift> CurrentGift = {};    // of the receiver
    bool IsMe = false;

    bool HasProtectedGift() const { return CurrentGift && CurrentGift->Category == GiftCategory::Permanent && !IsMe; }
    bool Allow(const Gift& gift) const {
        return MyChips - Bet >= gift.Price && !(HasProtectedGift() && gift.Price < CurrentGift->Price);
    }
};

// One gift to choose. Until it is given one it shows nothing, and a press does nothing.
class GiftItem : public engine::Component {
public:
    void SetGift(const engine::SpritePtr& sprite, const Gift& gift, const GiftConditions& conditions);
    void Refresh(const GiftConditions& conditions);
    void SetSection(engine::Ref<IGiftSectionView> section) { _section = std::move(section); }

    void Describe(engine::Fields& fields) override;

private:
    void OnPressed();

    engine::Ref<engine::Text> title, price;
    engine::Ref<engine::Image> icon;
    engine::Ref<UiButton> button;
    engine::Ref<engine::Group> group;    // pale while it can't be sent
    std::optional<Gift> _currentGift;
    engine::Ref<IGiftSectionView> _section;
};

}    // namespace Tessaro
