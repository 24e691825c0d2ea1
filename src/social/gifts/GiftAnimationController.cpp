#include "social/gifts/GiftAnimationController.h"

#include <algorithm>

#include "shell/utils/Constants.h"
#include "social/gifts/GiftPlacement.h"
#include "social/gifts/GiftPoolableItemView.h"
#include "social/gifts/IGiftSpriteProvider.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

namespace Snowball {
constexpr int GiftId = 11007;
constexpr char Flying[] = "kartopu", Burst[] = "kartopu-patlama";
constexpr float Seconds = 1, Degrees = 1200, FirstScale = 0.3f, LastScale = 0.8f;
}    // namespace Snowball

GiftAnimationController::GiftAnimationController(IServiceLocator& locator)
    : _giftSpriteProvider(locator.Require<IGiftSpriteProvider>())
    , _template(Constants::Profile::GiftKey)
    , _onGiftSent(locator.Require<ActiveGameModel>()->OnGiftSent.Subscribe(
          [this](const TablePlayerPtr& sender, const TablePlayerPtr& receiver, const std::string& emoji) {
              engine::ReportIfFails(Animate(sender, receiver, emoji));
          })) {
    engine::ReportIfFails(_template.Initialize());
}

engine::Task<> GiftAnimationController::Animate(TablePlayerPtr sender, TablePlayerPtr receiver, std::string emoji) {
    const bool isEmotion = !emoji.empty();
    const std::shared_ptr<Gift> gift = receiver->CurrentGift;    // the next one may come while pictures load
    if (!sender || (!isEmotion && !gift)) co_return;
    const bool isSnowball = !isEmotion && gift->Id == Snowball::GiftId;
    const std::string flyingName = isEmotion ? emoji : isSnowball ? Snowball::Flying : gift->ImageName;
    const std::string landingName = isSnowball ? Snowball::Burst : flyingName;

    const auto itemTemplate = co_await _template.GetAsset();
    const engine::SpritePtr flying = co_await _giftSpriteProvider->GetSprite(flyingName);
    const engine::SpritePtr landing = co_await _giftSpriteProvider->GetSprite(landingName);
    const GiftPlacement* const from = StartOf(*sender);
    GiftPlacement* const to = SeatOf(*receiver);
    if (!itemTemplate || !flying || !landing || !from || !to) co_return;

    const engine::Vec3 start = sender->UserId == receiver->UserId ? from->ParentPosition() : from->Position();
    const Flight flight{&TakeItem(*itemTemplate, flying, start), to, receiver, isEmotion ? nullptr : gift};
    if (isEmotion) PlayEmotion(flight);
    else if (isSnowball) PlaySnowball(flight, landing);
    else PlayGift(flight, landing);
}

// The id isn't enough: a guest's is negative, and may equal the -1 of the spectators' place.
GiftPlacement* GiftAnimationController::Find(bool isSeat, std::int64_t id) const {
    for (const auto& placement : _giftPlacements)
        if (placement && placement->IsSeat() == isSeat && placement->Id == std::to_string(id)) return placement.Get();
    return nullptr;
}

GiftPlacement* GiftAnimationController::StartOf(const TablePlayer& sender) const {
    return sender.IsSpectator() ? Find(/*isSeat=*/false, sender.Position) : SeatOf(sender);
}

GiftPoolableItemView& GiftAnimationController::TakeItem(const engine::Node& itemTemplate,
                                                        const engine::SpritePtr& sprite, engine::Vec3 start) {
    GiftPoolableItemView& item = _pool.GetPoolableItem(*itemTemplate.Get<GiftPoolableItemView>());
    item.SpriteRenderer().SetSprite(sprite);
    engine::Node& node = item.GetNode();
    node.SetPosition(start);
    node.SetLocalAngles({});    // a reused item may have been a turning snowball
    node.SetLocalScale(engine::Vec3(1, 1, 1) * (GiftWidth / std::max(sprite->Size().x, sprite->Size().y)));
    return item;
}

void GiftAnimationController::PlayEmotion(const Flight& flight) {
    using namespace Constants::Profile;
    _giftSequence.Complete();
    _emojiSequence = flight.Fly(GiftAnimationDuration)
                         .Pause(EmojiAnimationDuration)
                         .Append(engine::FadeTo(flight.item->GetNode(), 0, EmojiFadeDuration))
                         .Call([item = flight.item] {
                             item->SetActive(false);
                             item->ResetSprite();
                         })
                         .Append(engine::FadeTo(flight.target->GetNode(), 1, EmojiFadeDuration))
                         .Start();
}

void GiftAnimationController::PlayGift(const Flight& flight, const engine::SpritePtr& sprite) {
    _emojiSequence.Complete();
    _giftSequence = flight.Fly(Constants::Profile::GiftAnimationDuration).OnDone([=] { flight.Land(sprite); }).Start();
}

void GiftAnimationController::PlaySnowball(const Flight& flight, const engine::SpritePtr& burst) {
    engine::Node& node = flight.item->GetNode();
    const engine::Vec3 scale = node.LocalScale();
    node.SetLocalScale(scale * Snowball::FirstScale);
    flight.Fly(Snowball::Seconds)
        .Join(engine::TurnTo(node, {0, 0, Snowball::Degrees}, Snowball::Seconds, /*shortestWay=*/false))
        .Join(engine::ScaleTo(node, scale * Snowball::LastScale, Snowball::Seconds))
        .OnDone([=] { flight.Land(burst); })
        .Start();
}

// Meanwhile the receiver got another gift, or somebody else his seat: what lies there stays.
bool GiftAnimationController::Flight::IsOutdated() const {
    return target->Id != std::to_string(receiver->UserId) || (gift && receiver->CurrentGift != gift);
}

engine::Sequence GiftAnimationController::Flight::Fly(float seconds) const {
    const auto alpha = [place = target] { return place->SpriteRenderer()->GetColor().a; };
    const auto fade = [flight = *this](float to) {
        if (!flight.IsOutdated()) flight.target->SpriteRenderer()->SetColor({1, 1, 1, to});
    };
    engine::Sequence sequence;
    sequence.Append(engine::MoveTo(item->GetNode(), target->Position(), seconds))
        .Join(engine::Move<float>(&target->GetNode(), alpha, fade, 0, seconds))
        .With(engine::Easing::Linear);
    return sequence;
}

void GiftAnimationController::Flight::Land(const engine::SpritePtr& sprite) const {
    item->SetActive(false);
    if (!target) return;
    if (!IsOutdated()) target->SetGiftIcon(sprite, /*isActive=*/true);
    else target->SpriteRenderer()->SetColor({1, 1, 1, 1});
}

void GiftAnimationController::Dispose() {
    _template.Dispose();
    _giftPlacements.clear();
    _onGiftSent.Cancel();
    _pool.Dispose();
}

}    // namespace Tessaro
