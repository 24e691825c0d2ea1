#pragma once
#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// Base of the steps that hand callbacks to a service which may outlive them. Make them with std::make_shared.
class LoginStep : public QueueableEvent {
protected:
    template <class Action> auto WhileHere(Action action) {
        return [step = weak_from_this(), action](const auto&... arguments) {
            if (const auto self = step.lock()) action(arguments...);
        };
    }
};

}    // namespace Tessaro
