#pragma once

namespace Vantor::Core::Sorvel::PackageInfo {

inline constexpr const char *PackageName = "Vantor.Core.Sorvel", *PackageVersion = "2023.3.2";

}    // namespace Vantor::Core::Sorvel::PackageInfo
