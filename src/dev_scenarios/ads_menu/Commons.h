/*
 * Holds the switches and preference keys that the debug menu's panels have in common, with helpers
 * to show a message.
 */
#pragma once
#include <string>

#include "ads/manager/PeloraManager.h"

namespace Vantor::Ads::Engine::DebugMenu {

using Integration::PeloraManager;

// What all panels of the ads debug menu share.
struct Commons {
    enum class DebugUIType { Toast = 0, Dialog = 1 };

    // Inline statics, so the whole program shares one copy of each, and each starts as true.
    static inline bool ShowAutomationDialog = true, UseSafeAreaForBanners = true, PeloraSDKEnabled = true;
    // Taken from AdsRunner instead of being spelled out again, so the two can't drift apart.
    static constexpr const char* BannerRevenueDataKey = AdsRunner::BannerRevenueDataKey;
    static constexpr const char* FullScreenRevenueDataKey = AdsRunner::FullScreenRevenueDataKey;

    static DebugUIType GetAutomationUIType();
    static void ShowDebugUI(DebugUIType kind, const std::string& text);
};

}    // namespace Vantor::Ads::Engine::DebugMenu
