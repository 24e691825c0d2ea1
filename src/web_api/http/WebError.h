#pragma once
#include <string>
#include <utility>

#include "shell/events/Error.h"

namespace Tessaro {

// A request to the game backend that failed.
struct WebError : Tessaro::Error {
    explicit WebError(std::string error = "An error has occured", std::string errorMessage = {})
        : Tessaro::Error(ErrorType::RestError, std::move(errorMessage)), Error(std::move(error)) {}
    std::string Error;
};

}    // namespace Tessaro
