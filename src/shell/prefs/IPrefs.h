#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "shell/logging/Logger.h"
#include "shell/prefs/SavedData.h"

namespace Tessaro {

// What the game remembers across restarts. Every change is saved at once, but for DeleteKey. A missing key reads as the
// default; a value of another kind than the asked one throws engine::CastError. Main thread only.
class IPrefs {
public:
    virtual ~IPrefs() = default;

    std::int32_t GetInt(std::string_view key, std::int32_t otherwise = 0) const { return GetData(key, otherwise); }
    std::int64_t GetLong(std::string_view key, std::int64_t otherwise = 0) const { return GetData(key, otherwise); }
    float GetFloat(std::string_view key, float otherwise = 0) const { return GetData(key, otherwise); }
    std::optional<std::string> GetString(std::string_view key, std::optional<std::string> otherwise = {}) const {
        return GetData(key, std::move(otherwise));
    }
    template <class T> T GetData(std::string_view key, T otherwise = {}) const {
        const engine::Value* saved = Find(key);
        if (!saved) return otherwise;
        T value{};
        FromSaved(*saved, value);
        return value;
    }
    // For those who must go on whatever is stored: a value of another kind reads as missing, with an Error line.
    template <class T> T GetReadableData(std::string_view key, T otherwise = {}) const try {
        return GetData(key, otherwise);
    } catch (const engine::CastError& error) {
        Logger::Error("{0} is left out: {1}", std::string(key), error.what());
        return otherwise;
    }

    void SetInt(std::string_view key, std::int32_t value) { Store(key, value); }
    void SetLong(std::string_view key, std::int64_t value) { Store(key, value); }
    void SetFloat(std::string_view key, float value) { Store(key, value); }
    void SetString(std::string_view key, const std::optional<std::string>& value) { Store(key, value); }
    template <class T> void SetData(std::string_view key, const T& value) { Store(key, ToSaved(value)); }

    virtual bool HasKey(std::string_view key) const = 0;
    virtual void DeleteKey(std::string_view key) = 0;    // the file keeps it until the next change
    virtual void DeleteAll() = 0;
    virtual void Save() = 0;

protected:
    virtual const engine::Value* Find(std::string_view key) const = 0;
    virtual void Store(std::string_view key, engine::Value value) = 0;
};

}    // namespace Tessaro
