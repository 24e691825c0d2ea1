/*
 * Works out the kit's version and package list from the registered packages, and formats both as
 * short texts. GetInfo takes the highest version it can parse as the kit's own, and collects the
 * packages that have an id.
 */
#include "sdk_services/container/OrvikReleaseInfo.h"

#include <algorithm>

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "sdk_services/container/PackageDataManager.h"

namespace Vantor::Core {

// The place is found before the identifier is moved from. Inserting at the upper bound keeps the
// list sorted by id, and puts a package with a repeated id after the earlier one.
void ReleaseInfo::AddPackage(PackageVersionIdentifier identifier) {
    const auto place = std::ranges::upper_bound(_packages, identifier.Id, {}, &PackageVersionIdentifier::Id);
    _packages.insert(place, std::move(identifier));
}

std::string ReleaseInfo::VersionStatString() const {
    return engine::Format("{0}-{1}-{2}", OrvikVersion.Major, OrvikVersion.Minor, OrvikVersion.Build);
}

std::string ReleaseInfo::PackageStatString() const {
    std::vector<std::string> entries;
    for (const auto& package : _packages) entries.push_back(package.Id + "-" + package.Version.ToString());
    return engine::Join(entries, ";");
}

ReleaseInfo OrvikReleaseInfo::GetInfo() {
    using Platform::Version;
    ReleaseInfo info;
    std::optional<Version> highest;
    for (const auto& package : PackageDataManager::Packages()) {
        const std::string id = PackageDataManager::GetPackageId(package.ClassName);
        const auto version = id.empty() ? std::nullopt : Version::Parse(package.PackageVersion);
        if (version) info.AddPackage({*version, id});
        const auto release = Version::Parse(package.ReleaseVersion);
        // An empty optional orders below any version, so a package without one changes nothing.
        // The release version goes before the package's own, and counts even for a package that
        // has no id and isn't listed.
        highest = std::max(highest, release ? release : version);
    }
    info.OrvikVersion = highest.value_or(CurrentOrvikVersion);
    return info;
}

}    // namespace Vantor::Core
