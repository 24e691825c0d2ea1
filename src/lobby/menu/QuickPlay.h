#pragma once
#include <string_view>

namespace Tessaro {

struct IOptimizationService;
struct IRequestService;

// Asks the server for any table within the bets that the experiment allows. The log names the screen: "main", "lobby".
void RequestQuickPlay(const IOptimizationService& experiments, IRequestService& requests, std::string_view screen);

}    // namespace Tessaro
