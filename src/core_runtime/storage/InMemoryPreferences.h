/*
 * Stores preferences in a map from key to typed value, with no file behind it. The typed getters
 * and setters all go through one Get and one Set, and a flag records whether anything was touched
 * since the last Save.
 */
#pragma once
#include <map>
#include <variant>

#include "core_runtime/storage/PreferencesBase.h"

namespace Vantor::Core::Util {

// Preferences that end with the program. A value reads as the default when it was written as another type.
class InMemoryPreferences : public PreferencesBase {
public:
    // The type of the default selects the type looked for, and numbers are not converted: after
    // SetInt("n", 5), GetLong("n", 7) gives 7.
    std::int32_t GetInt(std::string_view key, std::int32_t defaultVal = 0) override { return Get(key, defaultVal); }
    std::int64_t GetLong(std::string_view key, std::int64_t defaultVal = 0) override { return Get(key, defaultVal); }
    float GetFloat(std::string_view key, float defaultVal = 0) override { return Get(key, defaultVal); }
    double GetDouble(std::string_view key, double defaultVal = 0) override { return Get(key, defaultVal); }
    bool GetBool(std::string_view key, bool defaultVal = false) override { return Get(key, defaultVal); }
    std::string GetString(std::string_view key, std::string_view defaultVal = "") override {
        // The copy makes Get look for std::string, the type SetString stores.
        return Get(key, std::string(defaultVal));
    }

    void SetInt(std::string_view key, std::int32_t val) override { Set(key, val); }
    void SetLong(std::string_view key, std::int64_t val) override { Set(key, val); }
    void SetFloat(std::string_view key, float val) override { Set(key, val); }
    void SetDouble(std::string_view key, double val) override { Set(key, val); }
    void SetBool(std::string_view key, bool val) override { Set(key, val); }
    void SetString(std::string_view key, std::string_view val) override { Set(key, std::string(val)); }

    bool HasKey(std::string_view key) override { return _values.contains(key); }
    void DeleteKey(std::string_view key) override {
        _values.erase(std::string(key));
        // Set even when the key wasn't there.
        _isChanged = true;
    }
    void DeleteAll() override {
        _values.clear();
        _isChanged = true;
    }
    // Only resets the flag; the values were already in place.
    void Save() override { _isChanged = false; }
    bool IsChanged() const override { return _isChanged; }

private:
    using Value = std::variant<std::int32_t, std::int64_t, float, double, std::string, bool>;

    template <class T> T Get(std::string_view key, T defaultVal) const {
        const auto entry = _values.find(key);
        // Null both for a missing key and for a value of another type, so callers can't tell the
        // two apart.
        const T* value = entry == _values.end() ? nullptr : std::get_if<T>(&entry->second);
        return value ? *value : defaultVal;
    }
    // The variant takes on the type of the argument. A new value replaces one of any type, and
    // writing an equal value still counts as a change.
    void Set(std::string_view key, Value value) {
        _values.insert_or_assign(std::string(key), std::move(value));
        _isChanged = true;
    }

    // `std::less<>` allows lookups by string_view without building a string.
    std::map<std::string, Value, std::less<>> _values;
    bool _isChanged = false;
};

}    // namespace Vantor::Core::Util
