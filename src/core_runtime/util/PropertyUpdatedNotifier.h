#pragma once
#include <type_traits>
#include <utility>

#include "engine/base/event.h"

namespace Vantor::Core::Util {

// Tells which property of an object has changed. T names the properties, as a rule an enumeration.
template <class T> class PropertyUpdatedNotifier {
public:
    engine::SharedEvent<T> PropertyUpdated;

    void NotifyPropertyUpdated(T property) const { PropertyUpdated.Raise(property); }

    // Stores the value and tells, unless it is there already.
    template <class V> bool TryNotifyPropertyUpdated(V& current, std::type_identity_t<V> value, T property) const {
        if (current == value) return false;
        current = std::move(value);
        NotifyPropertyUpdated(property);
        return true;
    }
};

}    // namespace Vantor::Core::Util
