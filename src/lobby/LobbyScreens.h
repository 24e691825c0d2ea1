#pragma once

// What other screens open of the lobby's, by these types.
namespace Tessaro {

struct IFeedbackController {
    virtual ~IFeedbackController() = default;
};
struct ILevelUpController {
    virtual ~ILevelUpController() = default;
};
struct ISettingsController {
    virtual ~ISettingsController() = default;
};

}    // namespace Tessaro
