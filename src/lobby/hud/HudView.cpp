#include "lobby/hud/HudView.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

static const engine::EnumNames& NamesOf(StoreButtonType) {
    using enum StoreButtonType;
    static const auto names = engine::MakeEnumNames<StoreButtonType>({{StoreButton, "StoreButton"},
                                                                      {ChipsPlusButton, "ChipsPlusButton"},
                                                                      {DiamondsPlusButton, "DiamondsPlusButton"}});
    return names;
}

void HudView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("profileUiImage", profileUiImage);
    fields.Link("playerName", playerName);
    fields.Link("playerLevel", playerLevel);
    fields.Link("playerExp", playerExp);
    fields.Link("playerChips", playerChips);
    fields.Link("playerTickets", playerTickets);
    fields.Link("shopButtonAnimator", shopButtonAnimator);
    fields.Link("coinAnimationTarget", coinAnimationTarget);
    fields.Link("coinPurchaseAnimation", coinPurchaseAnimation);
    fields.Link("loyaltyElementView", loyaltyElementView);
    fields.Link("chipTextCanvas", chipTextCanvas);
    fields.Link("eventLogoHolder", eventLogoHolder);
    fields.Link("mainLogo", mainLogo);
    fields.Link("store", store);
    fields.Links("balances", balances);
    fields.Value("logoSpriteDoderedIdavezuz", logoSpriteDoderedIdavezuz);
    fields.Operation("OnProfile", _listener, &IHudListener::OnProfileButtonPressed);
    fields.Operation("OnStore", this, &HudView::OnStorePressed);
}

void HudView::SetListener(engine::Ref<IHudListener> listener) {
    _listener = listener;
    _onCoinsArrived = coinPurchaseAnimation->OnAnimationCompleted.Subscribe([listener](std::int64_t amount) {
        if (listener) listener->OnCoinPurchaseAnimationCompleted(amount);
    });
}

void HudView::Dispose() {
    _onCoinsArrived.Cancel();
    _chipAnimation.reset();
    BaseView::Dispose();
}

void HudView::OnStorePressed(StoreButtonType button) {
    const auto section = button == StoreButtonType::DiamondsPlusButton ? EStoreSection::Diamonds : EStoreSection::Chips;
    if (_listener) _listener->OnStoreButtonPressed(section, button);
}

void HudView::SetStats(const HudStats& stats) {
    playerName->SetText(stats.DisplayName);
    playerLevel->SetText(engine::Format("{0}: {1}", Util::Localized("hud_screen_level"), stats.Level));
    playerTickets->SetText(Util::NumberToString(stats.Diamonds));
    playerExp->SetFill(static_cast<float>(stats.Exp) / 100);
    // The id counts too: it chooses the default picture.
    if (std::pair player(stats.UserId, stats.AvatarUrl); std::exchange(_pictured, player) != player)
        ShowPlayerPicture(*profileUiImage, stats.UserId, stats.AvatarUrl);

    _chips = stats.Chips;
    if (!_chipAnimation) SetUserChips(_chips);
    else if (!_chipAnimation->HasStarted()) _chipAnimation->Run(playerChips->GetNode(), [this] { EndChipAnimation(); });
}

void HudView::SetUserChips(std::int64_t chips) { playerChips->SetText(Util::NumberToString(chips)); }

void HudView::ScheduleChipGainAnimation(engine::Ref<engine::Text> text) {
    if (_chipAnimation) EndChipAnimation();
    if (text) _chipAnimation.emplace(text);
}

void HudView::EndChipAnimation() {
    SetUserChips(_chips);
    _chipAnimation.reset();
}

void HudView::AnimateShopButton() {
    shopButtonAnimator->Rebind();
    shopButtonAnimator->SetEnabled(true);
}

// The balances lose their plus, and move up to where the store's button was.
void HudView::HideStore() {
    const auto areaOf = [](const auto& balance) { return balance->GetNode().template Get<engine::Rectangle>(); };
    const float way = store->AnchoredPosition().x - areaOf(balances.front())->AnchoredPosition().x;
    store->GetNode().SetActive(false);
    for (const auto& balance : balances) {
        balance->SetInteractable(false);
        balance->GetNode().Find("More")->SetActive(false);
        areaOf(balance)->SetAnchoredPosition(areaOf(balance)->AnchoredPosition() + engine::Vec2{way, 0});
    }
}

void HudView::StartCoinPurchaseAnimation(std::int64_t amount) {
    constexpr int aboveCoins = 99;
    const engine::Vec3 coins = coinAnimationTarget->Position(), text = playerChips->GetNode().Position();
    coinPurchaseAnimation->SetAmount(amount);
    coinPurchaseAnimation->SetTargetPosition(coins.x, coins.y);
    coinPurchaseAnimation->SetTextTargetPosition(text.x, text.y);
    coinPurchaseAnimation->StartAnimation();
    _chipTextReturn.Cancel();    // of the credit before
    chipTextCanvas->SetOrder({engine::Layer::TopUI, aboveCoins});
    chipTextCanvas->SetTakesHits(false);    // it may lie above a popup, and the store would open below
}

void HudView::CompletePurchaseAnimation() {
    _chipTextReturn = engine::DelayedCall(1, [this] { SetDefaultChipTextStatus(); });
}

void HudView::SetDefaultChipTextStatus() {
    chipTextCanvas->SetOrder({engine::Layer::UI, 0});
    chipTextCanvas->SetTakesHits(true);
}

void HudView::SetEventLogo(LogoType logoType) {
    if (logoType != LogoType::DoderedIdavezuz) return;
    mainLogo->SetActive(false);
    eventLogoHolder->SetSprite(logoSpriteDoderedIdavezuz);
    eventLogoHolder->GetNode().SetActive(true);
}

}    // namespace Tessaro
