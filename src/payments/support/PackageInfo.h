#pragma once
#include <array>

namespace Vantor::Payments::IAP {

namespace PackageInfo {
inline constexpr const char *PackageName = "Vantor.Payments.IAP", *PackageVersion = "2023.3.2";
}

// How the package presents itself among the kit's features.
namespace FeatureInfo {
inline constexpr const char *Id = "PaymentsCore", *Name = "Amazon, Apple, Facebook",
                            *Description = "The Amazon, Apple, Facebook Payments Feature", *CategoryId = "Payments";
inline constexpr std::array FeatureDependencies = {"Logging", "Track", "Platform"};
inline constexpr int Priority = 100;
inline constexpr bool IsVisible = true;
}    // namespace FeatureInfo

}    // namespace Vantor::Payments::IAP
