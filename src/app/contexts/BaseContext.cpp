#include "app/contexts/BaseContext.h"

#include <algorithm>
#include <ranges>

#include "engine/base/errors.h"
#include "engine/base/type_name.h"
#include "engine/device/application.h"
#include "engine/render/draw_list.h"
#include "engine/scene/node.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"
#include "shell/screens/BackKey.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/ILoosePopup.h"
#include "shell/screens/IPartOfScreen.h"
#include "shell/screens/ITransitionController.h"
#include "shell/screens/ViewOwner.h"

namespace Tessaro {

BaseContext::BaseContext(std::shared_ptr<IServiceLocator> serviceLocator)
    : ServiceLocator(std::move(serviceLocator))
    , _transitionController(ServiceLocator->Require<ITransitionController>())
    , _basicPopupManager(ServiceLocator->Require<IBasicPopupManager>())
    , _timingManager(ServiceLocator->Require<ITimingManager>())
    , _loadingController(ServiceLocator->Require<ILoadingController>())
    , _userModel(ServiceLocator->Require<UserModel>())
    , _applicationEventHandler(ServiceLocator->Require<IApplicationEventHandler>())
    , _onConnectionState(ServiceLocator->Require<IRemoteLayer>()->RegisterForConnectionState(
          {.Connected = [this] { OnConnected(); },
           .Disconnected = [this] { OnDisconnected(); },
           .ConnectionFailed = [this] { OnConnectionFailed(); },
           .SlowConnection = [this] { OnSlowConnection(); }})) {
    _subscriptions.Add(_userModel->OnSecondClient, [this] { OnSecondClient(); });
    _subscriptions.Add(_applicationEventHandler->AndroidBack, [this] { OnAndroidBack(); });
    _subscriptions.Add(_applicationEventHandler->ApplicationBack,
                       [this](float secondsAway) { OnApplicationBack(secondsAway); });
    const auto transitions = ServiceLocator->Require<ITransitionManager>();
    _subscriptions.Add(transitions->OnContextChanged, [this](IContext&) {
        if (_userModel->IsTakenOver) OnSecondClient();    // the change of context has closed its popup
    });
    _subscriptions.Add(transitions->OnTransitionCompleted, [this](ContextType, ContextType) { TellOfLostSeat(); });
}

void BaseContext::Dispose() {
    for (std::size_t i = 0; i < _controllers.size(); ++i) {
        const Controller controller = _controllers[i].second;
        try {
            controller->Hide();
            controller->Dispose();
        } catch (...) { engine::ReportException(); }    // the other controllers must end as well
    }
    _isDisposed = true;    // the controllers stay until the context is freed: one of them may be on the call stack
    _activeControllers.clear();
    _disconnectionNotice.Cancel();
    _subscriptions.Clear();
    _onConnectionState = {};
}

void BaseContext::AddController(std::type_index type, Controller controller) {
    const auto found = std::ranges::find(_controllers, type, &std::pair<std::type_index, Controller>::first);
    if (found == _controllers.end()) _controllers.emplace_back(type, std::move(controller));
    else found->second = std::move(controller);
}

BaseContext::Controller BaseContext::Find(std::type_index type) const {
    const auto found = std::ranges::find(_controllers, type, &std::pair<std::type_index, Controller>::first);
    return _isDisposed || found == _controllers.end() ? nullptr : found->second;
}

BaseContext::Controller BaseContext::FindOrLog(std::type_index type, const char* action) const {
    Controller controller = Find(type);
    if (!controller)
        Logger::Info("Base Context {0} Action : {1} Controller does not exist in current context...", action,
                     engine::FullTypeName(type));
    return controller;
}

bool BaseContext::IsOpen(const ControllerType& type) const {
    return std::ranges::any_of(_activeControllers,
                               [&](const Controller& controller) { return type.Matches(*controller); });
}

void BaseContext::Open(const ControllerType& type) {
    const Controller controller = FindOrLog(type.Key, "Open");
    if (!controller || IsBeingLeft() || !controller->IsPreconditionsSatisfied()) return;
    if (controller->TriggersTransitionAnimation()) {
        CoverScreen([this, controller] { OpenController(controller); });
    } else {
        controller->Focus();
        OpenController(controller);
    }
}

void BaseContext::OpenController(const Controller& controller) {
    if (controller->ViewLoading()) return;
    PutOnStack(controller);    // before Show, which may open others that have to lie above
    const auto curtain = controller->TriggersTransitionAnimation() ? _transitionController : nullptr;
    engine::ReportIfFails(ShowOrClose(controller, [curtain] {
        if (curtain) curtain->AnimateClose();
    }));
}

void BaseContext::PutOnStack(const Controller& controller) {
    const bool isPart = std::dynamic_pointer_cast<IPartOfScreen>(controller) != nullptr;
    if (!isPart && !_activeControllers.empty()) _activeControllers.front()->UnFocus();
    _activeControllers.insert(isPart ? _activeControllers.end() : _activeControllers.begin(), controller);
    controller->Focus();
    Logger::Info("{0} Controller Opened", engine::ShortTypeName(typeid(*controller)));
}

engine::Task<> BaseContext::ShowOrClose(Controller controller, std::function<void()> callback) {
    try {
        co_await controller->Show(std::move(callback));
        co_return;
    } catch (...) {
        const engine::ErrorDetails error = engine::Describe(std::current_exception());
        Logger::Error("[BaseContext]::Open {0} failed: {1}\n{2}", engine::ShortTypeName(typeid(*controller)),
                      error.message, error.trace);
    }
    CloseUnshown(controller);
}

void BaseContext::OnViewFailed(const IController& controller) {
    const auto open = std::ranges::find(_activeControllers, &controller, &Controller::get);
    if (open != _activeControllers.end()) CloseUnshown(*open);
}

void BaseContext::CloseUnshown(Controller controller) {
    if (controller->TriggersTransitionAnimation()) _transitionController->AnimateClose();
    CloseController(controller);
}

void BaseContext::Close(const ControllerType& type) {
    const Controller controller = FindOrLog(type.Key, "Close");
    if (!controller) return;
    if (!controller->TriggersTransitionAnimation()) return CloseController(controller);
    CoverScreen([this, controller] {
        CloseController(controller);
        _transitionController->AnimateClose();
    });
}

// During a switch this context's services have ended, and a screen that opened now would end with the context.
bool BaseContext::IsBeingLeft() const { return ServiceLocator->Require<ITransitionManager>()->IsSwitching(); }

// The curtain keeps only one callback, and must not lose that of a switch to another context.
void BaseContext::CoverScreen(std::function<void()> action) {
    if (IsBeingLeft()) return;
    _transitionController->AnimateOpen(WhileHere([this, action = std::move(action)] {
        if (!_isDisposed) action();
    }));
}

void BaseContext::CloseController(const Controller& controller) {
    const auto isOfSameClass = [&](const Controller& open) { return typeid(*open) == typeid(*controller); };
    if (std::ranges::none_of(_activeControllers, isOfSameClass)) return;
    TakeOffStack(controller);
    if (!_activeControllers.empty()) _activeControllers.front()->Focus();
    Logger::Info("{0} Controller Closed", engine::ShortTypeName(typeid(*controller)));
}

void BaseContext::TakeOffStack(const Controller& controller) {
    controller->UnFocus();
    controller->Hide();
    if (const auto open = std::ranges::find(_activeControllers, controller); open != _activeControllers.end())
        _activeControllers.erase(open);
}

bool BaseContext::OpenOrClose(const ControllerType& type) {
    const bool opens = !IsOpen(type);
    if (opens) Open(type);
    else Close(type);
    return opens;
}

void BaseContext::ReplaceTopControllerWith(const ControllerType& type) {
    if (!_activeControllers.empty()) {
        const Controller top = _activeControllers.front();
        if (type.Matches(*top)) return;
        TakeOffStack(top);
    }
    Open(type);
}

void BaseContext::OpenBelowPopups(const std::function<void()>& openScreens) {
    const std::vector<Controller> openBefore = _activeControllers;
    openScreens();
    std::ranges::stable_partition(_activeControllers, [&](const Controller& controller) {
        return std::ranges::count(openBefore, controller) &&
               (std::dynamic_pointer_cast<IBackButtonClickable>(controller) ||
                std::dynamic_pointer_cast<IAutoDisplayable>(controller));
    });
}

bool BaseContext::IsLoadingScreens() const {
    return std::ranges::any_of(_activeControllers, [](const Controller& controller) {
        return controller->ViewLoading() && !std::dynamic_pointer_cast<IAutoDisplayable>(controller);
    });
}

// Closing controllers don't take it. Messages and campaigns do, though they are never on the stack.
bool BaseContext::TakesBackKey(const Controller& controller) const {
    if (std::ranges::count(_activeControllers, controller)) return true;
    const bool isOurs = std::ranges::count(_controllers, controller, &std::pair<std::type_index, Controller>::second);
    return !isOurs && std::dynamic_pointer_cast<IBackButtonClickable>(controller);
}

static std::shared_ptr<IController> OwnerOf(const engine::Node& seen) {
    const auto* owner = seen.GetInParents<ViewOwner>();
    return owner ? owner->Controller.lock() : nullptr;
}

// False while the notice of a lost connection is due: it will cover everything in a moment.
bool BaseContext::IsInFront(const IController& controller) const {
    if (_transitionController->GetState() != ITransitionController::State::Closed || _loadingController->IsActive() ||
        _disconnectionNotice.IsActive() || engine::application.IsPaused())
        return false;
    for (const auto& entry : std::views::reverse(engine::drawList.Entries())) {
        const engine::Node& seen = entry.component->GetNode();
        if (seen.GetInParents<ILoosePopup>()) return false;
        const Controller owner = OwnerOf(seen);
        if (owner && TakesBackKey(owner)) return owner.get() == &controller;
    }
    return false;
}

// The key is for what the player sees in front, which needn't be what opened last.
void BaseContext::OnAndroidBack() {
    if (_transitionController->GetState() != ITransitionController::State::Closed)
        return LogIgnoredBackKey("the curtain covers the screen");
    if (_loadingController->IsActive()) return LogIgnoredBackKey("the loading overlay covers the screen");
    for (const auto& entry : std::views::reverse(engine::drawList.Entries())) {
        const engine::Node& seen = entry.component->GetNode();
        if (seen.GetInParents<ILoosePopup>()) return LogBackKeyOfButtonsOnly();
        const Controller controller = OwnerOf(seen);
        if (const auto part = std::dynamic_pointer_cast<IPartOfScreen>(controller)) {
            if (part->ClosePanel()) return;
        } else if (controller && TakesBackKey(controller)) {
            const auto clickable = std::dynamic_pointer_cast<IBackButtonClickable>(controller);
            return clickable ? clickable->OnAndroidBack() : OnContextBack();
        }
    }
    OnContextBack();
}

void BaseContext::OnContextBack() { LogIgnoredBackKey("nothing that is open takes it"); }

}    // namespace Tessaro
