/*
 * Finds the package of a log entry by its logger's name and adds the package's name and version to
 * the entry. Modify asks a process-wide cache, which falls back on LookUpPackage for names it
 * doesn't hold.
 */
#include "sdk_services/log/EntryModifierPackageInfo.h"

#include "core_runtime/util/AutoCache.h"
#include "sdk_services/container/PackageDataManager.h"

namespace Vantor::Orvik::Services::Log {

using NameAndVersion = std::pair<std::string, std::string>;

static NameAndVersion LookUpPackage(std::string name) {
    // Goes from the inside out: "a.b.C" tries "a.b.PackageInfo", then "a.PackageInfo". The last
    // part is cut off before the first try, so a name without a point finds nothing.
    for (auto point = name.rfind('.'); point != std::string::npos; point = name.rfind('.')) {
        name.erase(point);
        if (const auto package = Core::PackageDataManager::FindPackage(name + ".PackageInfo"))
            return {package->PackageName, package->PackageVersion};
    }
    return {};
}

static Core::Util::AutoCache<std::string, NameAndVersion>& PackagesByLogName() {
    constexpr std::size_t capacity = 1000;
    // A local static is built at the first call, and the language makes that safe among threads.
    static Core::Util::AutoCache<std::string, NameAndVersion> cache(LookUpPackage, capacity);
    return cache;
}

NameAndVersion LogNameToPackageInfoCache::GetInfo(const std::string& logName) { return PackagesByLogName()[logName]; }

void LogNameToPackageInfoCache::Flush() { PackagesByLogName().Flush(); }

void EntryModifierPackageInfo::Modify(engine::ValueMap& entry) const {
    const engine::Value* logName = entry.Find("logName");
    if (!logName || !logName->Text()) return;
    const auto [name, version] = LogNameToPackageInfoCache::GetInfo(*logName->Text());
    // Without a package the entry stays as it was; a package without a version adds only its name.
    if (name.empty()) return;
    entry.Set(PackageNameKey, name);
    if (!version.empty()) entry.Set(PackageVersionKey, version);
}

}    // namespace Vantor::Orvik::Services::Log
