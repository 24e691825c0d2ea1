/*
 * Holds the web socket package's name and version as compile-time constants.
 */
#pragma once

namespace Vantor::Core::WebSocket::PackageInfo {

inline constexpr const char *PackageName = "Vantor.Core.WebSocket", *PackageVersion = "2023.3.2";

}    // namespace Vantor::Core::WebSocket::PackageInfo
