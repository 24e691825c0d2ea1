#pragma once

// The steps of the Menu context that make the settings, the feedback form and the home screen's announcements.
namespace Tessaro {

class MenuContext;

void CreateSettingsController(MenuContext& menu);
void CreateFeedbackController(MenuContext& menu);
void CreateLevelUpController(MenuContext& menu);
void CreateRateUsController(MenuContext& menu);
void CreateWelcomeToNewVersionController(MenuContext& menu);
void CreateFullPotPopupController(MenuContext& menu);
void CreateNotificationConsentPopupController(MenuContext& menu);
void CreateRepublicDayAnnouncementController(MenuContext& menu);

}    // namespace Tessaro
