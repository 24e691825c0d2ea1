#pragma once
#include <functional>
#include <utility>

#include "engine/base/event.h"

namespace Tessaro {

// A value that tells when it changes, just before the new one is stored. A pointer's first object is no change.
template <class T> class ReactiveProperty {
public:
    explicit ReactiveProperty(T value = {}) : _value(std::move(value)) {}

    const T& Value() const { return _value; }
    void SetValue(T value) {
        bool isChange = !(_value == value);
        if constexpr (requires { *_value; }) isChange = isChange && _value;
        if (isChange) OnChanged.Raise(value);
        _value = std::move(value);
    }
    [[nodiscard]] engine::Subscription Subscribe(std::function<void(const T&)> action,
                                                 bool forceSync) {    // true: calls it at once, too
        auto subscription = OnChanged.Subscribe(action);
        if (forceSync) action(_value);
        return subscription;
    }

    engine::Event<const T&> OnChanged;

private:
    T _value;
};

}    // namespace Tessaro
