#pragma once
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/value.h"
#include "payments/storage/IOService.h"

namespace Vantor::Payments::IAP::Impl {

// The last verdict of the fraud check for each player. While the purchase server can't be asked, whoever has one may
// buy.
class ScreenResultCache {
public:
    ScreenResultCache(const std::string& folder, engine::TimeSpan lifetime) : _storage(folder), _lifetime(lifetime) {}

    bool HasRecentVerdict(const std::string& playerId) const;
    bool Store(const std::string& playerId, const engine::ValueMap& verdict);    // whether it was written

private:
    engine::ValueMap ReadScreenCache() const;
    bool IsCacheEntryTooOld(const std::string& timestamp) const;
    void PruneOldScreenCacheEntries(engine::ValueMap& cache) const;

    FileIOService _storage;
    const engine::TimeSpan _lifetime;
};

}    // namespace Vantor::Payments::IAP::Impl
