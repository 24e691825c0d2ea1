#pragma once
#include "core_runtime/storage/PreferencesBase.h"

namespace Vantor::Core::PlatformUtil {

// Preferences in the engine's store, which has 32-bit numbers and texts: 64-bit numbers are kept as texts. An empty key
// is reported, and nothing stored. Main thread only.
class PlatformPreferences : public Util::PreferencesBase {
public:
    std::int32_t GetInt(std::string_view key, std::int32_t defaultVal = 0) override;
    std::int64_t GetLong(std::string_view key, std::int64_t defaultVal = 0) override;
    float GetFloat(std::string_view key, float defaultVal = 0) override;
    double GetDouble(std::string_view key, double defaultVal = 0) override;
    std::string GetString(std::string_view key, std::string_view defaultVal = "") override;
    void SetInt(std::string_view key, std::int32_t val) override;
    void SetLong(std::string_view key, std::int64_t val) override;
    void SetFloat(std::string_view key, float val) override;
    void SetDouble(std::string_view key, double val) override;
    void SetString(std::string_view key, std::string_view val) override;
    bool HasKey(std::string_view key) override;
    void DeleteKey(std::string_view key) override;
    void DeleteAll() override;
    void Save() override;
    void SaveAndFlush() override;
    bool IsChanged() const override { return _isChanged; }

private:
    template <class T> T Parse(std::string_view key, T defaultVal);

    bool _isChanged = false;
};

}    // namespace Vantor::Core::PlatformUtil
