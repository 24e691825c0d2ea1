#pragma once
#include <string_view>

#include "engine/base/enum_names.h"
#include "engine/base/errors.h"
#include "engine/base/text.h"

namespace Tessaro {

// By the names of members, in any letter case. Both throw engine::FormatError when there is none.
namespace EnumConversions {

template <engine::NamedEnum E> E ToEnum(std::string_view name) {
    for (const auto& member : NamesOf(E{}).Members())
        if (engine::EqualsIgnoringCase(member.name, name)) return static_cast<E>(member.value);
    throw engine::FormatError("no member is named " + std::string(name));
}

template <engine::NamedEnum Target, engine::NamedEnum Source> Target Parse(Source value) {
    return ToEnum<Target>(engine::EnumName(value));
}

}    // namespace EnumConversions
}    // namespace Tessaro
