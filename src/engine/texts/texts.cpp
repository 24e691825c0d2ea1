/*
 * Looks up texts by key in the current language and checks the files they come from. The first
 * lookup, or the first call for the faults, makes Load read each .txt file of the folder into the
 * entries and then compare the forms of each key. Problems are collected and logged rather than
 * thrown, so the other texts stay usable. Changing the language reads nothing again, as all forms
 * are in memory; it only changes which one Find picks.
 */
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

// How often each tag stands in a text, as "<link=…>" or "</link>", and once what code fills in, as "{0:N0}": one
// language may need it again. A "<" before anything but a name is a sign like others, and so is "{{".
std::map<std::string_view, int> MarksIn(std::string_view text) {
    std::map<std::string_view, int> marks;
    // When nothing more is found, the position is npos, which is never below the size, and the
    // loop ends.
    for (std::size_t at = text.find_first_of("<{}"); at < text.size(); at = text.find_first_of("<{}", at + 1)) {
        const char sign = text[at], next = at + 1 < text.size() ? text[at + 1] : ' ';
        // Includes the end sign. Without one, substr cuts the length off at the end of the text.
        const auto upTo = [&](char end) { return text.substr(at, std::min(text.find(end, at), text.size()) - at + 1); };
        if (sign == '<') {
            // The search goes on right behind the "<", so a place inside a tag is counted too:
            // "<link={0}>" gives the whole tag and {0}.
            if (next == '/' || (next >= 'a' && next <= 'z')) ++marks[upTo('>')];
        } else if (sign == next) {
            ++at;
        } else {
            // A single "}" also gets here and becomes a mark of its own, so a stray one in only
            // one form shows up as a difference.
            const std::string_view place = upTo('}');
            marks[place] = 1;
            at += place.size() - 1;
        }
    }
    return marks;
}

// One that the two forms of a text don't share; "" when they are alike.
std::string_view DifferingMark(std::string_view form, std::string_view other) {
    std::vector<std::pair<std::string_view, int>> differing;
    const auto marks = MarksIn(form), others = MarksIn(other);
    // Compares tag and count together, so <b> once against <b> twice differs as well. Both maps
    // are sorted, as the algorithm requires.
    std::set_symmetric_difference(marks.begin(), marks.end(), others.begin(), others.end(),
                                  std::back_inserter(differing));
    // The view points into one of the two forms, not into the maps that end here.
    return differing.empty() ? "" : differing.front().first;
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

// Picks the current language, else the first form by language code, so "en" before "tr". A key
// without any form counts as missing. The pointer stays valid, as entries are only added, and only
// during the one load.
const std::string* Texts::Find(std::string_view key) const {
    Load();
    const auto entry = _entries.find(key);
    if (entry == _entries.end()) return nullptr;
    const auto& forms = entry->second.forms;
    if (const auto form = forms.find(_language); form != forms.end()) return &form->second;
    return forms.empty() ? nullptr : &forms.begin()->second;    // better than no screen
}

void Texts::SetLanguage(std::string_view code) {
    // Checked before anything changes, so a wrong code leaves language and culture as they were.
    if (!IsLanguage(code)) throw std::invalid_argument("There are no texts in " + std::string(code));
    if (code == _language) return;
    _language = code;
    // The culture changes before the event is raised, so listeners already find both new.
    Culture::SetCurrent(Culture::Get(code));
    LanguageChanged.RaiseGuarded();
}

const std::vector<std::string>& Texts::Faults() const {
    Load();
    return _faults;
}

void Texts::Load() const {
    if (_loaded) return;
    // Set before reading, so a folder that can't be read is tried and reported only once.
    _loaded = true;
    try {
        for (const std::string& path : files::ListFiles(_folder))
            if (path.ends_with(".txt")) ReadFile(path);
    } catch (const FileError& error) { _faults.push_back(error.what()); }
    // Waits until all files are read. Each form is compared with the first one, which trivially
    // matches itself.
    for (const auto& [key, entry] : _entries) {
        for (const std::string_view language : languages)
            if (!entry.forms.contains(std::string(language)))
                _faults.push_back(entry.place + key + " has no text in " + std::string(language));
        for (const auto& [language, form] : entry.forms)
            if (const std::string_view mark = DifferingMark(entry.forms.begin()->second, form); !mark.empty())
                _faults.push_back(entry.place + key + " differs in " + std::string(mark) + " between " +
                                  entry.forms.begin()->first + " and " + language);
    }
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
        // Trim gives a view into the line, so an equal start means that nothing was cut off in
        // front: the line isn't indented and holds a key.
        if (content.data() == line.data()) {
            const auto [known, isNew] = _entries.try_emplace(std::string(content), Entry{place, {}});
            if (!isNew)
                _faults.push_back(known->second.place + known->first + " stands in " + path + ":" +
                                  std::to_string(number) + " too");
            // For a repeated key the first entry stands; the forms below the second are still
            // checked for their language but not stored.
            entry = isNew ? &known->second : nullptr;
            continue;
        }
        // "en Hello" splits into "en" and "Hello". A language without text isn't stored, so Load
        // reports it as missing.
        const std::string language(content.substr(0, content.find_first_of(" \t")));
        const std::string text = Replace(std::string(Trim(content.substr(language.size()))), "\\n", "\n");
        if (!IsLanguage(language)) _faults.push_back(place + language + " is no language");
        else if (entry && !text.empty() && !entry->forms.emplace(language, text).second)
            _faults.push_back(place + "a second text in " + language);
    }
}

// Throws before the assignment, so the value keeps its old key when there is no such text.
void FromField(std::string_view text, TextKey& value) {
    if (!texts.Has(text)) throw FieldError("there is no text called " + std::string(text));
    value.key = text;
}

}    // namespace engine
