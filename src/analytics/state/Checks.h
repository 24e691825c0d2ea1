#pragma once
#include <algorithm>
#include <exception>
#include <initializer_list>

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Metrics::Analytics {

namespace Preconditions = Core::ErrorHandling::Preconditions;

// Unlike &&, it makes every check, so each failure is reported.
inline bool AllPass(std::initializer_list<bool> checks) { return std::ranges::count(checks, false) == 0; }

// Analytics never take the game down: an exception only makes the operation answer false.
template <class Body> bool Guarded(const Body& body) {
    try {
        body();
        return true;
    } catch (const std::exception&) { return false; }
}

}    // namespace Vantor::Metrics::Analytics
