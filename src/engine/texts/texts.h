#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"

namespace engine {

// All texts for people, by key. They stand in the files of a folder, read at first use. Main thread only.
class Texts {
public:
    explicit Texts(std::string folder = "assets/texts") : _folder(std::move(folder)) {}

    std::string Text(std::string_view key) const;    // the key itself when there is no such text
    std::string TextOrEmpty(std::string_view key) const;
    bool Has(std::string_view key) const { return Find(key); }

    // "tr" at every start, or "en"; throws std::invalid_argument for any other. Culture::Current() goes with it.
    const std::string& Language() const { return _language; }
    void SetLanguage(std::string_view code);
    Event<> LanguageChanged;

    // What is wrong with the files, as "file:line: reason". All other texts can be used.
    const std::vector<std::string>& Faults() const;

private:
    struct Entry {
        std::string place;                           // "file:line: "
        std::map<std::string, std::string> forms;    // by language
    };
    const std::string* Find(std::string_view key) const;
    void Load() const;
    void ReadFile(const std::string& path) const;

    const std::string _folder;
    std::string _language = "tr";
    mutable bool _loaded = false;
    mutable std::map<std::string, Entry, std::less<>> _entries;
    mutable std::vector<std::string> _faults;
};

inline Texts texts;

// The key of a text, as a view file sets it. One that is missing is an error there.
struct TextKey {
    std::string key;
};
void FromField(std::string_view text, TextKey& value);

}    // namespace engine
