/*
 * Gathers modifiers in one map until a batch takes them all at once. Each change is written to the
 * preferences, from which the constructor restores what no batch had taken.
 */
#include "sdk_services/log/BatchModifierCache.h"

#include "core_runtime/json/Json.h"

namespace Vantor::Orvik::Services::Log {

BatchModifierCache::BatchModifierCache(std::shared_ptr<Core::Util::PreferencesBase> prefs) : _prefs(std::move(prefs)) {
    if (!_prefs) return;
    if (const auto saved = Core::JsonUtil::Json::Deserialize(_prefs->GetString(BatchModifiersPreferencesKey)).Map())
        _modifiers = *saved;
}

void BatchModifierCache::Merge(const engine::ValueMap& modifiers) {
    std::lock_guard lock(_mutex);
    // For a key that is there already, the later value wins.
    for (const auto& [key, value] : modifiers) _modifiers.Set(key, value);
    Save();
}

engine::ValueMap BatchModifierCache::Take() {
    std::lock_guard lock(_mutex);
    engine::ValueMap taken = std::exchange(_modifiers, {});
    Save();
    return taken;
}

// Merge and Take call it with _mutex held, so the text saved is that of the map they have just
// changed.
void BatchModifierCache::Save() {
    if (!_prefs) return;
    _prefs->SetString(BatchModifiersPreferencesKey, Core::JsonUtil::Json::Serialize(_modifiers));
    _prefs->Save();
}

}    // namespace Vantor::Orvik::Services::Log
