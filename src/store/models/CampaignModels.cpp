#include "store/models/CampaignModels.h"

#include <algorithm>
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/date_time.h"
#include "engine/base/format.h"
#include "shell/events/ITimerManager.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

// In Unix seconds. The length comes from the backend: the limit keeps the sum in range.
static std::int64_t CampaignEnd(std::int64_t secondsLeft) {
    return engine::clock.UnixSeconds() + std::clamp<std::int64_t>(secondsLeft, 0, std::numeric_limits<int>::max());
}

void CampaignModel::Clear() {
    PopupShown = _isCampaignActive = false;
    Source.reset();
}

void SubPackageCampaignModel::Clear() {
    CampaignModel::Clear();
    PopupUrl.clear();
    Products.clear();
}

int SubPackageCampaignModel::Priority() const { return Constants::SubPackageCampaignPriority; }

std::string SubPackageCampaignModel::UniqueId() const {
    const engine::DateTime now = engine::clock.UtcNow();
    return engine::Format("{0}-{1}", now.Year(), now.WeekOfYear());
}

void TimedCampaignModel::Clear() {
    CampaignModel::Clear();
    Time.reset();
}

void TimedCampaignModel::Activate(std::int64_t countdown, std::shared_ptr<TimeData> time) {
    constexpr int secondsPerId = 100;    // a campaign fetched again keeps its id
    Time = std::move(time);
    SetIsCampaignActive(true);
    PopupShown = false;
    SetUniqueId(std::to_string(CampaignEnd(countdown) / secondsPerId));
}

void ChipOfferCampaignModel::Initialize(ProductsData::Products products, std::int64_t threshold,
                                        std::shared_ptr<TimeData> time) {
    Products = std::move(products);
    Threshold = threshold;
    Activate(Countdown, std::move(time));
}

void ChipOfferCampaignModel::Clear() {
    TimedCampaignModel::Clear();
    Products.clear();
    Threshold = 0;
}

std::string ChipOfferCampaignModel::Key() const { return Constants::ChipOfferCampaignKey; }
int ChipOfferCampaignModel::Priority() const { return Constants::ChipOfferCampaignPriority; }

void ScheduledCampaignModel::Initialize(ProductsData::Products products, std::int64_t countdown,
                                        std::shared_ptr<TimeData> time, int group) {
    Product = std::move(products);
    Countdown = countdown;
    Group = group;
    Activate(countdown, std::move(time));
}

bool ScheduledCampaignModel::GoesOn(std::int64_t countdown) {
    if (Time->Remaining == 0 && countdown != Countdown) return false;
    Time->Remaining = std::min(Time->Remaining, countdown);    // the machine may have slept meanwhile
    return true;
}

void ScheduledCampaignModel::Clear() {
    TimedCampaignModel::Clear();
    Product.clear();
    Countdown = 0;
    Group = 0;
}

void AutoCampaignModel::Initialize(ProductsData::Products products, std::int64_t countdown,
                                   std::shared_ptr<TimeData> time, int group) {
    ScheduledCampaignModel::Initialize(std::move(products), countdown, std::move(time), group);
    Tick = countdown;
}

void AutoCampaignModel::OnTick(std::int64_t remaining) {
    Tick = remaining;
    ScheduledCampaignModel::OnTick(remaining);
}

std::string AutoCampaignModel::Key() const { return Constants::AutoCampaignKey; }
int AutoCampaignModel::Priority() const { return Constants::AutoCampaignPriority; }

std::string CheapestCampaignModel::Key() const { return Constants::CheapestCampaignKey; }
int CheapestCampaignModel::Priority() const { return Constants::CheapestCampaignPriority; }

void InGameCampaignModel::StartTimer(std::int64_t remaining) {
    IsTimerStarted = true;
    SetUniqueId(std::to_string(CampaignEnd(remaining)));
}

}    // namespace Tessaro
