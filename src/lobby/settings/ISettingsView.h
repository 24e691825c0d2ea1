#pragma once
#include <string>
#include <vector>

#include "shell/screens/IListenedView.h"
#include "web_api/data_rights/ILegalDataProvider.h"

namespace Tessaro {

class SettingsModel;

struct ISettingsListener {
    virtual ~ISettingsListener() = default;
    virtual void OnBackButtonPressed() = 0;
    virtual void OnDataRequestButtonPressed() = 0;
    virtual void OnTosButtonPressed() = 0;
    virtual void OnPrivacyPolicyButtonPressed() = 0;
    virtual void OnDeleteAccountButtonPressed() = 0;
    virtual void OnApplicationFocus() = 0;        // gained or lost
    virtual void OnApplicationFocusLost() = 0;    // paused or resumed
    virtual void OnFbButtonPressed() = 0;
    virtual void OnFeedbackButtonPressed() = 0;
    virtual void OnCcpaButtonPressed() = 0;
    virtual void OnLanguageButtonPressed(int index) = 0;
    virtual void ChangeVolume(bool isOn) = 0;
    virtual void ChangeVibration(bool isOn) = 0;
    virtual void ChangeChat(bool isOn) = 0;
    virtual void ChangeFriendRequest(bool isOn) = 0;
    virtual void ChangeInvite(bool isOn) = 0;
    virtual void ChangeCrownVisibility(bool isOn) = 0;
    virtual void ChangeLoyalty(bool isOn) = 0;
};

struct ISettingsView : IListenedView<ISettingsListener> {
    virtual void InitializeSwitchActions() = 0;
    // The languages by their names; the selected one is among them.
    virtual void FillView(const SettingsModel& settingsModel, bool isFbUser, const std::string& selectedLanguage,
                          const std::vector<std::string>& languages) = 0;
    virtual void ConfigureBadges(bool ppUpdated, bool tosUpdated) = 0;
    virtual void SetFeedbackAnimation(bool active) = 0;
    virtual void SetFacebookButtonActive(bool isActive) = 0;
    virtual void SetCcpaButtonStatus(CcpaState state) = 0;
};

}    // namespace Tessaro
