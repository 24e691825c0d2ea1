#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/motion/tween.h"
#include "shell/ui/NodePoolableController.h"
#include "social/catalogues/RemoteAssetLoader.h"
#include "social/gifts/IGiftAnimationController.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

class GiftPoolableItemView;
struct IGiftSpriteProvider;

// Lets every gift sent at the table fly from its sender to its receiver.
class GiftAnimationController : public IGiftAnimationController, public engine::TaskOwner {
public:
    static constexpr float GiftWidth = 0.65f;    // of the longer side, in units of the world

    explicit GiftAnimationController(IServiceLocator& locator);
    void AddGiftPlacement(const engine::Ref<GiftPlacement>& placement) override {
        _giftPlacements.push_back(placement);
    }
    void Dispose() override;

private:
    // The picture of a gift or an emotion, and the seat to which it flies.
    struct Flight {
        engine::Ref<GiftPoolableItemView> item;
        engine::Ref<GiftPlacement> target;
        TablePlayerPtr receiver;
        std::shared_ptr<Gift> gift;    // null for an emotion, which the receiver doesn't keep

        bool IsOutdated() const;
        engine::Sequence Fly(float seconds) const;    // while what lies on the target fades
        void Land(const engine::SpritePtr& sprite) const;
    };

    engine::Task<> Animate(TablePlayerPtr sender, TablePlayerPtr receiver, std::string emoji);
    GiftPlacement* Find(bool isSeat, std::int64_t id) const;
    GiftPlacement* SeatOf(const TablePlayer& player) const { return Find(/*isSeat=*/true, player.UserId); }
    GiftPlacement* StartOf(const TablePlayer& sender) const;
    GiftPoolableItemView& TakeItem(const engine::Node& itemTemplate, const engine::SpritePtr& sprite,
                                   engine::Vec3 start);
    void PlayEmotion(const Flight& flight);
    void PlayGift(const Flight& flight, const engine::SpritePtr& sprite);
    static void PlaySnowball(const Flight& flight, const engine::SpritePtr& burst);

    const std::shared_ptr<IGiftSpriteProvider> _giftSpriteProvider;
    RemoteAssetLoader<engine::Node> _template;
    std::vector<engine::Ref<GiftPlacement>> _giftPlacements;
    NodePoolableController _pool;
    engine::Tween _giftSequence, _emojiSequence;    // the latest of each kind; they end with the pool's items
    engine::Subscription _onGiftSent;
};

}    // namespace Tessaro
