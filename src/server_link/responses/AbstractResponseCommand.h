#pragma once
#include "engine/json/json.h"
#include "server_link/responses/IResponse.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// False, and a line in the log, when it can't be read.
bool ReadResponse(const std::string& message, const engine::JsonType& type, void* response);

// Base of whatever applies one kind of message. The constructor takes the locator and fetches the models from there.
template <class T>
class AbstractResponseCommand : public IResponseCommand {
public:
    static constexpr int Success = 0;

    std::shared_ptr<IResponse> ExecuteCommand(const std::string& message) final {
        const auto response = std::make_shared<T>();
        if (!ReadResponse(message, engine::JsonTypeOf<T>(), response.get())) {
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
};

}  // namespace Tessaro
