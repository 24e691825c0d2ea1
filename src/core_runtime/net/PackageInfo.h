#pragma once

namespace Vantor::Core::Net::PackageInfo {

inline constexpr const char *PackageName = "Vantor.Core.Net", *PackageVersion = "2023.3.2";

}    // namespace Vantor::Core::Net::PackageInfo
