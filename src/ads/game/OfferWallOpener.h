#pragma once
#include <functional>
#include <memory>

#include "ads/game/ITapJoyService.h"
#include "engine/motion/tween.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

// Opens an offer wall for a screen: covers the screen, connects if need be, shows the wall and counts how it went. The
// SDK may never answer, so it gives up after a while. Keep it as a member; its callbacks end with it.
class OfferWallOpener {
public:
    static constexpr double TimeoutSeconds = 10;
    struct Request {
        PlacementType Placement = PlacementType::None;
        bool IsParentPath = true;                 // the analytics name the page below the open one
        std::function<void()> OnNotShown = {};    // the service refused to show it
        std::function<void()> OnDismissed = {};
    };

    explicit OfferWallOpener(IServiceLocator& locator);
    OfferWallOpener(const OfferWallOpener&) = delete;
    ~OfferWallOpener();

    void Open(Request request);

private:
    void ShowWall();
    void OnShown(const Request& request, bool shown, int statusCode);
    void GiveUp();
    void EndWait();

    const std::shared_ptr<ITapJoyService> _tapJoyService;
    const std::shared_ptr<ILoadingController> _loadingController;
    std::shared_ptr<const Request> _request;    // the service's callbacks hold it weakly
    LoadingHold _hold;                          // covers the screen until the wall is there
    engine::DelayedCall _timeout;
    engine::Subscription _onConnectionSuccess, _onConnectionFailed;
};

}    // namespace Tessaro
