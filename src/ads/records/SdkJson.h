#pragma once
#include <optional>
#include <string>

#include "engine/base/errors.h"
#include "engine/json/json.h"

namespace Vantor::Ads::Engine {

// A record that the SDK sent as JSON. None when the text is absent, broken or no such record.
template <class Record> std::optional<Record> ReadSdkJson(const std::optional<std::string>& json) try {
    return json ? engine::ReadJson<std::optional<Record>>(*json) : std::nullopt;
} catch (const engine::FormatError&) { return std::nullopt; }

}    // namespace Vantor::Ads::Engine
