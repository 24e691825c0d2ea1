#include "core_runtime/storage/PlatformPreferences.h"

#include "core_runtime/results/Preconditions.h"
#include "core_runtime/util/StringUtil.h"
#include "engine/storage/preferences.h"

namespace Vantor::Core::PlatformUtil {

using engine::preferences, ErrorHandling::Preconditions::NotNullOrEmpty;

template <class T> T PlatformPreferences::Parse(std::string_view key, T defaultVal) {
    if (NotNullOrEmpty(key)) Util::StringUtil::TryParseInvariant(preferences.GetText(key), defaultVal);
    return defaultVal;
}

std::int32_t PlatformPreferences::GetInt(std::string_view key, std::int32_t defaultVal) {
    return NotNullOrEmpty(key) ? preferences.GetInt(key, defaultVal) : defaultVal;
}
std::int64_t PlatformPreferences::GetLong(std::string_view key, std::int64_t defaultVal) {
    return Parse(key, defaultVal);
}
float PlatformPreferences::GetFloat(std::string_view key, float defaultVal) {
    return NotNullOrEmpty(key) ? preferences.GetFloat(key, defaultVal) : defaultVal;
}
double PlatformPreferences::GetDouble(std::string_view key, double defaultVal) { return Parse(key, defaultVal); }
std::string PlatformPreferences::GetString(std::string_view key, std::string_view defaultVal) {
    return NotNullOrEmpty(key) ? preferences.GetText(key, defaultVal) : std::string(defaultVal);
}

void PlatformPreferences::SetInt(std::string_view key, std::int32_t val) {
    if (!NotNullOrEmpty(key)) return;
    preferences.SetInt(key, val);
    _isChanged = true;
}
void PlatformPreferences::SetLong(std::string_view key, std::int64_t val) { SetString(key, engine::NumberText(val)); }
void PlatformPreferences::SetFloat(std::string_view key, float val) {
    if (!NotNullOrEmpty(key)) return;
    preferences.SetFloat(key, val);
    _isChanged = true;
}
void PlatformPreferences::SetDouble(std::string_view key, double val) { SetString(key, engine::NumberText(val, "R")); }
void PlatformPreferences::SetString(std::string_view key, std::string_view val) {
    if (!NotNullOrEmpty(key)) return;
    preferences.SetText(key, val);
    _isChanged = true;
}

bool PlatformPreferences::HasKey(std::string_view key) { return NotNullOrEmpty(key) && preferences.Has(key); }
void PlatformPreferences::DeleteKey(std::string_view key) {
    if (!NotNullOrEmpty(key)) return;
    preferences.Delete(key);
    _isChanged = true;
}
void PlatformPreferences::DeleteAll() {
    preferences.DeleteAll();
    _isChanged = true;
}
void PlatformPreferences::Save() {
    preferences.Save();
    _isChanged = false;
}
void PlatformPreferences::SaveAndFlush() {
    preferences.Save(engine::files::Flushing::Now);
    _isChanged = false;
}

}    // namespace Vantor::Core::PlatformUtil
