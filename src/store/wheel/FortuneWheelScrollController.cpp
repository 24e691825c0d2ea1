#include "store/wheel/FortuneWheelScrollController.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "server_link/models/UserModel.h"
#include "shell/audio/IAudioController.h"
#include "shell/events/ErrorTypeNames.h"
#include "shell/logging/Logger.h"
#include "shell/screens/BackKey.h"
#include "shell/utils/Constants.h"
#include "social/models/KovelaErrorModel.h"
#include "store/models/ProductsData.h"
#include "store/wheel/IFortuneWheelService.h"
#include "store/wheel/WheelOffers.h"

namespace Tessaro {

static constexpr float WheelMusicVolume = 0.3f;

FortuneWheelScrollController::FortuneWheelScrollController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context,
                            {ViewName::FortuneWheel, Constants::AutoViewPriority::FortuneWheel, ViewLayer::Middle})
    , _service(locator.Require<IFortuneWheelService>())
    , _loadingController(locator.Require<ILoadingController>())
    , _errorModel(locator.Require<KovelaErrorModel>())
    , _productsData(locator.Require<ProductsData>())
    , _userModel(locator.Require<UserModel>())
    , _audioController(locator.Require<IAudioController>())
    , _tracker(locator)
    , _videoRequest(locator, RewardedVideoPlace::FortuneWheel, "FortuneWheelScrollController") {}

bool FortuneWheelScrollController::IsPreconditionsSatisfied() const {
    if (!AutoDisplayController::IsPreconditionsSatisfied()) return false;
    if (_service->IsAnyWheelAvailable()) return true;
    _errorModel->SetFortuneWheelError(FortuneWheelError::NoAvailableWheel);
    return false;
}

void FortuneWheelScrollController::OnViewLoaded() {
    WhileLoaded(_service->OnUserWheelDataUpdated, [this] { FollowWheels(); });
    WhileLoaded(_productsData->OnMobileProductsReady, [this] { FollowWheels(); });
    WhileLoaded(_userModel->OnChipChanged, [this](std::int64_t, EventType) { FollowWheels(); });
    _tracker.BeginFunnel();
}

void FortuneWheelScrollController::OnViewShown() {
    _audioController->PlayMusic(AudioClipType::SuperWheelBackground, WheelMusicVolume);
    ShowContent();
}

// Also when the context ends: neither music nor overlay may stay for the next one.
void FortuneWheelScrollController::OnViewUnloadStarted() {
    if (_popupView) _audioController->StopMusic();
    _shown = {};
    _videoRequest.EndWait();
    _busyHold = nullptr;
}

void FortuneWheelScrollController::Close() { Context->Close<IFortuneWheelScrollController>(); }

void FortuneWheelScrollController::OnAndroidBack() {
    if (!_shown.empty()) OnClosePressed();
    else LogBackKeyOfButtonsOnly();
}

// --- what it shows

void FortuneWheelScrollController::ShowContent() {
    Offers offers = CurrentOffers();
    // The page of a refused spin would hide the wheels on offer each time.
    const bool hasSpin = offers.empty() ? !_service->GetClaimableWheels().empty() : _service->HasNewSpin();
    if (hasSpin) return ShowClaimableWheel("auto");
    if (offers.empty()) return Close();
    const int shown = ShowList(std::move(offers));
    _tracker.ForgetStoredFunnel();
    _tracker.ListShown(*_shown.at(shown).Wheel);
}

// A free wheel stays while its next video loads.
FortuneWheelScrollController::Offers FortuneWheelScrollController::CurrentOffers() const {
    auto wheels = _service->GetAvailableWheels();
    const bool hasFreeWheel = !wheels.empty() && wheels.front()->Type == WheelType::Free;
    if (!hasFreeWheel && _service->HasFreeSpin() && !_shown.empty())
        if (const auto first = _shown.front().Wheel; first == _service->GetWheel(WheelType::Free, first->Segment))
            wheels.insert(wheels.begin(), first);
    Offers offers;
    for (const auto& wheel : wheels)
        offers.push_back({wheel, PriceText(*wheel, _productsData->WheelProducts), _service->IsDoublePrized()});
    return offers;
}

int FortuneWheelScrollController::ShowList(Offers offers) {
    _shown = std::move(offers);
    WheelListContent content{.Wheels = {},
                             .WheelProducts = _productsData->WheelProducts,
                             .InitialIndex = InitialIndex(),
                             .IsDoublePrized = _service->IsDoublePrized(),
                             .OnPurchase = std::bind_front(&FortuneWheelScrollController::OnPurchaseClicked, this)};
    for (const Offer& offer : _shown) {
        content.Wheels.push_back(offer.Wheel);
        if (offer.Wheel->Type == WheelType::Super) content.PriceType = offer.Wheel->PriceType;
    }
    return _popupView->FillAvailableWheels(std::move(content));
}

// Keeps the wheels and prices in the open list up to date. A spin paid earlier replaces the list. The video for which
// the player waits may still come, and pays for the wheel that he has pressed.
void FortuneWheelScrollController::FollowWheels() {
    if (_isBusy || _videoRequest.IsWaiting() || _shown.empty()) return;
    if (_service->HasNewSpin()) return ShowClaimableWheel("auto");
    Offers offers = CurrentOffers();
    if (offers == _shown) return;
    if (offers.empty()) Close();
    else ShowList(std::move(offers));
}

int FortuneWheelScrollController::InitialIndex() const {
    auto initial = std::ranges::find(_shown, WheelType::Free, [](const Offer& offer) { return offer.Wheel->Type; });
    if (initial == _shown.end())
        initial = std::ranges::find_if(
            _shown, [this](const Offer& offer) { return offer.Wheel->HoldsChips(_userModel->Chips); });
    return initial == _shown.end() ? 0 : static_cast<int>(initial - _shown.begin());
}

void FortuneWheelScrollController::ShowClaimableWheel(const std::string& source) {
    const auto spins = _service->GetClaimableWheels();
    if (spins.empty())
        return Logger::Info("[FortuneWheelScrollController]::ShowClaimableWheel: there is no claimable wheel");
    _shown = {};
    const ClaimableWheel& spin = spins.front();
    const auto wheel = _service->GetWheel(spin.Type, spin.Segment);
    _popupView->FillClaimableWheel(
        spin, *wheel, spin.IsDoublePrize,
        {.OnClaim = [this](std::int64_t id, bool isDouble) { engine::ReportIfFails(OnClaimWheel(id, isDouble)); },
         .OnSpin = std::bind_front(&FortuneWheelScrollController::OnSpinPressed, this),
         .OnTickAudio = [this] { _audioController->PlaySfx(AudioClipType::SuperWheelTick); }});
    _tracker.ClaimPageShown(*wheel, source);
}

void FortuneWheelScrollController::OnSwiped(int startIndex, int endIndex) {
    Logger::Info("OnSwipe: {0} => {1}", startIndex, endIndex);
    const auto isListed = [&](int index) { return index >= 0 && index < std::ssize(_shown); };
    if (startIndex != endIndex && isListed(startIndex) && isListed(endIndex))
        _tracker.Swiped(*_shown[startIndex].Wheel, *_shown[endIndex].Wheel);
}

// --- buying

void FortuneWheelScrollController::OnPurchaseClicked(WheelType type, int segment) {
    if (_isBusy) return;
    Logger::Info("Fortune wheel purchase button clicked {0} {1}", engine::EnumName(type), segment);
    const auto pressed = std::ranges::find_if(
        _shown, [&](const Offer& offer) { return offer.Wheel->Type == type && offer.Wheel->Segment == segment; });
    if (pressed == _shown.end()) return Logger::Error("No such wheel is shown");
    // Nobody pays another price than he has read, or again before he has spun.
    const Offers current = CurrentOffers();
    if (_service->HasNewSpin() || !std::ranges::count(current, *pressed)) return FollowWheels();

    const auto wheel = pressed->Wheel;
    if (wheel->PriceType == PriceType::Gem && LacksDiamondsFor(*wheel)) {
        _errorModel->SetFortuneWheelError(FortuneWheelError::NotEnoughDiamonds);
        return _tracker.NotEnoughDiamonds(*wheel);
    }
    engine::ReportIfFails(Purchase(wheel));
}

bool FortuneWheelScrollController::LacksDiamondsFor(const Wheel& wheel) const {
    const Price* price = PriceInDiamonds(wheel);
    return price && static_cast<double>(_userModel->Diamonds) < price->PriceAmount;
}

engine::Task<> FortuneWheelScrollController::Purchase(std::shared_ptr<Wheel> wheel) {
    _isBusy = true;
    _busyHold = _loadingController->Hold();
    const auto result = co_await _service->PurchaseWheel(wheel->Type, wheel->Segment, wheel->PriceType);
    _isBusy = false;
    _busyHold = nullptr;

    if (result.IsPaid) {
        _tracker.Purchased(*wheel);
        _tracker.StoreFunnel();
    }
    if (!_popupView) co_return;
    if (result.SuccessValue) co_return ShowClaimableWheel("click");
    if (result.IsPaid) co_return Close();    // the popup opens again when the spin is there
    if (result.Error->Type == ErrorType::NoAdAvailable) {
        _videoRequest.Wait();
        Logger::Error("The wheel's purchase failed: {0}", engine::EnumName(result.Error->Type));
        co_return;
    }
    // The popup closes under his finger, so he is told why.
    if (result.HasWheelChanged && CurrentOffers().empty())
        _errorModel->SetFortuneWheelError(FortuneWheelError::NoAvailableWheel);
    FollowWheels();
}

// --- spinning and claiming

void FortuneWheelScrollController::OnSpinPressed(WheelType type, int segment) {
    for (const ClaimableWheel& spin : _service->GetClaimableWheels())
        if (spin.Type == type && spin.Segment == segment)
            return _tracker.Spun(*_service->GetWheel(type, segment), spin);
}

engine::Task<> FortuneWheelScrollController::OnClaimWheel(std::int64_t claimId, bool isDoublePrize) {
    if (_isBusy) co_return;
    const auto spins = _service->GetClaimableWheels();
    const auto spin = std::ranges::find(spins, claimId, &ClaimableWheel::Id);
    if (spin == spins.end()) co_return ShowContent();    // claimed on another device
    const auto wheel = _service->GetWheel(spin->Type, spin->Segment);

    _isBusy = true;
    _busyHold = _loadingController->Hold();
    const bool isClaimed = co_await _service->ClaimWheel(claimId, isDoublePrize);
    _isBusy = false;
    _busyHold = nullptr;
    if (!isClaimed) co_return Close();
    if (_popupView) ShowContent();
    _audioController->StopSfx(AudioClipType::SuperWheelWin);
    _audioController->PlaySfx(AudioClipType::SuperWheelWin);
    _tracker.Claimed(*wheel, *spin);
}

}    // namespace Tessaro
