#pragma once
#include <type_traits>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/event.h"

namespace Vantor::Core::Sorvel {
class LoggerBase;
}

namespace Vantor::Core::Util::EventsUtil {

// Calls every subscriber, also after one that throws. Without a logger it calls none.
template <class Mutex, class... Args>
void SafeInvoke(const engine::BasicEvent<Mutex, Args...>& event, const Sorvel::LoggerBase* log,
                std::type_identity_t<Args>... args) {
    if (ErrorHandling::Preconditions::NotNull(log, "log")) event.RaiseGuarded(args...);
}

}    // namespace Vantor::Core::Util::EventsUtil
