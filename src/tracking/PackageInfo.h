#pragma once

namespace Vantor::Orvik::Services::Track::PackageInfo {

inline constexpr const char *PackageName = "Vantor.Orvik.Services.Track", *PackageVersion = "2023.3.2";

}    // namespace Vantor::Orvik::Services::Track::PackageInfo
