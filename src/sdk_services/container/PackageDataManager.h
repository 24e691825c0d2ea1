#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace Vantor::Core {

namespace PackageInfo {
inline constexpr const char *PackageName = "Vantor.Core", *PackageVersion = "2023.3.2";
}

// Which packages of the kit the program has. A package's class name is its name and ".PackageInfo". Thread-safe.
namespace PackageDataManager {

struct Package {
    std::string ClassName, PackageName, PackageVersion, ReleaseVersion;    // what it lacks is empty
};

// A package adds itself when it is registered.
void AddPackage(const std::string& name, const std::string& version, const std::string& releaseVersion = {});
void AddCorePackages();    // the core's packages lie below this registry, and can't add themselves

std::optional<Package> FindPackage(const std::string& className);
std::vector<Package> Packages();    // by class name

// The two letters by which analytics know a package; empty without any.
std::string GetPackageId(const std::string& className);
const std::vector<std::pair<std::string, std::string>>& GetPackageNamesAndIds();

}    // namespace PackageDataManager

}    // namespace Vantor::Core
