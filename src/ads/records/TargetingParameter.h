/*
 * A plain key and value pair of texts, used to target ads.
 */
#pragma once
#include <string>

namespace Vantor::Ads::Engine {

struct TargetingParameter {
    std::string key, value;
};

}    // namespace Vantor::Ads::Engine
