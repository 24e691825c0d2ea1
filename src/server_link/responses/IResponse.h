#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace engine {
class JsonFields;
}

namespace Tessaro {

// Base of the records of server messages. Their own Describe calls this one first.
struct IResponse {
    virtual ~IResponse() = default;
    int Command = 0;
    int ErrorCode = 0;    // 0 is success
    bool IsSuccess = false;

    void Describe(engine::JsonFields& fields, std::string_view errorCode = "error_code");
};

// Reads one kind of message into the models. Returns null for an unreadable message.
struct IResponseCommand {
    virtual ~IResponseCommand() = default;
    virtual std::shared_ptr<IResponse> ExecuteCommand(const std::string& message) = 0;
};

}    // namespace Tessaro
