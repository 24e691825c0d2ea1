#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "engine/base/value.h"
#include "engine/scene/component.h"

namespace engine {

// An operation of a component, as a view file binds it: with the event's own value, or with a fixed one.
struct BoundOperation {
    Ref<Component> target;
    std::string operation;
    std::vector<Value> fixed;    // unless empty, passed instead of the event's values
};
void Call(const BoundOperation& bound, std::span<const Value> values);    // nothing when the target is gone

// Who wants to hear of something: the view file binds operations, code adds handlers.
template <class... Args> class Listeners {
public:
    [[nodiscard]] Subscription Add(std::function<void(Args...)> handler) {
        return _event->Subscribe(std::move(handler));
    }
    bool IsEmpty() const { return _bound.empty() && !_event->HasHandlers(); }
    void Clear() {    // both kinds
        _bound.clear();
        _event->Clear();
    }
    void Raise(std::type_identity_t<Args>... args) const {
        const auto bound = _bound;    // a listener may destroy this
        const auto event = _event;
        const std::vector<Value> values{Value(args)...};
        for (const BoundOperation& operation : bound) Call(operation, values);
        event->Raise(args...);
    }
    std::vector<BoundOperation>& Bound() { return _bound; }

private:
    std::vector<BoundOperation> _bound;
    std::shared_ptr<Event<Args...>> _event = std::make_shared<Event<Args...>>();
};

}    // namespace engine
