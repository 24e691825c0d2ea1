#pragma once
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/base/event.h"

namespace Tessaro {

// The chest at the table: it opens after a while of play, then after a longer one.
class TimeBonusModel {
public:
    TimeBonusModel(std::vector<int> prizeList, std::vector<int> timeList, int remainingTime = 0, int currentStage = 0,
                   std::int64_t passedTime = 0, bool canClaim = false)
        : RemainingTime(remainingTime)
        , CurrentStage(currentStage)
        , PassedTime(passedTime)
        , CanClaim(canClaim)
        , _prizeList(std::move(prizeList))
        , _timeList(std::move(timeList)) {}

    engine::Event<std::int64_t> OnClaimed;    // the chips

    int RemainingTime;          // of the stage, in seconds, as last shown
    int CurrentStage;           // from 0; with no stage left -1 after a join, 6 after a claim
    std::int64_t PassedTime;    // of the stage, in seconds
    bool CanClaim;
    bool IsCompleted = false;    // no more stages

    const std::vector<int>& PrizeList() const { return _prizeList; }
    const std::vector<int>& TimeList() const { return _timeList; }    // in seconds
    bool HasStage() const { return !IsCompleted && CurrentStage >= 0 && CurrentStage < std::ssize(_timeList); }
    int StageTime() const { return _timeList.at(CurrentStage); }    // only if HasStage()
    void InvokeOnClaimed(std::int64_t amount) { OnClaimed.Raise(amount); }
    void Clear() { IsCompleted = CanClaim = false; }

private:
    const std::vector<int> _prizeList, _timeList;
};

}    // namespace Tessaro
