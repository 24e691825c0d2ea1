#pragma once
#include <algorithm>
#include <exception>
#include <string>
#include <vector>

#include "engine/json/json.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

// Puts the entries of a JSON array behind those that are there; one with a known `Id` takes that one's place.
// False, and nothing changes, when there is no file or it is broken.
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
