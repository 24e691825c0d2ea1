#pragma once
#include <memory>
#include <vector>

#include "engine/async/callback_owner.h"
#include "engine/motion/tween.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/contexts/IContext.h"
#include "shell/screens/BasicPopupModel.h"

namespace Tessaro {

struct IApplicationEventHandler;
struct ILoadingController;
struct ITimingManager;
struct ITransitionController;
class UserModel;

// Base of the Login, Menu and Game contexts. It holds the controllers, one for each type, and the open ones as a stack;
// it hands the back key to the one in front, and reacts to a lost or slow connection. Make it with std::make_shared.
class BaseContext : public IContext, public engine::TaskOwner, public engine::CallbackOwner<BaseContext> {
public:
    using IContext::Close, IContext::IsOpen, IContext::Open, IContext::OpenOrClose, IContext::ReplaceTopControllerWith;
    void Dispose() override;
    void OnViewFailed(const IController& controller) override;
    bool IsInFront(const IController& controller) const override;

protected:
    explicit BaseContext(std::shared_ptr<IServiceLocator> serviceLocator);

    // Replaces an earlier controller of type T, which may be an interface.
    template <class T, class Controller> void Add(const std::shared_ptr<Controller>& controller) {
        static_assert(std::is_base_of_v<T, Controller>);
        AddController(typeid(T), controller);
    }
    template <class T, class Key = T, class... Arguments> std::shared_ptr<T> Make(Arguments&&... arguments) {
        const auto controller = std::make_shared<T>(*ServiceLocator, this, std::forward<Arguments>(arguments)...);
        Add<Key>(controller);
        return controller;
    }
    template <class T> std::shared_ptr<T> TryGet() const { return std::dynamic_pointer_cast<T>(Find(typeid(T))); }
    template <class T> std::shared_ptr<T> Get() const {    // logs when there is none
        return std::dynamic_pointer_cast<T>(FindOrLog(typeid(T), "Get"));
    }

    // For the main screen, which is shown already: this only puts it on the stack.
    template <class T> void OpenShown() { PutOnStack(Find(typeid(T))); }

    // Open popups, and open controllers that take the back key, stay above the screens that openScreens opens.
    void OpenBelowPopups(const std::function<void()>& openScreens);
    bool IsLoadingScreens() const;    // popups that wait for their turn don't count

    bool IsDisposed() const { return _isDisposed; }    // check it after every co_await

    virtual void OnConnected();
    virtual void OnDisconnected();
    virtual void OnConnectionFailed();
    virtual void OnSlowConnection();
    virtual void OnContextBack();    // the back key, when no open controller takes it

    bool IsOpen(const ControllerType& type) const override;
    void Open(const ControllerType& type) override;
    bool OpenOrClose(const ControllerType& type) override;
    void ReplaceTopControllerWith(const ControllerType& type) override;
    void Close(const ControllerType& type) override;

    const std::shared_ptr<IServiceLocator> ServiceLocator;

private:
    using Controller = std::shared_ptr<IController>;

    void AddController(std::type_index type, Controller controller);
    Controller Find(std::type_index type) const;
    Controller FindOrLog(std::type_index type, const char* action) const;
    void OpenController(const Controller& controller);
    void PutOnStack(const Controller& controller);
    engine::Task<> ShowOrClose(Controller controller, std::function<void()> callback);
    void CloseUnshown(Controller controller);
    void CloseController(const Controller& controller);
    void TakeOffStack(const Controller& controller);
    bool IsBeingLeft() const;
    void CoverScreen(std::function<void()> action);
    bool TakesBackKey(const Controller& controller) const;
    void OnAndroidBack();
    void OnApplicationBack(float secondsAway);
    void CloseOldNotices();    // the notices that make no sense after a long time in the background
    bool IsPlayerBanned() const;
    void OnSecondClient();
    void TellOfLostSeat();
    BasicPopupButton ReconnectButton();
    void Reconnect();

    const std::shared_ptr<ITransitionController> _transitionController;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IApplicationEventHandler> _applicationEventHandler;
    std::vector<std::pair<std::type_index, Controller>> _controllers;    // as they were registered
    std::vector<Controller> _activeControllers;                          // the top one first
    bool _isDisposed = false;
    const std::shared_ptr<bool> _isReconnectFlow = std::make_shared<bool>();    // the login may outlive this

    engine::DelayedCall _disconnectionNotice;
    engine::Subscriptions _subscriptions;
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}    // namespace Tessaro
