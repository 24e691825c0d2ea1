#pragma once
#include <vector>

#include "engine/scene/node.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "web_api/login/screen/ILoginView.h"

namespace Tessaro {

// The first screen: the ways to sign in, or in their place a bar that shows how far the login has come.
class LoginView : public BaseView, public ILoginView {
public:
    void SetElements(const std::string&, std::int64_t) override {}
    void UpdateProgress(int percentage, bool isAnimated) override;
    void SetGuestButtonActive(bool isActive) override { guestButton->SetActive(isActive); }
    void SetAppleButtonActive(bool isActive) override { appleButton->SetActive(isActive); }
    void SetFacebookButtonActive(bool isActive) override { facebookButton->SetActive(isActive); }
    void SetState(LoginViewState state) override;

    void Describe(engine::Fields& fields) override;
    void OnUpdate(float seconds) override;

private:
    void OnGuestLoginButtonPressed();
    void OnFacebookLoginButtonPressed();
    void OnAppleSigninButtonPressed();
    engine::Image& Bar() const { return _state == LoginViewState::AssetsLoading ? *assetFill : *loginFill; }
    engine::Routine AnimateBar(int percentage);
    engine::Routine AdjustFontSizes();

    engine::Ref<engine::Node> buttonsContainer, assetLoadingContainer, loginLoadingContainer, assetBar;
    engine::Ref<engine::Image> loginFill, assetFill;
    engine::Ref<engine::Node> guestButton, appleButton, facebookButton, feedbackButton;
    engine::Ref<engine::Text> connectingText, stateText;
    std::vector<engine::Ref<engine::Text>> buttonTexts;

    LoginViewState _state = LoginViewState::None;
    engine::RoutineId _barAnimation;
    float _dotTimer = 0;    // seconds since the dots changed
};

}    // namespace Tessaro
