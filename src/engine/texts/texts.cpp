#include "engine/texts/texts.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "engine/base/console.h"
#include "engine/base/culture.h"
#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr std::array<std::string_view, 2> languages{"tr", "en"};

bool IsLanguage(std::string_view code) {
    return std::find(languages.begin(), languages.end(), code) != languages.end();
}

}    // namespace

std::string Texts::Text(std::string_view key) const {
    const std::string* text = Find(key);
    return text ? *text : std::string(key);
}

std::string Texts::TextOrEmpty(std::string_view key) const {
    const std::string* text = Find(key);
    return text ? *text : "";
}

const std::string* Texts::Find(std::string_view key) const {
    Load();
    const auto entry = _entries.find(key);
    if (entry == _entries.end()) return nullptr;
    const auto form = entry->second.forms.find(_language);
    return form == entry->second.forms.end() ? nullptr : &form->second;
}

void Texts::SetLanguage(std::string_view code) {
    if (!IsLanguage(code)) throw std::invalid_argument("There are no texts in " + std::string(code));
    if (code == _language) return;
    _language = code;
    Culture::SetCurrent(Culture::Get(code));
    LanguageChanged.RaiseGuarded();
}

const std::vector<std::string>& Texts::Faults() const {
    Load();
    return _faults;
}

void Texts::Load() const {
    if (_loaded) return;
    _loaded = true;
    try {
        for (const std::string& path : files::ListFiles(_folder))
            if (path.ends_with(".txt")) ReadFile(path);
    } catch (const FileError& error) { _faults.push_back(error.what()); }
    for (const auto& [key, entry] : _entries)
        for (const std::string_view language : languages)
            if (const auto form = entry.forms.find(std::string(language));
                form == entry.forms.end() || form->second.empty())
                _faults.push_back(entry.place + key + " has no text in " + std::string(language));
    for (const std::string& fault : _faults) console.Error(fault);
}

// A key on a line of its own; below it, indented, its form in each language.
void Texts::ReadFile(const std::string& path) const {
    Entry* entry = nullptr;
    int number = 0;
    for (const std::string& line : files::ReadLines(path)) {
        const std::string place = path + ":" + std::to_string(++number) + ": ";
        const std::string_view content = Trim(line);
        if (content.empty() || content[0] == '#') continue;
        if (content.data() == line.data()) {
            const auto [known, isNew] = _entries.try_emplace(std::string(content), Entry{place, {}});
            if (!isNew)
                _faults.push_back(known->second.place + known->first + " stands in " + path + ":" +
                                  std::to_string(number) + " too");
            entry = isNew ? &known->second : nullptr;
            continue;
        }
        const std::string language(content.substr(0, content.find_first_of(" \t")));
        const std::string text = Replace(std::string(Trim(content.substr(language.size()))), "\\n", "\n");
        if (!IsLanguage(language)) _faults.push_back(place + language + " is no language");
        else if (entry && !entry->forms.emplace(language, text).second)
            _faults.push_back(place + "a second text in " + language);
    }
}

void FromField(std::string_view text, TextKey& value) {
    if (!texts.Has(text)) throw FieldError("there is no text called " + std::string(text));
    value.key = text;
}

}    // namespace engine
