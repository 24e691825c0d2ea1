#pragma once
#include <bit>
#include <vector>

#include "engine/base/enum_names.h"

// Over enumerations whose members are flags, some of them unions of several bits. In numeric order.
namespace Vantor::Core::Util::EnumUtils {

// The members that lie wholly within the value.
template <engine::NamedEnum E> std::vector<E> GetFlags(E value, bool includeZero, bool includeUnions) {
    std::vector<E> flags;
    for (const auto& [number, name] : NamesOf(value).Members()) {
        const bool isWithin = (number & ~static_cast<std::int64_t>(value)) == 0;
        const bool isUnion = std::popcount(static_cast<std::uint64_t>(number)) > 1;
        if (isWithin && (number != 0 || includeZero) && (!isUnion || includeUnions))
            flags.push_back(static_cast<E>(number));
    }
    return flags;
}

// All members but the unions. The value only tells the enumeration.
template <engine::NamedEnum E> std::vector<E> GetFlagsIndividual(E = {}) {
    return GetFlags(static_cast<E>(-1), /*includeZero=*/true, /*includeUnions=*/false);
}

}    // namespace Vantor::Core::Util::EnumUtils
