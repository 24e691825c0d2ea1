#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/node.h"
#include "engine/ui/text.h"
#include "lobby/settings/ISettingsView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class DropDown;
class TextSizeSynchronizer;
class UiSwitchButton;

class SettingsView : public BaseView, public ISettingsView {
public:
    void InitializeSwitchActions() override;
    void FillView(const SettingsModel& settingsModel, bool isFbUser, const std::string& selectedLanguage,
                  const std::vector<std::string>& languages) override;
    void ConfigureBadges(bool ppUpdated, bool tosUpdated) override;
    void SetFeedbackAnimation(bool active) override;
    void SetFacebookButtonActive(bool isActive) override { fbButton->SetActive(isActive); }
    void SetCcpaButtonStatus(CcpaState state) override;

    void Hide() override;
    void OnFocus(bool) override {
        if (_listener) _listener->OnApplicationFocus();
    }
    void OnPause(bool) override {
        if (_listener) _listener->OnApplicationFocusLost();
    }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<UiSwitchButton> soundSwitch, vibrationSwitch, chatSwitch, friendRequestSwitch, inviteSwitch,
        loyaltySwitch, crownSwitch;
    engine::Ref<DropDown> languageDropDown;
    engine::Ref<engine::Text> fbButtonText, ccpaButtonText;
    engine::Ref<engine::Node> fbButton, ccpaButton, deleteAccountButton, tosBadge, ppBadge;
    engine::Ref<engine::Node> feedbackButton, backgroundDim;    // the dim lies behind the buttons
    engine::Ref<TextSizeSynchronizer> buttonTexts;
    engine::OwnedTween _feedbackPulse;
};

}    // namespace Tessaro
