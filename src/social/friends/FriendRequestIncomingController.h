#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/async/task.h"
#include "engine/base/event.h"
#include "social/friends/IFriendRequestIncomingPopupView.h"
#include "social/models/FriendModel.h"

namespace Tessaro {

struct IFriendsManager;
struct ILocalTrackingService;
struct IRequestService;
struct ITrackService;
class UserModel;

struct IFriendRequestIncomingController : IDisposable {};

// Shows the friend requests of other players one at a time, and sends the answers. Make it with std::make_shared.
class FriendRequestIncomingController : public IFriendRequestIncomingController,
                                        public IFriendRequestIncomingListener,
                                        public std::enable_shared_from_this<FriendRequestIncomingController> {
public:
    FriendRequestIncomingController(IServiceLocator& locator, bool isInGame);
    void OnButtonPressed(bool isAccepted) override;
    void Dispose() override;

private:
    using View = engine::Ref<IFriendRequestIncomingPopupView>;
    using ViewTaker = std::function<void(const View&)>;

    static engine::Task<> AwaitView(engine::Task<View> request, std::weak_ptr<ViewTaker> taker);
    void OnViewArrived(const View& view);
    void ShowNextRequest();
    void EndRequest();
    void Track(const char* counter, const char* answer, const std::string& uid) const;

    const std::shared_ptr<IFriendsManager> _friendsManager;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<UserModel> _userModel;
    View _view;
    std::shared_ptr<FriendModel> _request;    // the one to answer; the others wait in the model
    std::shared_ptr<ViewTaker> _viewTaker;    // null once no view is wanted
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
