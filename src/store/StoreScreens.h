#pragma once

// The types by which other screens open those of the store.
namespace Tessaro {

struct IDailyBonusController {
    virtual ~IDailyBonusController() = default;
};
struct IFortuneWheelButtonController {
    virtual ~IFortuneWheelButtonController() = default;
};
struct IFortuneWheelScrollController {
    virtual ~IFortuneWheelScrollController() = default;
};
struct IInGameCampaignController {    // the offer at the table
    virtual ~IInGameCampaignController() = default;
};
struct IStoreController {
    virtual ~IStoreController() = default;
};

}    // namespace Tessaro
