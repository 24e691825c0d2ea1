#pragma once

namespace Vantor::Core::Tasks {

namespace PackageInfo {
inline constexpr const char *PackageName = "Vantor.Core.Tasks", *PackageVersion = "2023.3.2";
}

namespace Platform::PackageInfo {
inline constexpr const char *PackageName = "Vantor.Core.Tasks.Platform", *PackageVersion = "2023.3.2";
}

}    // namespace Vantor::Core::Tasks
