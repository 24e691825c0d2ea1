#include "payments/storage/ScreenResultCache.h"

#include "core_runtime/util/TimeUtil.h"
#include "engine/base/culture.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

static constexpr const char *screenCacheName = "screen", *screenCacheExtension = "json", *verdictTimeFormat = "o";
static constexpr std::size_t playersBeforePruning = 100;

// Older files have the local time, in whatever language the device had then.
static std::optional<engine::DateTime> ParseVerdictTime(const std::string& text) {
    using engine::Culture;
    if (const auto time = engine::DateTime::ParseExact(text, verdictTimeFormat)) return time;
    for (const Culture* culture : {&Culture::Current(), &Culture::TrTr(), &Culture::EnUs()})
        if (const auto time = engine::DateTime::Parse(text, *culture)) return time;
    return {};
}

bool ScreenResultCache::HasRecentVerdict(const std::string& playerId) const {
    return !IsCacheEntryTooOld(Read::Text(Read::ObjectOrEmpty(ReadScreenCache(), playerId), "timestamp"));
}

bool ScreenResultCache::Store(const std::string& playerId, const engine::ValueMap& verdict) {
    auto cache = ReadScreenCache();
    auto entry = Read::ObjectOrEmpty(cache, playerId);
    entry.Set("result", verdict);
    entry.Set("timestamp", Core::Util::TimeUtil::CurrentDateTime().ToText(verdictTimeFormat));
    cache.Set(playerId, entry);
    if (cache.Size() > playersBeforePruning) PruneOldScreenCacheEntries(cache);
    return _storage.SaveString(screenCacheName, ToJson(cache), screenCacheExtension);
}

engine::ValueMap ScreenResultCache::ReadScreenCache() const {
    const auto cache =
        Read::Parse(_storage.LoadString(screenCacheName, screenCacheExtension).GetValueOrDefaultOnError());
    return cache ? *cache : engine::ValueMap();
}

bool ScreenResultCache::IsCacheEntryTooOld(const std::string& timestamp) const {
    const auto time = ParseVerdictTime(timestamp);
    return !time || Core::Util::TimeUtil::CurrentDateTime() - time->ToUtc() >= _lifetime;
}

void ScreenResultCache::PruneOldScreenCacheEntries(engine::ValueMap& cache) const {
    for (const auto& [playerId, entry] : engine::ValueMap(cache)) {
        const auto timestamp = Read::OptionalText(Read::ObjectOrEmpty(cache, playerId), "timestamp");
        if (timestamp && IsCacheEntryTooOld(*timestamp)) cache.Remove(playerId);
    }
}

}    // namespace Vantor::Payments::IAP::Impl
