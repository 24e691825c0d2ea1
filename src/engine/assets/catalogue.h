#pragma once
#include <map>
#include <string>
#include <string_view>

namespace engine {

// The file and the label of each address that the game uses: the lines of assets/catalogue.xml,
//   <asset address="gifts_tr" file="assets/data/gifts.json"/>
//   <asset address="Ramazan_Gift" file="assets/art/gifts/ramazan" label="Ramazan"/>
// An atlas of sprites is a folder of pictures. Views need no line: each answers to its own name.
class Catalogue {
public:
    explicit Catalogue(const std::string& path);    // throws FieldError, "file:line: reason"

    const std::string& FileOf(std::string_view address) const;    // throws std::runtime_error for an unknown one
    bool HasLabel(std::string_view label) const;

private:
    struct Entry {
        std::string file, label;
    };
    std::string _path;
    std::map<std::string, Entry, std::less<>> _entries;
};

const Catalogue& GetCatalogue();    // loaded at first use; throws like the constructor while the file is broken
void SetCatalogue(std::string path);

}    // namespace engine
