#pragma once
#include <string>
#include <string_view>

#include "engine/base/format.h"

namespace Vantor::Ads::Engine {

// A log line of the ads engine.
template <class... Arguments>
std::string PeloraLine(std::string_view method, std::string_view format, const Arguments&... arguments) {
    return engine::Format("PELORA: method={0} msg={1}", method, engine::Format(format, arguments...));
}

}    // namespace Vantor::Ads::Engine
