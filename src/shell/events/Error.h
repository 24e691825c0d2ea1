#pragma once
#include <exception>
#include <memory>
#include <string>
#include <utility>

namespace Tessaro {

enum class ErrorType {
    Default = 0,
    RestError = 1,
    FacebookSdkError = 2,
    FacebookLoginCancelled = 3,
    FacebookInviteCancelled = 4,
    FacebookInviteListEmpty = 5,
    LoginFailed = 6,
    LoginTimeout = 7,
    IapFraudError = 8,
    PurchaseCancelled = 9,
    UserBanned = 10,
    UserNotFound = 11,
    SiwaCancelled = 12,
    NoAdAvailable = 13
};

// Why something that the player asked for didn't work.
class Error : public std::exception {
public:
    explicit Error(ErrorType type = ErrorType::Default, std::string errorMessage = {}, bool isUnanswered = false)
        : Type(type), IsUnanswered(isUnanswered), _errorMessage(std::move(errorMessage)) {}

    // A text key, or the text that came with the error.
    virtual std::string ErrorMessage() const;
    virtual std::string ForLog() const { return ErrorMessage(); }
    // A copy of the same kind. Every derived class overrides it.
    virtual std::shared_ptr<const Error> Copy() const { return std::make_shared<Error>(*this); }
    const char* what() const noexcept override { return _errorMessage.c_str(); }

    ErrorType Type;
    bool IsUnanswered;          // no answer came: the request may have been carried out, and may be repeated
    bool IsNotThere = false;    // the backend has no such page, or whoever answered for it

private:
    std::string _errorMessage;
};

}    // namespace Tessaro
