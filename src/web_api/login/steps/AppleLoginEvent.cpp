#include "web_api/login/steps/AppleLoginEvent.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

void AppleLoginEvent::Execute() try {
    Logger::Info("[AppleLoginEvent] Apple Login Started");
    const auto onSuccess = [this] {
        Logger::Info("[AppleLoginEvent] Apple Login Completed");
        OnEventSucceeded();
    };
    const auto onError = [this](const Error& error) {
        Logger::Info("[AppleLoginEvent OnError] {0}", error.ErrorMessage());
        OnEventFailed(error);
    };
    _appleLoginService->Login(WhileHere(onSuccess), WhileHere(onError));
} catch (const std::exception& error) { OnEventFailed(Error(ErrorType::Default, error.what())); }

}    // namespace Tessaro
