#pragma once
#include <memory>
#include <mutex>

#include "core_runtime/storage/PreferencesBase.h"
#include "engine/base/value.h"

namespace Vantor::Orvik::Services::Log {

// What is sent along with the next batch of log entries. With preferences it outlasts a restart. As thread-safe as
// these.
class BatchModifierCache {
public:
    static constexpr const char* BatchModifiersPreferencesKey = "BatchedLogService_batchModifiers";

    explicit BatchModifierCache(std::shared_ptr<Core::Util::PreferencesBase> prefs);    // may be null

    void Merge(const engine::ValueMap& modifiers);
    engine::ValueMap Take();

private:
    void Save();

    const std::shared_ptr<Core::Util::PreferencesBase> _prefs;
    std::mutex _mutex;
    engine::ValueMap _modifiers;
};

}    // namespace Vantor::Orvik::Services::Log
