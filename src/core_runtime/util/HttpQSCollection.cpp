#include "core_runtime/util/HttpQSCollection.h"

#include <algorithm>

#include "core_runtime/util/HttpUtility.h"
#include "engine/base/text.h"

namespace Vantor::Core::Util {

void HttpQSCollection::Add(Name name, std::string value) {
    const auto entry = std::ranges::find(_entries, name, &Entry::first);
    if (entry != _entries.end()) entry->second.push_back(std::move(value));
    else _entries.push_back({std::move(name), {std::move(value)}});
}

std::optional<std::string> HttpQSCollection::Get(std::optional<std::string_view> name) const {
    const auto entry = std::ranges::find_if(_entries, [&](const Entry& entry) { return entry.first == name; });
    return entry == _entries.end() ? std::nullopt : std::optional(engine::Join(entry->second, ","));
}

std::string HttpQSCollection::ToString() const {
    std::vector<std::string> pairs;
    for (const auto& [name, values] : _entries)
        pairs.push_back(name.value_or("") + '=' + *HttpUtility::UrlEncode(engine::Join(values, ",")));
    return engine::Join(pairs, "&");
}

}  // namespace Vantor::Core::Util
