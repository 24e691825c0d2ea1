#pragma once
#include <optional>
#include <string>

#include "core_runtime/util/TextOf.h"

namespace Vantor::Payments::IAP::Impl {

// A value that may be missing, as the kit's log texts show it.
template <class T> std::string OptionText(const std::optional<T>& value) {
    return value ? "Some(" + Core::Util::TextOf(*value) + ")" : "None";
}

}    // namespace Vantor::Payments::IAP::Impl
