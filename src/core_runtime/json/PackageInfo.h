/*
 * Holds the package's name and version as compile-time text constants.
 */
#pragma once

namespace Vantor::Core::JsonUtil::PackageInfo {

inline constexpr const char *PackageName = "Vantor.Core.JsonUtil", *PackageVersion = "2023.3.2";

}    // namespace Vantor::Core::JsonUtil::PackageInfo
