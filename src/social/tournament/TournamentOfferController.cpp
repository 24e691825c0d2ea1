#include "social/tournament/TournamentOfferController.h"

#include <algorithm>
#include <utility>

#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimerManager.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/TournamentInfoModel.h"
#include "social/tournament/TournamentMessages.h"
#include "store/billing/IBillingService.h"
#include "store/models/PostPurchaseData.h"

namespace Tessaro {

using Constants::Tournament::OfferTimer;
using Constants::Tournament::OfferTimerKey;

TournamentOfferController::TournamentOfferController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(
          locator, context,
          {ViewName::TournamentOfferView, Constants::AutoViewPriority::TournamentOffer, ViewLayer::Middle})
    , _userModel(locator.Require<UserModel>())
    , _tournamentOffersModel(locator.Require<TournamentOffersModel>())
    , _tournamentInfoModel(locator.Require<TournamentInfoModel>())
    , _timerManager(locator.Require<ITimerManager>())
    , _loadingController(locator.Require<ILoadingController>())
    , _billing(locator.Require<IBillingService>())
    , _shortagePopups(locator, context)
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _timingManager(locator.Require<ITimingManager>())
    , _requestService(locator.Require<IRequestService>())
    , _errorModel(locator.Require<KovelaErrorModel>())
    , _tracker(locator)
    , _question(locator.Require<IBasicPopupManager>()) {
    const auto onLineLost = [this] {
        EndCountdown();
        _onGivenUp.Clear();
    };
    _onLineLost =
        locator.Require<IRemoteLayer>()->RegisterForConnectionState({.Disconnected = onLineLost}).Disconnected;
}

TournamentOfferController::~TournamentOfferController() {
    if (_onOffersCleared) _timerManager->Kill(OfferTimerKey);    // without a Dispose the countdown would go on
}

void TournamentOfferController::Dispose() {
    AutoDisplayController::Dispose();
    _runLostNotice.Cancel();
    _onGivenUp.Clear();
    _onStateSet.Cancel();
}

bool TournamentOfferController::IsPreconditionsSatisfied() const {
    return HasOffers() && AutoDisplayController::IsPreconditionsSatisfied();
}

void TournamentOfferController::OnViewLoaded() {
    _onStateSet = _userModel->OnActiveTournamentStateSet.Subscribe([this] { OnFirstStateSet(); });
    _onOffersCleared =
        _tournamentOffersModel->OnOffersCleared.Subscribe([this] { Context->Close<ITournamentOfferController>(); });
    WhileLoaded(_postPurchaseData->OnPostPurchase, [this](auto, std::int64_t chips) { OnCredited(chips); });
    // If an earlier verification got no answer, its credit came without OnPostPurchase, and may be in the balance now.
    WhileLoaded(_billing->OnItemPurchased, [this](const std::string&) { OnCredited(0); });
    WhileLoaded(_tournamentOffersModel->OnOfferRefused, [this] { OnRefused(); });
    if (!HasOffers()) return Context->Close<ITournamentOfferController>();
    FillOffers();
    StartCountdown();
}

void TournamentOfferController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    _tracker.TrackRun("retry", "seen");
}

// Who comes back from the store without having bought anything no longer wants the heart.
void TournamentOfferController::Focus() {
    if (!IsBuying()) _chosenOffer.reset();
}

void TournamentOfferController::OnViewUnloadStarted() {
    EndCountdown();
    _question.End();
    _awaitedAnswer.Cancel();
    _onOffersCleared.Cancel();
    _chosenOffer.reset();
}

bool TournamentOfferController::HasOffers() const { return !_tournamentOffersModel->GetOffers().empty(); }

void TournamentOfferController::FillOffers() {
    const auto& offers = _tournamentOffersModel->GetOffers();
    if (offers.size() == 1) {
        _popupView->SetSingleOffer(offers[0]);
        _popupView->HideMultipleOffer();
        return Logger::Info("Tournament Offer Received : Single Offer");
    }
    const auto isSingle = [](const TournamentOfferModel& offer) { return offer.LifeCount == 1; };
    const auto single = std::ranges::find_if(offers, isSingle), multiple = std::ranges::find_if_not(offers, isSingle);
    const bool hasBothKinds = single != offers.end() && multiple != offers.end();
    _popupView->SetSingleOffer(hasBothKinds ? *single : offers[0]);
    _popupView->SetMultipleOffer(hasBothKinds ? *multiple : offers[1]);
    Logger::Info("Tournament Offer Received : Double Offer");
}

// It may have opened below the club's rules, to which the popup before it led.
void TournamentOfferController::StartCountdown() {
    constexpr double untilNextLook = 0.1;
    _popupView->SetTimer(OfferTimer);
    if (const IContext* context = Context; context && !context->IsInFront(*this)) {
        _timeUp =
            _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(untilNextLook), [this] { StartCountdown(); });
        return;
    }
    const auto onTick = [this](std::int64_t remaining) { _popupView->UpdateTimer(remaining); };
    const auto onFinished = [this] { OnTimeUp(); };
    _timerManager->StartTimer(std::make_shared<TimeData>(OfferTimerKey, OfferTimer, onTick, onFinished));
}

// Ends the countdown without its callback, which would give up the offers. After a reconnect they come again.
void TournamentOfferController::EndCountdown() {
    _timerManager->Kill(OfferTimerKey);
    _timeUp.Cancel();
}

// Who is paying for a heart gets it, however long that takes.
void TournamentOfferController::OnTimeUp() {
    if (!IsBuying()) return GiveUp();
    _timeUp = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(1), [this] { OnTimeUp(); });
}

// A purchase holds the overlay while the payment sheet is open, then it is verified, and then its credit is awaited.
bool TournamentOfferController::IsBuying() const {
    return _awaitedAnswer.IsActive() || _loadingController->IsActive() || _billing->IsVerifying() ||
           _postPurchaseData->PurchaseType() != PostPurchaseData::PurchaseCurrency::None;
}

// --- buying

void TournamentOfferController::OnPurchaseOfferPressed(const TournamentOfferModel& offer) {
    if (_awaitedAnswer.IsActive()) return;
    Logger::Info("Selected Tournament offer: {0}", offer.ToString());
    _chosenOffer = offer;
    if (CanPay(offer)) Accept();
    else OfferStore(offer);
}

// The user model has new diamonds at once, but new chips only when their coins have flown.
bool TournamentOfferController::CanPay(const TournamentOfferModel& offer, std::int64_t newChips) const {
    return (offer.PaymentType == PaymentType::Chip && _userModel->Chips + newChips >= offer.Price) ||
           (offer.PaymentType == PaymentType::Diamond && _userModel->Diamonds >= offer.Price);
}

void TournamentOfferController::OnCredited(std::int64_t newChips) {
    if (_chosenOffer && CanPay(*_chosenOffer, newChips)) Accept();
}

// The wait for the answer is long enough for a silent line to be noticed first. A credit that comes later must not buy
// a second heart.
void TournamentOfferController::Accept() {
    constexpr double secondsToAnswer = 12;
    const int hearts = std::exchange(_chosenOffer, std::nullopt)->LifeCount;
    _question.End();
    _awaitedAnswer = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(secondsToAnswer), [] {});
    _requestService->SendTournamentOfferUserReaction(hearts, /*rejectedByUser=*/false, _tournamentInfoModel->RoomId);
}

// The diamonds or chips may have been spent on another device.
void TournamentOfferController::OnRefused() {
    _awaitedAnswer.Cancel();
    _chosenOffer.reset();
    _requestService->SendUserRefreshChips();
    _question.Show(TournamentMessages::Notice(""));
}

void TournamentOfferController::OfferStore(const TournamentOfferModel& offer) {
    _tracker.TrackRun("retry", "not_enough:" + std::to_string(offer.LifeCount));
    const auto& run = _userModel->ActiveTournamentState();
    const std::string reason = "tournament_" + LowerCaseName(run ? run->Type() : TournamentType::Silver) + "_retry";
    const bool isForDiamonds = offer.PaymentType == PaymentType::Diamond;
    const std::int64_t balance = isForDiamonds ? _userModel->Diamonds : _userModel->Chips;
    const Shortage shortage{.Currency = offer.PaymentType, .Reason = reason, .MissingAmount = offer.Price - balance};
    const char* message = isForDiamonds ? "tournament_offer_not_enough_diamonds" : "tournament_offer_not_enough_chips";
    const auto dropOffer = [this] { _chosenOffer.reset(); };
    _question.Show(_shortagePopups.Make(shortage, Util::Localized(message), dropOffer).WithUniqueId(message).Build());
    if (_shortagePopups.LeadToStore()) Logger::Info("Tournament Offer Not Enough to Buy, Redirecting to Store Page");
}

// --- giving up

void TournamentOfferController::OnCancelButtonPressed() {
    if (_awaitedAnswer.IsActive()) return;
    _question.Show(TournamentMessages::LastChance([this] {
        _tracker.TrackRun("retry", "reject");
        GiveUp();
    }));
}

void TournamentOfferController::GiveUp() {
    if (!HasOffers()) return;
    _tracker.TrackRunLost();
    Logger::Info("Tournament Offer Cancelled!");
    _tournamentOffersModel->Clear();
    _onGivenUp.Add(_tournamentOffersModel->OnOffersCleared, [this] { OnGivenUp(); });
    _onGivenUp.Add(_tournamentOffersModel->OnOfferRefused, [this] { OnGivenUp(); });
    _requestService->SendTournamentOfferUserReaction(0, /*rejectedByUser=*/true, _tournamentInfoModel->RoomId);
}

// The server has answered, which clears the offers once more. A heart accepted before may have come after all.
void TournamentOfferController::OnGivenUp() {
    _onGivenUp.Clear();
    _runLostNotice = _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(1), [this] {
        const auto& run = _userModel->ActiveTournamentState();
        if (!run || run->RemainingLifeCount == 0)
            _errorModel->SetTournamentClientError(TournamentClientsError::TournamentOffer);
    });
}

void TournamentOfferController::OnFirstStateSet() {
    _onStateSet.Cancel();
    const auto run = _userModel->ActiveTournamentState();
    if (run && run->IsCompleted) _userModel->SetActiveTournamentState(nullptr);
}

}    // namespace Tessaro
