/*
 * Reads the list of assets from an XML file and answers which file an address stands for. The
 * constructor checks the whole file, so a Catalogue that exists has only complete entries with
 * unique addresses. One shared instance is loaded at first use and dropped when the path changes.
 */
#include "engine/assets/catalogue.h"

#include <algorithm>
#include <optional>

#include "engine/scene/fields.h"
#include "engine/scene/xml_file.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

std::string catalogueFile = "assets/catalogue.xml";
std::optional<Catalogue> current;

}    // namespace

Catalogue::Catalogue(const std::string& path) : _path(path) {
    const XmlFile file(path, path);
    for (const XmlElement& element : file.root.children) {
        const auto fail = [&](const std::string& reason) { throw FieldError(file.At(element.line) + reason); };
        if (element.name != "asset") fail("a catalogue has no " + element.name);
        std::string address;
        Entry entry;
        for (const auto& [name, value] : element.attributes)
            if (name == "address") address = value;
            else if (name == "file") entry.file = value;
            else if (name == "label") entry.label = value;
            else fail("an asset has no " + name);
        if (address.empty() || entry.file.empty()) fail("an asset needs an address and a file");
        // A folder will do as well as a file, since an atlas is a folder of pictures.
        if (!files::FileExists(entry.file) && !files::DirectoryExists(entry.file)) fail("there is no " + entry.file);
        if (!_entries.emplace(address, std::move(entry)).second) fail("a second asset is called " + address);
    }
}

const std::string& Catalogue::FileOf(std::string_view address) const {
    const auto entry = _entries.find(address);
    if (entry == _entries.end()) throw std::runtime_error(_path + " has no " + std::string(address));
    return entry->second.file;
}

bool Catalogue::HasLabel(std::string_view label) const {
    return std::any_of(_entries.begin(), _entries.end(),
                       [&](const auto& entry) { return entry.second.label == label; });
}

const Catalogue& GetCatalogue() {
    // When the constructor throws, current stays empty, so the next call reads the file again.
    if (!current) current.emplace(catalogueFile);
    return *current;
}

void SetCatalogue(std::string path) {
    catalogueFile = std::move(path);
    // This ends the life of the catalogue that GetCatalogue returned before; references to it, or
    // to names from FileOf, must not be kept across this call.
    current.reset();
}

}    // namespace engine
