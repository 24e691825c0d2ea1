#include "app/contexts/TransitionManager.h"

#include "engine/base/errors.h"
#include "engine/device/application.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/screens/ITransitionController.h"

namespace Tessaro {

using enum ContextInitializerType;

void TransitionManager::Initialize(MasterServiceLocator& masterServiceLocator, ContextMakers contextMakers) {
    _masterServiceLocator = &masterServiceLocator;
    _contextMakers = std::move(contextMakers);
    const ContextServiceLocator services(Master, masterServiceLocator);
    _transitionController = services.Require<ITransitionController>();
    _userModel = services.Require<UserModel>();
}

void TransitionManager::Switch(ContextInitializerType type) {
    if (_contextMakers.contains(type)) engine::ReportIfFails(Run(type, ++_switches));
}

engine::Task<> TransitionManager::Run(ContextInitializerType type, int number) {
    bool isShown = false;
    std::string reason;
    try {
        co_await ChangeContext(type, number, isShown);
        co_return;
    } catch (...) {
        const engine::ErrorDetails error = engine::Describe(std::current_exception());
        reason = error.message;
        Logger::Error("[TransitionManager]::Switch {0} failed: {1}\n{2}", engine::EnumName(type), reason, error.trace);
    }
    if (number != _switches) co_return;
    _reached = number;
    if (type == Login) {
        if (isShown) UncoverScreen();
        else engine::application.Fail(reason);    // the login screen was the last resort
    } else {
        const ContextServiceLocator services(Master, *_masterServiceLocator);
        services.Require<IRemoteLayer>()->Disconnect(true);    // the login needs a new connection
        Switch(Login);
    }
}

engine::Task<> TransitionManager::ChangeContext(ContextInitializerType type, int number, bool& isShown) {
    if (_currentContextServiceLocator) _currentContextServiceLocator->Dispose();
    _currentContextServiceLocator = _contextMakers[type].Initializer->Initialize(*_masterServiceLocator);
    if (type != Login) co_await CoverScreen();
    else
        for (const auto& clearable : _masterServiceLocator->GetAll<IClearable>(Master)) clearable->Clear();
    if (number != _switches) co_return;

    const std::optional<engine::Task<>> showing = StartContext(type, number);
    if (number != _switches) co_return;
    OnContextChanged.RaiseGuarded(*_currentContext);
    if (showing) co_await *showing;
    isShown = true;
    if (number != _switches) co_return;

    UncoverScreen();
    if (number == _switches) OnTransitionCompleted.RaiseGuarded(_userModel->PrevContext, _userModel->CurrentContext);
}

// A newer switch replaces the callback of the curtain. Then this task never ends, and its coroutine is freed.
engine::Task<> TransitionManager::CoverScreen() {
    engine::TaskSource<> covered;
    _transitionController->AnimateOpen([covered] { covered.SetResult(); });
    return covered.Task();
}

void TransitionManager::UncoverScreen() {
    _transitionController->AnimateClose();
    _currentContextServiceLocator->Require<IRemoteLayer>()->Resume();
}

std::optional<engine::Task<>> TransitionManager::StartContext(ContextInitializerType type, int number) {
    _reached = number;
    EndContext();
    _userModel->PrevContext = std::exchange(_userModel->CurrentContext, static_cast<ContextType>(type));
    for (const auto& clearable : _masterServiceLocator->GetAll<IContextClearable>(Master)) clearable->Clear();
    Logger::Info("ContextChanged: PrevContext: {0}, CurrentContext: {1}", engine::EnumName(_userModel->PrevContext),
                 engine::EnumName(_userModel->CurrentContext));

    const std::shared_ptr<IContext> context = _contextMakers[type].MakeContext(_currentContextServiceLocator);
    if (number != _switches) {
        context->Dispose();
        return {};
    }
    _currentContext = context;
    return context->ShowMain();
}

void TransitionManager::EndContext() {
    if (!_currentContext) return;
    const std::shared_ptr<IContext> context = std::exchange(_currentContext, nullptr);
    context->Dispose();
    engine::ReportIfFails(KeepForThisFrame(context));
}

// A controller of the old context may have called Switch, and is still running when this call returns.
engine::Task<> TransitionManager::KeepForThisFrame(std::shared_ptr<IContext>) { co_await engine::Later(); }

}    // namespace Tessaro
