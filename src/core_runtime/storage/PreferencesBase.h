#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Vantor::Core::Util {

// Small values by name that outlive the program, once saved.
class IPreferences {
public:
    virtual ~IPreferences() = default;
    virtual std::int32_t GetInt(std::string_view key, std::int32_t defaultVal = 0) = 0;
    virtual std::int64_t GetLong(std::string_view key, std::int64_t defaultVal = 0) = 0;
    virtual float GetFloat(std::string_view key, float defaultVal = 0) = 0;
    virtual std::string GetString(std::string_view key, std::string_view defaultVal = "") = 0;
    virtual void SetInt(std::string_view key, std::int32_t val) = 0;
    virtual void SetLong(std::string_view key, std::int64_t val) = 0;
    virtual void SetFloat(std::string_view key, float val) = 0;
    virtual void SetString(std::string_view key, std::string_view val) = 0;
    virtual bool HasKey(std::string_view key) = 0;
    virtual void DeleteKey(std::string_view key) = 0;
    virtual void DeleteAll() = 0;
    virtual void Save() = 0;
};

class PreferencesBase : public IPreferences {
public:
    virtual bool IsChanged() const = 0;        // since the last save
    virtual void SaveAndFlush() { Save(); }    // through to the disk, which may take seconds: for what was paid for

    // These use the operations above, unless a store overrides them.
    virtual double GetDouble(std::string_view key, double defaultVal = 0) {
        return GetFloat(key, static_cast<float>(defaultVal));
    }
    virtual void SetDouble(std::string_view key, double val) { SetFloat(key, static_cast<float>(val)); }
    virtual bool GetBool(std::string_view key, bool defaultVal = false) { return GetInt(key, defaultVal) != 0; }
    virtual void SetBool(std::string_view key, bool val) { SetInt(key, val); }
};

}    // namespace Vantor::Core::Util
