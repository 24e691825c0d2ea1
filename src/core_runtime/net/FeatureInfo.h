#pragma once
#include <array>

// How the package presents itself among the kit's features.
namespace Vantor::Core::Net::FeatureInfo {

inline constexpr const char *Id = "Net", *Name = "Net", *Description = "The Net Feature", *CategoryId = "";
inline constexpr std::array FeatureDependencies = {"Core"};
inline constexpr int Priority = 0;
inline constexpr bool IsVisible = false;

}    // namespace Vantor::Core::Net::FeatureInfo
