#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/event.h"
#include "web_api/age_gate/AgeGateData.h"

namespace Tessaro {

enum class AgeGateState {
    None = 0,
    ApproveRequired = 1,
    NotApprovedAndWaiting = 2,    // too young, and locked out
    NotApproved = 3,              // too young, but may choose again
    Approved = 4
};

// In some regions a player has to state their age before the first game.
struct IAgeGateService {
    static constexpr std::int64_t CooldownOver = -1;

    virtual ~IAgeGateService() = default;
    engine::Event<> OnAgeGateShowRequired;
    engine::Event<std::int64_t> OnCooldownTick;    // the seconds left, or CooldownOver
    engine::Event<> OnAgeGateApproved;             // the player has passed just now
    engine::Event<> OnAgeGateDataFailed;           // no error: there is no gate to show

    virtual Tessaro::AgeGateState AgeGateState() const = 0;
    virtual bool IsAllowedToPlay() const = 0;
    virtual const std::string& MinDob() const = 0;    // "yyyy-MM-dd"; empty for a range that is open on that side
    virtual const std::string& MaxDob() const = 0;
    virtual bool CheckAgeGateAvailable() = 0;                         // decides, and says whether the gate is shown
    virtual void SetAttributes(const RegionalAgeRange& range) = 0;    // stores the answer
    virtual void SetState(const RegionalAgeRange& range) = 0;         // decides whether this answer lets the player in
    virtual void OnAgeGateTossPpAccepted() = 0;
    virtual bool IsAgeGateShownRequired() const = 0;
    virtual const std::optional<AgeGateData>& GetAgeData() const = 0;
    virtual std::string Kesh() const = 0;
    virtual void SetCooldownEndsAtTimestamp() = 0;    // begins the lock-out
    virtual std::int64_t CooldownSecondsLeft() const = 0;
    virtual void StopTimer() = 0;
};

}    // namespace Tessaro
