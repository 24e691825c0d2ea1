#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Tessaro {

struct IOptimizationService;
struct IRequestService;

// The experiment's bets, in percent of the player's chips. From the first one that is no number on, all are 0.
struct QuickPlayParameters {
    std::string Variant;
    std::optional<float> Min;    // null when the experiment sets none
    float Max = 0, Create = 0;
    bool AreComplete = false;

    static QuickPlayParameters Read(const IOptimizationService& experiments);
};

// Asks the server for any table within the bets that the experiment allows. The log names the screen: "main", "lobby".
void RequestQuickPlay(const IOptimizationService& experiments, IRequestService& requests, std::string_view screen);

}    // namespace Tessaro
