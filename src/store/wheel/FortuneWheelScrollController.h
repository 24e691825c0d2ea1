#pragma once
#include <memory>
#include <string>
#include <vector>

#include "ads/game/VideoRequest.h"
#include "shell/screens/AutoDisplayController.h"
#include "store/StoreScreens.h"
#include "store/wheel/FortuneWheelTracker.h"
#include "store/wheel/IFortuneWheelViews.h"

namespace Tessaro {

struct IAudioController;
struct KovelaErrorModel;

// The wheels' popup: the list of those on offer, or the page of a paid spin until its prize is claimed.
class FortuneWheelScrollController : public AutoDisplayController<IFortuneWheelScrollView, IFortuneWheelScrollListener>,
                                     public IFortuneWheelScrollController,
                                     public IBackButtonClickable {
public:
    FortuneWheelScrollController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    bool ComesUnasked() const override { return false; }    // no delay for presses: the wheels have their own
    void OnClosePressed() override { Close(); }
    void OnAndroidBack() override;    // only the list has a close button
    void OnSwiped(int startIndex, int endIndex) override;

private:
    void OnRequestDisplaySucceed() override { LoadPopup(); }    // skips the preconditions, which would show a message
    void OnViewLoaded() override;
    void OnViewShown() override;    // doesn't call the base's, which reports a page to the analytics
    void OnViewUnloadStarted() override;
    void Close();

    // What the list tells the player of a wheel.
    struct Offer {
        std::shared_ptr<Tessaro::Wheel> Wheel;
        std::string Price;
        bool IsDoublePrized;
        bool operator==(const Offer&) const = default;
    };
    using Offers = std::vector<Offer>;

    void ShowContent();
    Offers CurrentOffers() const;
    int ShowList(Offers offers);    // returns the shown index
    void FollowWheels();
    int InitialIndex() const;
    void ShowClaimableWheel(const std::string& source);

    void OnPurchaseClicked(WheelType type, int segment);
    bool LacksDiamondsFor(const Wheel& wheel) const;
    engine::Task<> Purchase(std::shared_ptr<Wheel> wheel);

    void OnSpinPressed(WheelType type, int segment);
    engine::Task<> OnClaimWheel(std::int64_t claimId, bool isDoublePrize);

    const std::shared_ptr<IFortuneWheelService> _service;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<KovelaErrorModel> _errorModel;
    const std::shared_ptr<ProductsData> _productsData;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IAudioController> _audioController;
    FortuneWheelTracker _tracker;
    VideoRequest _videoRequest;

    Offers _shown;           // empty while the page of a spin is open
    bool _isBusy = false;    // with a purchase or a claim
    LoadingHold _busyHold;
};

}    // namespace Tessaro
