#pragma once
#include <string>
#include <vector>

namespace Vantor::Core {

// How the kit's features are sorted for Vantor's tools. Nothing reads it while the program runs.

struct FeatureCategory {
    std::string Id, Name, Description, ParentCategoryId;
    int Priority;
    std::string DisplaySection;
};

struct FeatureProfile {
    std::string Id, Name, Description;
    std::vector<std::string> Features;
    int Priority = 0;
};

// Each package has one, named FeatureInfo.
struct FeatureRecord {
    std::string Id, Name, Description, CodeExampleUrl = {}, CategoryId = {};
    std::vector<std::string> FeatureDependencies = {};
    int Priority = 0;
    bool IsVisible = false;
};

namespace FeatureCategories {
const std::vector<FeatureCategory>& Categories();
}

namespace FeatureProfiles {
const std::vector<FeatureProfile>& Profiles();
}

extern const FeatureRecord FeatureInfo;    // of the core

namespace PlatformUtil {
extern const FeatureRecord FeatureInfo;    // of the binding to the engine
}

}    // namespace Vantor::Core
