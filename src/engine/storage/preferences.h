#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "engine/storage/files.h"

namespace engine {

// The engine's small key-value store. A value of another kind reads as the default. Throws FileError while its file
// can't be read: that may be whole, and the next save would destroy it. Main thread only; written by Save, and on quit.
class Preferences {
public:
    explicit Preferences(std::string path = {}) : _path(std::move(path)) {}    // "" is the file in the data directory

    std::int32_t GetInt(std::string_view key, std::int32_t otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetText(std::string_view key, std::string_view otherwise = {}) const;
    void SetInt(std::string_view key, std::int32_t value);
    void SetFloat(std::string_view key, float value);
    void SetText(std::string_view key, std::string_view value);
    bool Has(std::string_view key) const;
    void Delete(std::string_view key);
    void DeleteAll();
    void Save(files::Flushing flushing = files::Flushing::Later);
    void Reload();    // forgets what wasn't saved

private:
    using Value = std::variant<std::int32_t, float, std::string>;
    void Set(std::string_view key, Value value);
    std::string Path() const;
    void Load() const;

    std::string _path;
    mutable bool _loaded = false;
    bool _changed = false;
    mutable std::map<std::string, Value, std::less<>> _values;
};

inline Preferences preferences;

}    // namespace engine
