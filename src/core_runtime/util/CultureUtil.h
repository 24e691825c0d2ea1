#pragma once
#include "engine/base/culture.h"

namespace Vantor::Core::Util::CultureUtil {

// As "en" or "tr-TR"; throws std::invalid_argument for an unknown one.
inline const engine::Culture& GetCultureInfo(std::string_view languageCode) {
    return engine::Culture::Get(languageCode);
}

}    // namespace Vantor::Core::Util::CultureUtil
