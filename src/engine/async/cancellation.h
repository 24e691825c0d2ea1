#pragma once
#include <functional>
#include <memory>

#include "engine/base/event.h"

namespace engine {

// Tells work under way that nobody wants it any more. A default one never cancels. Any thread.
class CancellationToken {
public:
    CancellationToken() = default;
    bool IsCancelled() const;

    // `action` runs inside Cancel, or at once if that was called before. Destroying the subscription revokes it.
    [[nodiscard]] Subscription WhenCancelled(std::function<void()> action) const;

private:
    friend class CancellationSource;
    struct State;
    std::shared_ptr<State> _state;
};

class CancellationSource {
public:
    CancellationSource();
    CancellationToken Token() const { return _token; }
    void Cancel() const;    // a later call does nothing
    bool IsCancelled() const { return _token.IsCancelled(); }

private:
    CancellationToken _token;
};

}    // namespace engine
