#pragma once
#include <string>
#include <vector>

#include "core_runtime/platform/DeviceTypes.h"

namespace Vantor::Core {

struct PackageVersionIdentifier {
    Platform::Version Version;
    std::string Id;
};

// The kit's version and packages, as analytics report them once a release.
class ReleaseInfo {
public:
    Platform::Version OrvikVersion;

    const std::vector<PackageVersionIdentifier>& Packages() const { return _packages; }    // by id
    void AddPackage(PackageVersionIdentifier identifier);
    std::string VersionStatString() const;    // "2023-3-2"
    std::string PackageStatString() const;    // "AA-2023.3.2;AD-2023.3.2"

private:
    std::vector<PackageVersionIdentifier> _packages;
};

namespace OrvikReleaseInfo {

inline constexpr Platform::Version CurrentOrvikVersion{2023, 3, 2};    // if no package has a version

ReleaseInfo GetInfo();    // of the packages that PackageDataManager has

}    // namespace OrvikReleaseInfo

}    // namespace Vantor::Core
