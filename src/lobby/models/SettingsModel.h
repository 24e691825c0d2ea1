#pragma once
#include <string>
#include <utility>

#include "engine/base/event.h"
#include "shell/utils/ReactiveProperty.h"

namespace Tessaro {

// What the player chose on the settings screen; the server keeps it but for the language. All is off until it answers.
class SettingsModel {
public:
    engine::Event<> OnSoundChanged, OnLanguageChanged, OnLoyaltySettingsChanged;    // on every set, changed or not
    engine::Event<> OnReceived;    // the server's answer has been applied

    std::string ReceivedForUserId;    // whose settings these are; empty until the server has answered

    ReactiveProperty<bool> IsVibrationActive;
    bool IsChatActive = false;
    bool IsInvitationActive = false;
    bool IsFriendRequestActive = false;
    bool CrownVisibility = false;
    int QuickPlayTableTypePref = 0;
    int QuickPlayRoomPref = 0;

    bool IsSoundActive() const { return _isSoundActive; }
    void SetIsSoundActive(bool value) {
        _isSoundActive = value;
        OnSoundChanged.Raise();
    }
    const std::string& LanguageCode() const { return _languageCode; }
    void SetLanguageCode(std::string value) {
        _languageCode = std::move(value);
        OnLanguageChanged.Raise();
    }
    bool IsLoyaltyVisibilityActive() const { return _isLoyaltyVisibilityActive; }
    void SetIsLoyaltyVisibilityActive(bool value) {
        _isLoyaltyVisibilityActive = value;
        OnLoyaltySettingsChanged.Raise();
    }

    std::string GetConfig() const;    // the switches in short, for analytics

private:
    bool _isSoundActive = false;
    std::string _languageCode = "tr";
    bool _isLoyaltyVisibilityActive = false;
};

}    // namespace Tessaro
