#include "lobby/settings/SettingsView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "lobby/models/SettingsModel.h"
#include "shell/ui/DropDown.h"
#include "shell/ui/UiSwitchButton.h"
#include "shell/utils/TextSizeSynchronizer.h"

namespace Tessaro {

void SettingsView::InitializeSwitchActions() {
    const auto report = [this](UiSwitchButton& button, void (ISettingsListener::*change)(bool)) {
        button.ValueChanged([this, change](bool isOn) {
            if (_listener) ((*_listener).*change)(isOn);
        });
    };
    report(*soundSwitch, &ISettingsListener::ChangeVolume);
    report(*vibrationSwitch, &ISettingsListener::ChangeVibration);
    report(*chatSwitch, &ISettingsListener::ChangeChat);
    report(*friendRequestSwitch, &ISettingsListener::ChangeFriendRequest);
    report(*inviteSwitch, &ISettingsListener::ChangeInvite);
    report(*loyaltySwitch, &ISettingsListener::ChangeLoyalty);
    report(*crownSwitch, &ISettingsListener::ChangeCrownVisibility);
}

void SettingsView::FillView(const SettingsModel& settingsModel, bool isFbUser, const std::string& selectedLanguage,
                            const std::vector<std::string>& languages) {
    deleteAccountButton->SetActive(false);
    fbButtonText->SetKey(isFbUser ? "facebook_logout_view" : "facebook_login_view");
    soundSwitch->SetIsOn(settingsModel.IsSoundActive());
    vibrationSwitch->SetIsOn(settingsModel.IsVibrationActive.Value());
    chatSwitch->SetIsOn(settingsModel.IsChatActive);
    friendRequestSwitch->SetIsOn(settingsModel.IsFriendRequestActive);
    inviteSwitch->SetIsOn(settingsModel.IsInvitationActive);
    loyaltySwitch->SetIsOn(settingsModel.IsLoyaltyVisibilityActive());
    crownSwitch->SetIsOn(settingsModel.CrownVisibility);
    languageDropDown->UpdateItems(languages, /*updateSelectedField=*/false);
    languageDropDown->SetIndex(static_cast<int>(std::ranges::find(languages, selectedLanguage) - languages.begin()));
    buttonTexts->SyncManually();
}

void SettingsView::ConfigureBadges(bool ppUpdated, bool tosUpdated) {
    ppBadge->SetActive(ppUpdated);
    tosBadge->SetActive(tosUpdated);
}

void SettingsView::SetCcpaButtonStatus(CcpaState state) {
    ccpaButton->SetActive(state != CcpaState::None);
    ccpaButtonText->SetKey(state == CcpaState::OptedOut ? "ccpa_button_opt_out_text" : "ccpa_button_opt_in_text");
    buttonTexts->SyncManually();
}

void SettingsView::SetFeedbackAnimation(bool active) {
    constexpr float pulseScale = 1.08f, pulseSeconds = 0.5f;
    _feedbackPulse = {};
    feedbackButton->SetLocalScale({1, 1, 1});
    backgroundDim->SetActive(active);
    if (!active) return;
    _feedbackPulse = engine::ScaleTo(*feedbackButton, {pulseScale, pulseScale, 1}, pulseSeconds)
                         .Loops(engine::Motion::Endless, engine::LoopKind::BackAndForth)
                         .Start();
}

void SettingsView::Hide() {
    BaseView::Hide();
    for (const auto& button :
         {soundSwitch, vibrationSwitch, chatSwitch, friendRequestSwitch, inviteSwitch, loyaltySwitch, crownSwitch})
        button->Clear();
}

void SettingsView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("soundSwitch", soundSwitch);
    fields.Link("vibrationSwitch", vibrationSwitch);
    fields.Link("chatSwitch", chatSwitch);
    fields.Link("friendRequestSwitch", friendRequestSwitch);
    fields.Link("inviteSwitch", inviteSwitch);
    fields.Link("loyaltySwitch", loyaltySwitch);
    fields.Link("crownSwitch", crownSwitch);
    fields.Link("languageDropDown", languageDropDown);
    fields.Link("fbButton", fbButton);
    fields.Link("fbButtonText", fbButtonText);
    fields.Link("ccpaButton", ccpaButton);
    fields.Link("ccpaButtonText", ccpaButtonText);
    fields.Link("deleteAccountButton", deleteAccountButton);
    fields.Link("tosBadge", tosBadge);
    fields.Link("ppBadge", ppBadge);
    fields.Link("feedbackButton", feedbackButton);
    fields.Link("backgroundDim", backgroundDim);
    fields.Link("buttonTexts", buttonTexts);

    using Listener = ISettingsListener;
    fields.Operation("OnBack", _listener, &Listener::OnBackButtonPressed);
    fields.Operation("OnDataRequest", _listener, &Listener::OnDataRequestButtonPressed);
    fields.Operation("OnTos", _listener, &Listener::OnTosButtonPressed);
    fields.Operation("OnPrivacyPolicy", _listener, &Listener::OnPrivacyPolicyButtonPressed);
    fields.Operation("OnDeleteAccount", _listener, &Listener::OnDeleteAccountButtonPressed);
    fields.Operation("OnFb", _listener, &Listener::OnFbButtonPressed);
    fields.Operation("OnFeedback", _listener, &Listener::OnFeedbackButtonPressed);
    fields.Operation("OnCcpa", _listener, &Listener::OnCcpaButtonPressed);
    fields.Operation("OnLanguageSelected", _listener, &Listener::OnLanguageButtonPressed);
}

}    // namespace Tessaro
