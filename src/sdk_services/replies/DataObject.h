#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <functional>

#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Orvik::Services::Common {

// The base of reply records that compare by value.
class DataObject {
public:
    // Dictionaries, or pointers to them.
    template <class A, class B> static bool DictionaryEqual(const A& a, const B& b) {
        return Core::Util::CollectionsUtil::SameContents(a, b);
    }
    template <class A, class B, class Compare = std::equal_to<>>
    static bool SequenceEqual(const A& a, const B& b, Compare compare = {}) {
        return std::ranges::equal(a, b, compare);
    }
    static std::int32_t RotateBits(std::int32_t value, int count) {
        return static_cast<std::int32_t>(std::rotl(static_cast<std::uint32_t>(value), count));
    }

protected:
    ~DataObject() = default;
};

}    // namespace Vantor::Orvik::Services::Common
