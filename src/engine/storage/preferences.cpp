/*
 * Keeps typed values by key in memory and mirrors them in a text file of one escaped line each.
 * Reads and changes of single values first go through Load, which fills the map from the file
 * once; changes then stay in memory and raise a flag. Save writes the whole map anew, and only
 * when that flag is up. Reload empties the map and lowers both flags, so the next access reads the
 * file again.
 */
#include "engine/storage/preferences.h"

#include <charconv>

#include "engine/base/console.h"

namespace engine {
namespace {

// One line a value: its kind (i, f or t), the key, a tab, the value. Backslash escapes keep each on its line.
std::string Escape(std::string_view text) {
    std::string escaped;
    for (const char c : text)
        if (c == '\\') escaped += "\\\\";
        else if (c == '\n') escaped += "\\n";
        else if (c == '\r') escaped += "\\r";
        else if (c == '\t') escaped += "\\t";
        else escaped += c;
    return escaped;
}

std::string Unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A backslash that ends the text has nothing to escape and stands for itself.
        if (text[i] != '\\' || i + 1 == text.size()) {
            plain += text[i];
            continue;
        }
        const char c = text[++i];
        // Any other character after a backslash is kept as it is, which also turns a doubled
        // backslash back into one.
        plain += c == 'n' ? '\n' : c == 'r' ? '\r' : c == 't' ? '\t' : c;
    }
    return plain;
}

// Without a given precision, to_chars writes the fewest digits that from_chars reads back as the
// same number: 0.1f becomes "0.1". It adds no terminating zero, so the string is built from the
// two pointers.
template <class Number> std::string ShortestText(Number number) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

// The number must take up the whole text: "12" passes, while "12x", an empty text or a value out
// of range for the type fails.
template <class Number> bool ReadNumber(std::string_view text, Number& number) {
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end;
}

// Null both for a missing key and for a value of another kind, which is how the getters come to
// their default in either case.
template <class T, class Values> const T* Find(const Values& values, std::string_view key) {
    const auto found = values.find(key);
    return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

}    // namespace

std::int32_t Preferences::GetInt(std::string_view key, std::int32_t otherwise) const {
    Load();
    const auto* value = Find<std::int32_t>(_values, key);
    return value ? *value : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise) const {
    Load();
    const auto* value = Find<float>(_values, key);
    return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const {
    Load();
    const auto* value = Find<std::string>(_values, key);
    return value ? *value : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

// Load has to come first: run later, it would put the file's old value over the new one.
void Preferences::Set(std::string_view key, Value value) {
    Load();
    _values.insert_or_assign(std::string(key), std::move(value));
    _changed = true;
}

bool Preferences::Has(std::string_view key) const {
    Load();
    return _values.find(key) != _values.end();
}

void Preferences::Delete(std::string_view key) {
    Load();
    const auto found = _values.find(key);
    if (found == _values.end()) return;
    _values.erase(found);
    _changed = true;
}

// Loading before clearing marks the file as read, so its old values can't come back later. If it
// can't be read, the exception leaves before anything is changed.
void Preferences::DeleteAll() {
    Load();
    _values.clear();
    _changed = true;
}

void Preferences::Save(files::Flushing flushing) {
    const std::string path = Path();
    // With no path there is nowhere to write; the values then live in memory only and stay marked
    // as changed.
    if (!_changed || path.empty()) return;
    std::string content;
    for (const auto& [key, value] : _values) {
        const std::string name = Escape(key) + '\t';
        if (const auto* whole = std::get_if<std::int32_t>(&value)) content += 'i' + name + ShortestText(*whole);
        else if (const auto* number = std::get_if<float>(&value)) content += 'f' + name + ShortestText(*number);
        else content += 't' + name + Escape(std::get<std::string>(value));
        content += '\n';
    }
    try {
        files::Replace(path, content, flushing);
        // Reached only when the file was replaced. After a FileError the flag stays up, so the
        // next Save tries again.
        _changed = false;
    } catch (const FileError& error) { console.Error(std::string("The preferences weren't saved: ") + error.what()); }
}

void Preferences::Reload() {
    _values.clear();
    _loaded = _changed = false;
}

std::string Preferences::Path() const {
    if (!_path.empty()) return _path;
    const std::string directory = files::DataDirectory();
    return directory.empty() ? "" : directory + "/preferences";
}

void Preferences::Load() const {
    if (_loaded) return;
    const std::string path = Path();
    std::vector<std::string> lines;
    if (!path.empty() && files::FileExists(path)) lines = files::ReadLines(path);
    // Set only after the lines were read: when ReadLines throws, the store stays unloaded and the
    // next access tries again.
    _loaded = true;
    int broken = 0;
    for (const std::string_view line : lines) {
        const std::size_t tab = line.find('\t');
        if (line.empty() || tab == line.npos) {
            ++broken;
            continue;
        }
        const std::string_view text = line.substr(tab + 1);
        std::int32_t whole = 0;
        float number = 0;
        Value value;
        if (line[0] == 'i' && ReadNumber(text, whole)) value = whole;
        else if (line[0] == 'f' && ReadNumber(text, number)) value = number;
        else if (line[0] == 't') value = Unescape(text);
        else {
            ++broken;
            continue;
        }
        // For "iscore", a tab and "12", the tab is at 6, so the key is the 5 characters from 1 on,
        // "score". The tab can't be at 0 here, as such a line has no valid kind and was counted as
        // broken.
        _values.insert_or_assign(Unescape(line.substr(1, tab - 1)), std::move(value));
    }
    if (broken) console.Error(path + ": " + std::to_string(broken) + " broken lines left out");
}

}    // namespace engine
