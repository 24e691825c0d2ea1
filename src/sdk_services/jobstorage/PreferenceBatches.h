#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core_runtime/storage/PreferencesBase.h"

namespace Vantor::Orvik::Services::Common {

// Batches of lines in a preference store, each under a key of its own. Nothing here saves the store.
class PreferenceBatches {
public:
    PreferenceBatches(std::shared_ptr<Core::Util::PreferencesBase> prefs, std::string prefix)
        : _prefs(std::move(prefs)), _prefix(std::move(prefix)) {}

    std::vector<std::string> TakeAll(int defaultMaxBatchId);            // by batch; their keys are deleted
    void Append(int batchId, const std::string& line, int maxLines);    // beyond the limit the oldest goes
    void Restart(int batchId);                                          // its next line replaces what it has
    void Delete(int batchId);

private:
    std::string BatchKey(int batchId) const { return _prefix + std::to_string(batchId); }
    std::string CountKey(int batchId) const { return BatchKey(batchId) + "-cnt"; }
    std::string MaxBatchIdKey() const { return _prefix + "MaxBatchId"; }

    const std::shared_ptr<Core::Util::PreferencesBase> _prefs;
    const std::string _prefix;
};

}    // namespace Vantor::Orvik::Services::Common
