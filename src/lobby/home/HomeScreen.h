#pragma once
#include <memory>
#include <utility>

#include "analytics/game/AnalyticsEvent.h"
#include "lobby/home/IMainView.h"
#include "shell/contexts/IContext.h"
#include "shell/screens/BasicPopupModel.h"

namespace Tessaro {

struct ITrackService;
class UserModel;

// What the parts of the home screen's controller share: the view, the ways to the player and the analytics, and their
// subscriptions, which end together.
class HomeScreen {
public:
    HomeScreen(IServiceLocator& locator, IContext* context);

    const std::shared_ptr<IServiceLocator> Locator;
    const ContextLink Context;
    const std::shared_ptr<UserModel> User;
    engine::Ref<IMainView> View;    // null until it is loaded

    void Track(AnalyticsEvent event) const;    // adds UserModel::Genus
    void TrackClick(const char* button) const;
    void ShowPopup(const BasicPopupModel::Builder& popup) const;
    void CloseSideScreens() const;

    template <class Event> void Listen(Event& event, typename Event::Handler handler) {
        _subscriptions.Add(event, std::move(handler));
    }
    void StopListening() { _subscriptions.Clear(); }

private:
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
