#pragma once
#include <memory>
#include <utility>

namespace engine {

// Base of classes whose callbacks may outlive them: popups, services, requests. Self is the derived class. Make it with
// std::make_shared.
template <class Self> class CallbackOwner : public std::enable_shared_from_this<Self> {
protected:
    // The callback does nothing once the owner is gone, and keeps it alive while it runs.
    template <class Action> auto WhileHere(Action action) {
        return [owner = this->weak_from_this(), action = std::move(action)](const auto&... arguments) {
            if (const auto self = owner.lock()) action(arguments...);
        };
    }
};

}    // namespace engine
