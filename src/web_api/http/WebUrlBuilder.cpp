#include "web_api/http/WebUrlBuilder.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace Tessaro {

WebUrlBuilder& WebUrlBuilder::AddParameter(const std::string& key, const std::string& value) {
    if (std::ranges::find(_parameters, key, &Parameters::value_type::first) == _parameters.end())
        _parameters.emplace_back(key, value);
    return *this;
}

WebUrlBuilder& WebUrlBuilder::AddParameters(const Parameters& parameters) {
    for (const auto& [key, value] : parameters) AddParameter(key, value);
    return *this;
}

std::string WebUrlBuilder::Build() const {
    std::vector<std::string> pairs;
    for (const auto& [key, value] : _parameters) pairs.push_back(key + "=" + engine::FormEncode(value));
    return _url.substr(0, _url.find_last_not_of('/') + 1) + "?" + engine::Join(pairs, "&");
}

}    // namespace Tessaro
