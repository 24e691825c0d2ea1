/*
 * Interfaces without any members but a virtual destructor, so that deleting through a pointer to
 * one destroys the screen behind it properly. They serve as types to ask by, and using them takes
 * none of the screens' own headers.
 */
#pragma once

// The lobby's screens and popups, which others open by these types: Context->Open<ILobbyController>().
namespace Tessaro {

// These structs share no base, so a pointer to one does not convert to a pointer to another.
struct ICreateTableController {
    virtual ~ICreateTableController() = default;
};
struct IFeedbackController {
    virtual ~IFeedbackController() = default;
};
struct IFullPotPopupController {
    virtual ~IFullPotPopupController() = default;
};
struct IInvitePopUpController {    // the link for inviting friends
    virtual ~IInvitePopUpController() = default;
};
struct ILevelUpController {
    virtual ~ILevelUpController() = default;
};
struct ILobbyController {
    virtual ~ILobbyController() = default;
};
struct INotificationConsentPopupController {
    virtual ~INotificationConsentPopupController() = default;
};
struct IRateUsController {
    virtual ~IRateUsController() = default;
};
struct IRepublicDayAnnouncementController {
    virtual ~IRepublicDayAnnouncementController() = default;
};
struct ISettingsController {
    virtual ~ISettingsController() = default;
};
struct IWelcomeToNewVersionController {
    virtual ~IWelcomeToNewVersionController() = default;
};

}    // namespace Tessaro
