#pragma once
#include "engine/json/json.h"
#include "server_link/responses/IResponse.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

void ReportUnreadable(const std::string& message, const std::exception& error);    // call it in the catch block

// Base of commands that read one kind of message into a T and apply it. Those that need models derive from
// ResponseCommandFor. T may have a `Check()` that throws for impossible values: the message then counts as unreadable.
template <class T> class AbstractResponseCommand : public IResponseCommand {
public:
    static constexpr int Success = 0;

    std::shared_ptr<IResponse> ExecuteCommand(const std::string& message) final {
        const auto response = ParseResponseData(message);
        if (!response) {
            ProcessError();
            return nullptr;
        }
        response->IsSuccess = IsValid(*response);
        ExecuteCommand(*response);
        return response;
    }

protected:
    virtual void ExecuteCommand(const T& response) = 0;    // also for answers that carry an error code
    virtual bool IsValid(const T&) const { return true; }
    virtual void ProcessError() {}    // the message can't be read: tell whoever waits, and leave the models alone

private:
    static std::shared_ptr<T> ParseResponseData(const std::string& message) try {
        const auto response = std::make_shared<T>();
        engine::ReadJson(message, engine::JsonTypeOf<T>(), response.get());
        if constexpr (requires { response->Check(); }) response->Check();
        return response;
    } catch (const std::exception& error) {
        ReportUnreadable(message, error);
        return nullptr;
    }
};

}    // namespace Tessaro
