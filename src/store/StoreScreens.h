#pragma once

// What other screens open of the store's, by these types.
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
