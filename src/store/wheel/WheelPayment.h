#pragma once
#include <string>
#include <utility>

#include "shell/events/Error.h"

namespace Tessaro {

enum class WheelPaymentOutcome {
    Paid,
    Unpaid,
    Unknown    // the answer was lost or may come later: the player's state will tell
};

// How the payment of a spin ended.
struct WheelPayment {
    WheelPaymentOutcome Outcome = WheelPaymentOutcome::Paid;
    Tessaro::Error Error;    // unless it is paid

    static WheelPayment Refused(std::string message, ErrorType type = ErrorType::Default) {
        return {WheelPaymentOutcome::Unpaid, Tessaro::Error(type, std::move(message))};
    }
    static WheelPayment Unanswered(const Tessaro::Error& failure) {
        return {WheelPaymentOutcome::Unknown, Tessaro::Error(ErrorType::Default, failure.ErrorMessage())};
    }
};

}    // namespace Tessaro
