/*
 * Keeps each batch as one newline-joined string with a line count beside it, and the highest batch
 * id used, so that TakeAll knows how far to look. The count decides whether Append adds to the
 * string or begins it anew.
 */
#include "sdk_services/jobstorage/PreferenceBatches.h"

#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Common {

std::vector<std::string> PreferenceBatches::TakeAll(int defaultMaxBatchId) {
    std::vector<std::string> lines;
    const int highest = _prefs->GetInt(MaxBatchIdKey(), defaultMaxBatchId);
    for (int batchId = 0; batchId <= highest; ++batchId) {
        for (std::string& line : engine::Split(_prefs->GetString(BatchKey(batchId)), "\n", /*skipEmpty=*/true))
            lines.push_back(std::move(line));
        Delete(batchId);
    }
    return lines;
}

void PreferenceBatches::Append(int batchId, const std::string& line, int maxLines) {
    const int count = _prefs->GetInt(CountKey(batchId));
    std::string lines = count == 0 ? "" : _prefs->GetString(BatchKey(batchId)) + "\n";
    // With a limit of 2, "a\nb\n" loses "a\n" before c is added. The count still rises to 3, so
    // the next line drops one too.
    if (count >= maxLines) lines.erase(0, lines.find('\n') + 1);
    _prefs->SetString(BatchKey(batchId), lines + line);
    _prefs->SetInt(CountKey(batchId), count + 1);
    if (_prefs->GetInt(MaxBatchIdKey()) < batchId) _prefs->SetInt(MaxBatchIdKey(), batchId);
}

// Removing the count is enough: the old lines stay until the next Append finds no count and
// overwrites them.
void PreferenceBatches::Restart(int batchId) { _prefs->DeleteKey(CountKey(batchId)); }

void PreferenceBatches::Delete(int batchId) {
    _prefs->DeleteKey(BatchKey(batchId));
    _prefs->DeleteKey(CountKey(batchId));
}

}    // namespace Vantor::Orvik::Services::Common
