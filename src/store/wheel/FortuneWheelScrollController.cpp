#include "store/wheel/FortuneWheelScrollController.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/audio/IAudioController.h"
#include "shell/events/ErrorTypeNames.h"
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
    , _overlay(locator.Require<ILoadingController>())
    , _errorModel(locator.Require<KovelaErrorModel>())
    , _productsData(locator.Require<ProductsData>())
    , _userModel(locator.Require<UserModel>())
    , _optimizationService(locator.Require<IOptimizationService>())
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
    _popupView->SetListener(this);
    _tracker.BeginFunnel();
}

void FortuneWheelScrollController::OnViewShown() {
    _audioController->PlayMusic(AudioClipType::SuperWheelBackground, WheelMusicVolume);
    ShowContent();
}

// Also when the context ends: neither music nor overlay may stay for the next one.
void FortuneWheelScrollController::OnViewUnloadStarted() {
    if (_popupView) _audioController->StopMusic();
    _videoRequest.EndWait();
    _purchaseHold = nullptr;
    AutoDisplayController::OnViewUnloadStarted();
}

void FortuneWheelScrollController::Close() { Context->Close<IFortuneWheelScrollController>(); }

// --- what it shows

void FortuneWheelScrollController::ShowContent() {
    _priceType = SuperWheelPriceType(*_optimizationService);
    _availableWheels = WheelsOnOffer(_priceType);
    if (!_service->GetClaimableWheels().empty()) return ShowClaimableWheel("auto");
    if (_availableWheels.empty()) return Close();

    for (const auto& wheel : _availableWheels)
        if (wheel->Type == WheelType::Super) wheel->PriceType = _priceType;
    const int shown = _popupView->FillAvailableWheels(
        {.Wheels = _availableWheels,
         .WheelProducts = _productsData->WheelProducts,
         .InitialIndex = InitialIndex(),
         .PriceType = _priceType,
         .IsDoublePrized = _service->IsDoublePrized(),
         .OnPurchase = std::bind_front(&FortuneWheelScrollController::OnPurchaseClicked, this)});
    _tracker.ForgetStoredFunnel();
    _tracker.ListShown(*_availableWheels.at(shown));
}

// Nobody should pay for a wheel that can't say what it costs.
FortuneWheelScrollController::Wheels FortuneWheelScrollController::WheelsOnOffer(PriceType priceType) const {
    Wheels wheels = _service->GetAvailableWheels();
    std::erase_if(wheels, [&](const auto& wheel) {
        if (wheel->Type == WheelType::Free) return false;
        if (priceType == PriceType::Gem) return wheel->Prices.empty();
        const auto product = FindWheelProduct(_productsData->WheelProducts, *wheel);
        return !product || product->PriceAmount().ToDouble() <= 0;
    });
    return wheels;
}

int FortuneWheelScrollController::InitialIndex() const {
    const Wheels& wheels = _availableWheels;
    auto initial = std::ranges::find(wheels, WheelType::Free, &Wheel::Type);
    if (initial == wheels.end())
        initial = std::ranges::find_if(wheels, [&](const auto& wheel) { return wheel->HoldsChips(_userModel->Chips); });
    return initial == wheels.end() ? 0 : static_cast<int>(initial - wheels.begin());
}

void FortuneWheelScrollController::ShowClaimableWheel(const std::string& source) {
    const auto spins = _service->GetClaimableWheels();
    if (spins.empty())
        return Logger::Info("[FortuneWheelScrollController]::ShowClaimableWheel: there is no claimable wheel");
    const ClaimableWheel& spin = spins.front();
    const auto wheel = _service->GetWheel(spin.Type, spin.Segment);
    _popupView->FillClaimableWheel(
        spin, *wheel, spin.IsDoublePrize,
        {.OnClaim = [this](std::int64_t id, bool isDouble) { static_cast<void>(OnClaimWheel(id, isDouble)); },
         .OnSpin = std::bind_front(&FortuneWheelScrollController::OnSpinPressed, this),
         .OnTickAudio = [this] { _audioController->PlaySfx(AudioClipType::SuperWheelTick); }});
    _tracker.ClaimPageShown(*wheel, source);
}

void FortuneWheelScrollController::OnSwiped(int startIndex, int endIndex) {
    Logger::Info("OnSwipe: {0} => {1}", startIndex, endIndex);
    const auto isListed = [&](int index) { return index >= 0 && index < std::ssize(_availableWheels); };
    if (startIndex != endIndex && isListed(startIndex) && isListed(endIndex))
        _tracker.Swiped(*_availableWheels[startIndex], *_availableWheels[endIndex]);
}

// --- buying

void FortuneWheelScrollController::OnPurchaseClicked(WheelType type, int segment) {
    if (_isBusy) return;
    Logger::Info("Fortune wheel purchase button clicked {0} {1}", engine::EnumName(type), segment);
    if (!_service->GetClaimableWheels().empty()) return ShowClaimableWheel("auto");    // paid already

    const Wheels wheels = _service->GetAvailableWheels();
    const auto wheel =
        std::ranges::find_if(wheels, [&](const auto& each) { return each->Type == type && each->Segment == segment; });
    if (wheel == wheels.end()) return Logger::Error("unknown wheel. something went terribly wrong!");

    // The price that the player sees holds, whatever has happened to the wheels since.
    const PriceType priceType = type == WheelType::Free ? PriceType::Ad : _priceType;
    if (priceType == PriceType::Gem && LacksDiamondsFor(**wheel)) {
        _errorModel->SetFortuneWheelError(FortuneWheelError::NotEnoughDiamonds);
        return _tracker.NotEnoughDiamonds(**wheel);
    }
    static_cast<void>(Purchase(*wheel, priceType));
}

bool FortuneWheelScrollController::LacksDiamondsFor(const Wheel& wheel) const {
    const auto price = std::ranges::find(wheel.Prices, PriceType::Gem, &Price::PriceType);
    return price != wheel.Prices.end() && static_cast<double>(_userModel->Diamonds) < price->PriceAmount;
}

engine::Task<> FortuneWheelScrollController::Purchase(std::shared_ptr<Wheel> wheel, PriceType priceType) {
    _isBusy = true;
    _purchaseHold = _overlay->Hold();
    const auto result = co_await _service->PurchaseWheel(wheel->Type, wheel->Segment, priceType);
    const bool isPaid = !result.Error || result.Error->ErrorMessage() == IFortuneWheelService::PaidSpinNotFound;
    if (isPaid && result.Error) co_await _service->GetFreshUserData();
    _isBusy = false;
    _purchaseHold = nullptr;

    if (isPaid) {
        _tracker.Purchased(*wheel);
        _tracker.StoreFunnel();
    }
    if (!_popupView) co_return;
    if (isPaid) {
        if (_service->GetClaimableWheels().empty()) Close();    // or the next press would pay again
        else ShowClaimableWheel("click");
    } else if (result.Error->Type == ErrorType::NoAdAvailable) {
        _videoRequest.Wait();
        Logger::Error("Something went wrong with the purchase. {0}", engine::EnumName(result.Error->Type));
    }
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
    const bool isClaimed = co_await _service->ClaimWheel(claimId, isDoublePrize);
    _isBusy = false;
    if (!isClaimed) co_return Close();
    if (_popupView) ShowContent();
    _audioController->StopSfx(AudioClipType::SuperWheelWin);
    _audioController->PlaySfx(AudioClipType::SuperWheelWin);
    _tracker.Claimed(*wheel, *spin);
}

}    // namespace Tessaro
