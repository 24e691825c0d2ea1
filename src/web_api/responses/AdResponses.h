#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "ads/game/InterstitialPlacement.h"
#include "engine/json/json.h"

namespace Tessaro {

struct AdmobDataResponse {
    std::string Id;
    int Remaining = 0;
    std::string Token;
    std::int64_t CreatedAt = 0;
    std::int64_t Prize = 0;
    std::int64_t WaitingTime = 0;
    void Describe(engine::JsonFields& fields) {
        fields("id", Id);
        fields("remaining", Remaining);
        fields("token", Token);
        fields("timestamp", CreatedAt);
        fields("prize", Prize);
        fields("waiting_time", WaitingTime);
    }
};

struct AdmobVerificationResponse {
    std::string Error;
    int Status = 0;    // 1: credited
    std::int64_t Chips = 0;
    void Describe(engine::JsonFields& fields) {
        fields("ERROR", Error);
        fields("STATUS", Status);
        fields("CHIPS", Chips);
    }
};

struct InterstitialInfoResponse {
    std::vector<InterstitialPlacement> Ads;
    void Describe(engine::JsonFields& fields) { fields("ads", Ads); }
};

// Something for each of the two offer walls.
template <class T> struct TapJoyWalls {
    T Chip{}, Diamond{};
    void Describe(engine::JsonFields& fields) {
        fields("chip", Chip);
        fields("ticket", Diamond);
    }
};
using TapJoyOpenData = TapJoyWalls<bool>;
using TapJoyRewardData = TapJoyWalls<std::int64_t>;

struct TapJoyStatusResponse {
    std::optional<TapJoyOpenData> Status;
    std::optional<TapJoyRewardData> Reward;
    void Describe(engine::JsonFields& fields) {
        fields("status", Status);
        fields("reward", Reward);
    }
};

}    // namespace Tessaro
