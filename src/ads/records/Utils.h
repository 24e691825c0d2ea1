/*
 * Turns an empty text into an absent one; an absent text stays absent.
 */
#pragma once
#include <optional>
#include <string>

namespace Vantor::Ads::Engine {

namespace Utils {

inline std::optional<std::string> EmptyStringToNull(const std::optional<std::string>& text) {
    return text && !text->empty() ? text : std::nullopt;
}

}    // namespace Utils

}    // namespace Vantor::Ads::Engine
