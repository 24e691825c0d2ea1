#include "store/wheel/FortuneWheelService.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "ads/game/IPeloraService.h"
#include "analytics/game/ITrackService.h"
#include "engine/base/clock.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "store/models/ProductsData.h"
#include "store/wheel/WheelOffers.h"
#include "web_api/events/bonus/FortuneWheelClaimEvent.h"
#include "web_api/events/bonus/FortuneWheelEvent.h"
#include "web_api/events/bonus/FortuneWheelUserEvent.h"

namespace Tessaro {
namespace {

constexpr std::int64_t RemainingTimeBeforeFetch = 5, PollingSeconds = 4;

std::int64_t WholeSecondsUntil(engine::DateTime localTime) {
    return (localTime - engine::clock.LocalNow()).Ticks() / engine::TimeSpan::TicksPerSecond;
}

// Its slots are found by position, and have to fit on the disc.
bool HasSoundSlots(const Wheel& wheel) {
    for (int place = 0; const WheelSlotData& slot : wheel.Slots)
        if (slot.Index != place++) return false;
    return !wheel.Slots.empty() && std::ssize(wheel.Slots) <= Wheel::SlotCount;
}

std::shared_ptr<FortuneWheelData> LoadStoredWheels(const IPrefs& prefs) {
    auto data = prefs.GetData<std::shared_ptr<FortuneWheelData>>(Constants::FortuneWheelDataChecksumKey);
    if (!data) data = std::make_shared<FortuneWheelData>();
    data->Fill(data->Checksum, data->FreeWheels, data->SuperWheels);
    return data;
}

}    // namespace

FortuneWheelService::FortuneWheelService(IServiceLocator& locator)
    : _serviceLocator(locator)
    , _prefs(locator.Require<IPrefs>())
    , _userModel(locator.Require<UserModel>())
    , _timingManager(locator.Require<ITimingManager>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _eventExecutor(locator.Require<IEventExecutor>())
    , _trackService(locator.Require<ITrackService>())
    , _productsData(locator.Require<ProductsData>())
    , _rewardedAdService(locator.Require<IRewardedAdService>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _peloraService(locator.Require<IPeloraService>())
    , _fortuneWheelData(LoadStoredWheels(*_prefs))
    , _onVideoStatus(_rewardedAdService->OnVideoStatusChanged.Subscribe(
          std::bind_front(&FortuneWheelService::OnVideoStatusChanged, this)))
    , _onUserData(_fortuneWheelUserData->OnDataUpdated.Subscribe([this] { OnUserDataUpdated(); }))
    , _onAssignments(_optimizationService->OnAssignmentsReady.Subscribe([this] { ApplyExperiment(); })) {}

void FortuneWheelService::Clear() {
    EndTasks();
    EndWheelCredit();
    _userDataTcs.reset();
    _purchaseTcs.reset();
    _fortuneWheelPurchaseEvent = nullptr;
    _isFetched = false;
    _fortuneWheelUserData->Clear();
    _updater.Cancel();
}

engine::Task<FortuneWheelService::Failure> FortuneWheelService::OutcomeOf(std::shared_ptr<QueueableEvent> event) {
    const engine::TaskSource<Failure> outcome;
    const auto onSucceeded = event->OnSucceeded.Subscribe([outcome] { outcome.SetResult(nullptr); });
    const auto onFailed = event->OnFailed.Subscribe([outcome](const Error& error) { outcome.SetResult(error.Copy()); });
    co_return co_await outcome.Task();
}

engine::Task<FortuneWheelService::Failure> FortuneWheelService::Execute(const std::shared_ptr<QueueableEvent>& event) {
    const auto outcome = OutcomeOf(event);
    event->Execute();
    return outcome;
}

// --- the wheels

const FortuneWheelData::Wheels& FortuneWheelService::WheelsOf(WheelType type) const {
    return type == WheelType::Free ? _fortuneWheelData->FreeWheels : _fortuneWheelData->SuperWheels;
}

int FortuneWheelService::GetUserSegment(WheelType type) const {
    const auto& wheels = WheelsOf(type);
    const auto own =
        std::ranges::find_if(wheels, [&](const auto& each) { return each->HoldsChips(_userModel->Chips); });
    return own == wheels.end() ? 0 : static_cast<int>(own - wheels.begin());
}

std::shared_ptr<Wheel> FortuneWheelService::GetWheel(WheelType type, int segment) const {
    const auto& wheels = WheelsOf(type);
    const auto found = std::ranges::find(wheels, segment, &Wheel::Segment);
    return found == wheels.end() ? nullptr : *found;
}

std::vector<std::shared_ptr<Wheel>> FortuneWheelService::GetAvailableWheels() const {
    const auto &freeWheels = WheelsOf(WheelType::Free), &superWheels = WheelsOf(WheelType::Super);
    std::vector<std::shared_ptr<Wheel>> wheels;
    if (_fortuneWheelUserData->AdData && !freeWheels.empty()) {
        const auto& own = freeWheels[GetUserSegment(WheelType::Free)];
        std::string funnelId;
        if (own->HoldsChips(_userModel->Chips) && _rewardedAdService->IsRewardedAdAvailable(funnelId))
            wheels.push_back(own);
    }
    if (_fortuneWheelUserData->IsSuperWheelActive())
        for (const int place : _fortuneWheelUserData->ActiveWheels)
            if (place >= 0 && place < std::ssize(superWheels)) wheels.push_back(superWheels[place]);
    std::erase_if(wheels, [](const auto& wheel) { return !HasSoundSlots(*wheel); });
    return wheels;
}

const WheelSlotData* FortuneWheelService::PrizeOf(const ClaimableWheel& spin) const {
    const auto wheel = GetWheel(spin.Type, spin.Segment);
    if (!wheel || !HasSoundSlots(*wheel) || spin.WinningIndex < 0 || spin.WinningIndex >= std::ssize(wheel->Slots))
        return nullptr;
    return &wheel->Slots[spin.WinningIndex];
}

std::vector<ClaimableWheel> FortuneWheelService::GetClaimableWheels() const {
    auto spins = _fortuneWheelUserData->UnclaimedWheels;
    std::erase_if(spins, [this](const ClaimableWheel& spin) { return !PrizeOf(spin); });
    return spins;
}

bool FortuneWheelService::IsAnyWheelAvailable() const {
    return !GetAvailableWheels().empty() || !GetClaimableWheels().empty();
}

std::int64_t FortuneWheelService::GetRewardValue() const {
    if (_fortuneWheelUserData->UnclaimedWheels.empty()) return 0;
    ClaimableWheel spin = _fortuneWheelUserData->UnclaimedWheels.front();
    spin.Type = WheelType::Free;
    const WheelSlotData* prize = PrizeOf(spin);
    return prize ? prize->PrizeAmount : 0;
}

void FortuneWheelService::ApplyExperiment() {
    if (SuperWheelPriceType(*_optimizationService) != PriceType::InApp) return;
    for (const auto& wheel : _fortuneWheelData->SuperWheels) wheel->PriceType = PriceType::InApp;
}

// --- the player's state

std::int64_t FortuneWheelService::SuperWheelRemainingTime() const {
    return _isFetched ? WholeSecondsUntil(_fortuneWheelUserData->SuperWheelEndDate) : RemainingTimeBeforeFetch;
}

std::string FortuneWheelService::GetCampaignId() const {
    return std::to_string(_fortuneWheelUserData->SuperWheelStartDate.Ticks() / engine::TimeSpan::TicksPerSecond);
}

engine::Task<bool> FortuneWheelService::EnsureFetched() {
    if (_isFetched) co_return true;
    const UserDataResult result = co_await GetFreshUserData();
    co_return !result.Error;
}

engine::Task<bool> FortuneWheelService::IsFreeWheelAvailable() {
    const bool isKnown = co_await EnsureFetched();
    co_return isKnown && _fortuneWheelUserData->AdData.has_value();
}

engine::Task<bool> FortuneWheelService::IsSuperWheelAvailable() {
    const bool isKnown = co_await EnsureFetched();
    co_return isKnown && _fortuneWheelUserData->IsSuperWheelActive();
}

engine::Task<FortuneWheelService::UserDataResult> FortuneWheelService::GetFreshUserData() {
    if (_userDataTcs) return _userDataTcs->Task();
    const auto task = _userDataTcs.emplace().Task();
    static_cast<void>(Refresh());
    return task;
}

// The answer is kept aside until the wheels that it speaks of are there, and is dropped when the player has left.
engine::Task<> FortuneWheelService::Refresh() {
    const auto answer = std::make_shared<FortuneWheelUserData>();
    Failure failure = co_await Execute(std::make_shared<FortuneWheelUserEvent>(_serviceLocator, answer));
    if (!failure) {
        if (!answer->Checksum.empty() && answer->Checksum != _fortuneWheelData->Checksum) {
            failure = co_await Execute(std::make_shared<FortuneWheelEvent>(_serviceLocator, _fortuneWheelData));
            if (!failure) _prefs->SetData(Constants::FortuneWheelDataChecksumKey, _fortuneWheelData);
            ApplyExperiment();
        }
        _isFetched = true;
        static_cast<FortuneWheelUserState&>(*_fortuneWheelUserData) = *answer;
        _fortuneWheelUserData->OnDataUpdated.RaiseGuarded();
    }
    // The slot is cleared first: whoever hears of the end may ask again at once.
    if (const auto source = std::exchange(_userDataTcs, std::nullopt))
        source->SetResult(failure ? UserDataResult(*failure) : UserDataResult(_fortuneWheelUserData));
}

void FortuneWheelService::OnUserDataUpdated() {
    Logger::Info("FortuneWheelService OnUserDataUpdated");
    OnUserWheelDataUpdated.RaiseGuarded();
    const std::int64_t untilChange = _fortuneWheelUserData->IsSuperWheelActive()
                                         ? SuperWheelRemainingTime()
                                         : WholeSecondsUntil(_fortuneWheelUserData->SuperWheelStartDate);
    const std::int64_t delay = untilChange > 0 ? untilChange + 1 : PollingSeconds;
    _updater = _timingManager->SetDelayed(engine::TimeSpan(delay * engine::TimeSpan::TicksPerSecond),
                                          [this] { static_cast<void>(RefreshAndTell()); });
}

engine::Task<> FortuneWheelService::RefreshAndTell() {
    const UserDataResult result = co_await GetFreshUserData();
    if (!result.Error) OnUserWheelDataUpdated.RaiseGuarded();
}

// --- the prize

engine::Task<bool> FortuneWheelService::ClaimWheel(std::int64_t wheelId, bool isDouble) {
    auto& spins = _fortuneWheelUserData->UnclaimedWheels;
    const auto spin = std::ranges::find(spins, wheelId, &ClaimableWheel::Id);
    const WheelSlotData* prize = spin == spins.end() ? nullptr : PrizeOf(*spin);
    const auto claim = Execute(std::make_shared<FortuneWheelClaimEvent>(_serviceLocator, wheelId, isDouble));
    // The event awaits chips, which would never come.
    if (prize && prize->PrizeType == PrizeType::Diamond && !claim.IsDone())
        _postPurchaseData->PurchaseType = PostPurchaseData::PurchaseCurrency::Diamond;

    const Failure failure = co_await claim;
    if (!failure) std::erase_if(spins, [&](const ClaimableWheel& each) { return each.Id == wheelId; });
    // After a failure too: when only the answer was lost, the spin must not be offered again.
    const UserDataResult refresh = co_await GetFreshUserData();
    co_return !failure && !refresh.Error;
}

}    // namespace Tessaro
