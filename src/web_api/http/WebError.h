#pragma once
#include <string>
#include <utility>

#include "shell/events/Error.h"

namespace Tessaro {

// A request to the game backend that failed.
struct WebError : Tessaro::Error {
    explicit WebError(std::string error = "An error has occured", std::string errorMessage = {},
                      bool isUnanswered = false)
        : Tessaro::Error(ErrorType::RestError, std::move(errorMessage), isUnanswered), Error(std::move(error)) {}
    static WebError OfNullAnswer() {
        WebError error("An error has occured: the backend has answered null");
        error.IsUnanswered = true;
        return error;
    }
    std::shared_ptr<const Tessaro::Error> Copy() const override { return std::make_shared<WebError>(*this); }
    std::string ForLog() const override { return Error + ": " + Reason(); }
    std::string Reason() const { return InPlaceOfAnswer.empty() ? ErrorMessage() : InPlaceOfAnswer; }

    std::string Error;
    std::string InPlaceOfAnswer;    // the reason where the message is the whole answer, secrets included
};

}    // namespace Tessaro
