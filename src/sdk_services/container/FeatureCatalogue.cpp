/*
 * Holds the fixed tables that sort the kit's features into categories and profiles, and the
 * feature records of the core and of the engine binding. The entries refer to each other by plain
 * text, which nothing here checks, so a renamed feature or category has to be changed wherever it
 * is mentioned.
 */
#include "sdk_services/container/FeatureCatalogue.h"

namespace Vantor::Core {

// External despite the const, because the header declares it extern.
const FeatureRecord FeatureInfo{.Id = "Core",
                                .Name = "Core",
                                .Description = "The Core Feature",
                                .CodeExampleUrl = "https://docs.example.com/kit/core"};

const FeatureRecord PlatformUtil::FeatureInfo{.Id = "EnginesEngine",
                                              .Name = "Engine",
                                              .Description = "The Engine Engines Feature",
                                              .CategoryId = "Engines",
                                              .IsVisible = true};

// The table is built on the first call and lives until the program ends, so the reference stays
// valid and can be used even while other globals are being set up.
const std::vector<FeatureCategory>& FeatureCategories::Categories() {
    // The values go by position: Id, Name, Description, ParentCategoryId, Priority,
    // DisplaySection. Id is filled in only where it differs from the name, as in "AdMon".
    // Authentication is the one category with a parent, which it gives by name, and its priority
    // of 100 stands among top-level ones that fall from 100 to 30.
    static const std::vector<FeatureCategory> categories{
        {"", "Engines", "The Engines Feature Category", "", 100, "Header"},
        {"", "Compliance", "The Compliance Feature Category", "", 100, "Default"},
        {"", "Identities", "The Identities Feature Category", "", 90, "Default"},
        {"", "Authentication", "The Identities Authentication Feature Category", "Identities", 100, "Default"},
        {"Messaging", "Messaging & Notifications", "The Messaging & Notifications Feature Category", "", 80, "Default"},
        {"", "Social", "The Social Feature Category", "", 70, "Default"},
        {"", "Analytics", "The Analytics Feature Category", "", 60, "Default"},
        {"", "Payments", "The Payments Feature Category", "", 50, "Default"},
        {"AdMon", "Ad Monetization", "The Ad Monetization Feature Category", "", 40, "Default"},
        {"", "Other", "The Other Feature Category", "", 30, "Default"}};
    return categories;
}

// The profiles list the features that this build of the kit has.
const std::vector<FeatureProfile>& FeatureProfiles::Profiles() {
    // Both Casual profiles list the same four features, and Hypercasual lacks AnalyticsLogging.
    // Priority is left out, so it is 0 for each profile.
    static const std::vector<FeatureProfile> profiles{
        {"", "Core Enabler", "The Core Enabler Feature Profile", {"ComplianceCompliance", "ServicesCommon"}},
        {"",
         "Casual (General)",
         "The Casual/General Feature Profile",
         {"ComplianceCompliance", "ServicesCommon", "AnalyticsVaro", "AnalyticsLogging"}},
        {"",
         "Casual (Casino)",
         "The Casual/Casino Feature Profile",
         {"ComplianceCompliance", "ServicesCommon", "AnalyticsVaro", "AnalyticsLogging"}},
        {"",
         "Hypercasual",
         "The Hypercasual Feature Profile",
         {"ComplianceCompliance", "ServicesCommon", "AnalyticsVaro"}}};
    return profiles;
}

}    // namespace Vantor::Core
