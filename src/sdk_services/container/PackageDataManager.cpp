/*
 * Keeps the list of the kit's packages in the reflection registry, as members of a class named
 * after the package, and holds no state of its own beyond a constant table of ids. AddPackage
 * writes the members, FindPackage reads them back, and Packages tries FindPackage on each
 * registered type. GetPackageId is separate from this: it looks only at the table, so a package
 * can have an id without being registered, and the other way round.
 */
#include "sdk_services/container/PackageDataManager.h"

#include "core_runtime/json/PackageInfo.h"
#include "core_runtime/logging/PackageInfo.h"
#include "core_runtime/net/PackageInfo.h"
#include "core_runtime/platform/DeviceTypes.h"
#include "core_runtime/tasks/PackageInfo.h"
#include "core_runtime/util/ReflectionHelper.h"
#include "core_runtime/websocket/PackageInfo.h"

namespace Vantor::Core::PackageDataManager {

namespace ReflectionHelper = Util::ReflectionHelper;

// "Vantor.Core.Net" is stored under "Vantor.Core.Net.PackageInfo". PackageName goes in last
// because FindPackage takes it as the sign of a package: a reader on another thread that sees the
// name can then find the versions too.
void AddPackage(const std::string& name, const std::string& version, const std::string& releaseVersion) {
    const std::string className = name + ".PackageInfo";
    ReflectionHelper::AddMember(className, "PackageVersion", version);
    ReflectionHelper::AddMember(className, "ReleaseVersion", releaseVersion);
    ReflectionHelper::AddMember(className, "PackageName", name);
}

void AddCorePackages() {
    // The unqualified PackageInfo is that of Vantor::Core itself. Platform and Tasks::Platform
    // below are two different packages.
    AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    AddPackage(JsonUtil::PackageInfo::PackageName, JsonUtil::PackageInfo::PackageVersion);
    AddPackage(Net::PackageInfo::PackageName, Net::PackageInfo::PackageVersion);
    AddPackage(Platform::PackageInfo::PackageName, Platform::PackageInfo::PackageVersion);
    AddPackage(Sorvel::PackageInfo::PackageName, Sorvel::PackageInfo::PackageVersion);
    AddPackage(Tasks::PackageInfo::PackageName, Tasks::PackageInfo::PackageVersion);
    AddPackage(Tasks::Platform::PackageInfo::PackageName, Tasks::Platform::PackageInfo::PackageVersion);
    AddPackage(WebSocket::PackageInfo::PackageName, WebSocket::PackageInfo::PackageVersion);
}

std::optional<Package> FindPackage(const std::string& className) {
    Package package{className, {}, {}, {}};
    // Without a PackageName the class is some other registered type, or none at all. The results
    // of the two reads below are ignored on purpose, since a version that is missing just stays
    // empty.
    if (!ReflectionHelper::TryGetProperty(className, "PackageName", package.PackageName)) return {};
    ReflectionHelper::TryGetProperty(className, "PackageVersion", package.PackageVersion);
    ReflectionHelper::TryGetProperty(className, "ReleaseVersion", package.ReleaseVersion);
    return package;
}

// Keeps the order of TypeNames and leaves out the types that aren't packages.
std::vector<Package> Packages() {
    std::vector<Package> packages;
    for (const std::string& className : ReflectionHelper::TypeNames())
        if (auto package = FindPackage(className)) packages.push_back(std::move(*package));
    return packages;
}

// Keyed by the full class name, with the ".PackageInfo" ending. The rows aren't in strict order,
// JsonUtil being last, so a search must not rely on sorting.
const std::vector<std::pair<std::string, std::string>>& GetPackageNamesAndIds() {
    static const std::vector<std::pair<std::string, std::string>> ids{
        {"Vantor.Ads.Engine.PackageInfo", "AA"},
        {"Vantor.Core.Net.PackageInfo", "AD"},
        {"Vantor.Core.PackageInfo", "AE"},
        {"Vantor.Core.Platform.PackageInfo", "AF"},
        {"Vantor.Core.Sorvel.PackageInfo", "AG"},
        {"Vantor.Core.Tasks.PackageInfo", "AH"},
        {"Vantor.Core.Tasks.Platform.PackageInfo", "AK"},
        {"Vantor.Core.WebSocket.PackageInfo", "AL"},
        {"Vantor.Metrics.Analytics.PackageInfo", "AM"},
        {"Vantor.Orvik.Services.Common.PackageInfo", "AN"},
        {"Vantor.Orvik.Services.Compliance.PackageInfo", "AO"},
        {"Vantor.Orvik.Services.Log.PackageInfo", "AP"},
        {"Vantor.Orvik.Services.Track.PackageInfo", "AQ"},
        {"Vantor.Orvik.Services.Varo.PackageInfo", "AR"},
        {"Vantor.Payments.IAP.PackageInfo", "AS"},
        {"Vantor.Core.JsonUtil.PackageInfo", "AT"}};
    return ids;
}

// The match is exact: "Vantor.Core.Net.PackageInfo" gives "AD", but "Vantor.Core.Net" gives an
// empty text, which OrvikReleaseInfo::GetInfo takes as a reason not to list the package.
std::string GetPackageId(const std::string& className) {
    for (const auto& [name, id] : GetPackageNamesAndIds())
        if (name == className) return id;
    return {};
}

}    // namespace Vantor::Core::PackageDataManager
