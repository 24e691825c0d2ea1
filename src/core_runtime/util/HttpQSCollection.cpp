#include "core_runtime/util/HttpQSCollection.h"

#include "core_runtime/util/HttpUtility.h"
#include "engine/base/text.h"

namespace Vantor::Core::Util {

void HttpQSCollection::Add(Name name, std::string value) {
    const auto [place, isNew] = _places.try_emplace(name, _entries.size());
    if (isNew) _entries.push_back({std::move(name), {}});
    _entries[place->second].second.push_back(std::move(value));
}

std::optional<std::string> HttpQSCollection::Get(std::optional<std::string_view> name) const {
    const auto place = _places.find(Name(name));
    return place == _places.end() ? std::nullopt : std::optional(engine::Join(_entries[place->second].second, ","));
}

std::string HttpQSCollection::ToString() const {
    std::vector<std::string> pairs;
    for (const auto& [name, values] : _entries)
        pairs.push_back(name.value_or("") + '=' + *HttpUtility::UrlEncode(engine::Join(values, ",")));
    return engine::Join(pairs, "&");
}

}    // namespace Vantor::Core::Util
