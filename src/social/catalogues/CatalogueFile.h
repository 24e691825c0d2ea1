#pragma once
#include <algorithm>
#include <exception>
#include <string>
#include <vector>

#include "engine/json/json.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

// Appends the entries of a JSON array to `entries`, or replaces those with the same `Id`. Returns false, and changes
// nothing, if `file` is null or broken.
template <class Entry> bool MergeCatalogueFile(const std::string* file, std::vector<Entry>& entries) {
    if (!file) return false;
    std::vector<Entry> read;
    try {
        read = engine::ReadJson<std::vector<Entry>>(*file);
    } catch (const std::exception& error) {
        Logger::Error("[CatalogueFile]::Merge {0}", error.what());
        return false;
    }
    for (const Entry& entry : read) {
        const auto known = std::ranges::find(entries, entry.Id, &Entry::Id);
        if (known == entries.end()) entries.push_back(entry);
        else *known = entry;
    }
    return true;
}

}    // namespace Tessaro
