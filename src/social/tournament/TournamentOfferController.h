#pragma once
#include <optional>

#include "engine/motion/tween.h"
#include "shell/screens/AutoDisplayController.h"
#include "shell/screens/HeldMessage.h"
#include "social/SocialScreens.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/TournamentTracker.h"
#include "store/Shortage.h"

namespace Tessaro {

class PostPurchaseData;
struct IBillingService;
struct IRequestService;
struct ITimerManager;
struct ITimingManager;
struct KovelaErrorModel;

// More hearts for a price, for a minute. Bought or given up, it closes when the offers are cleared.
class TournamentOfferController : public AutoDisplayController<ITournamentOfferView, ITournamentOfferListener>,
                                  public ITournamentOfferController,
                                  public IBackButtonClickable {
public:
    TournamentOfferController(IServiceLocator& locator, IContext* context);
    ~TournamentOfferController() override;

    bool IsPreconditionsSatisfied() const override;
    void OnPurchaseOfferPressed(const TournamentOfferModel& offer) override;
    void OnCancelButtonPressed() override;
    void OnAndroidBack() override { OnCancelButtonPressed(); }
    void Focus() override;
    void Dispose() override;

protected:
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override;
    void OnViewShown() override;

private:
    bool HasOffers() const;
    void FillOffers();
    void StartCountdown();
    void EndCountdown();
    void OnTimeUp();
    bool IsBuying() const;
    bool CanPay(const TournamentOfferModel& offer, std::int64_t newChips = 0) const;
    void OnCredited(std::int64_t newChips);
    void Accept();
    void OnRefused();
    void OfferStore(const TournamentOfferModel& offer);
    void GiveUp();
    void OnGivenUp();
    void OnFirstStateSet();

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<TournamentOffersModel> _tournamentOffersModel;
    const std::shared_ptr<TournamentInfoModel> _tournamentInfoModel;
    const std::shared_ptr<ITimerManager> _timerManager;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<IBillingService> _billing;
    const ShortagePopups _shortagePopups;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<KovelaErrorModel> _errorModel;
    const TournamentTracker _tracker;
    std::optional<TournamentOfferModel> _chosenOffer;    // the next credit that pays for it buys it

    HeldMessage _question;    // about the offers: it ends with them
    engine::DelayedCall _timeUp;
    engine::DelayedCall _awaitedAnswer;    // runs while an accepted offer has no answer: nothing else is sent then
    engine::Subscription _onOffersCleared;
    // The notice that the run is lost comes after the popup has closed, so these outlast the view.
    engine::DelayedCall _runLostNotice;
    engine::Subscriptions _onGivenUp;
    engine::Subscription _onStateSet;
    engine::Subscription _onLineLost;
};

}    // namespace Tessaro
