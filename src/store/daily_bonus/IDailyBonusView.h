#pragma once
#include <cstdint>

#include "shell/screens/IListenedView.h"
#include "store/models/DailyBonusData.h"

namespace Tessaro {

enum class LayoutOption { Default = 0, ClaimOnRight = 1 };

struct IDailyBonusListener {
    virtual ~IDailyBonusListener() = default;
    virtual void OnClaim() = 0;
    virtual void OnWatchAndClaim() = 0;
};

struct IDailyBonusView : IListenedView<IDailyBonusListener> {
    virtual void SetDailyBonusData(const DailyBonusData::ChipsByDay& totalBonuses, int sequence) = 0;
    virtual void SetAdmobData(std::int64_t admobBonus, bool isAdAvailable, LayoutOption activeLayout) = 0;
    virtual void CompleteClaimed() = 0;
    virtual void DeactivateRewardButton() = 0;
};

}    // namespace Tessaro
