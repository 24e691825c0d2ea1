#include "web_api/login/screen/LoginView.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/fields.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

void LoginView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("buttonsContainer", buttonsContainer);
    fields.Link("assetLoadingContainer", assetLoadingContainer);
    fields.Link("loginLoadingContainer", loginLoadingContainer);
    fields.Link("assetBar", assetBar);
    fields.Link("loginFill", loginFill);
    fields.Link("assetFill", assetFill);
    fields.Link("guestButton", guestButton);
    fields.Link("appleButton", appleButton);
    fields.Link("facebookButton", facebookButton);
    fields.Link("feedbackButton", feedbackButton);
    fields.Link("connectingText", connectingText);
    fields.Link("stateText", stateText);
    fields.Links("buttonTexts", buttonTexts);
    fields.Operation("OnGuestLoginButtonPressed", this, &LoginView::OnGuestLoginButtonPressed);
    fields.Operation("OnFacebookLoginButtonPressed", this, &LoginView::OnFacebookLoginButtonPressed);
    fields.Operation("OnAppleSigninButtonPressed", this, &LoginView::OnAppleSigninButtonPressed);
    fields.Operation("OnFeedbackButtonPressed", _listener, &ILoginListener::OnFeedbackButtonPressed);
}

void LoginView::SetState(LoginViewState state) {
    using enum LoginViewState;
    StopRoutine(_barAnimation);
    _state = state;
    if (state == None) return;
    loginFill->SetFill(0);
    assetFill->SetFill(0);
    if (state == NoConnection) return;

    buttonsContainer->SetActive(state == Idle);
    feedbackButton->SetActive(state == Idle);
    loginLoadingContainer->SetActive(state == UserLoggingIn);
    assetLoadingContainer->SetActive(state == CheckingAssetUpdate || state == AssetsLoading);
    assetBar->SetActive(state == AssetsLoading);
    stateText->SetKey(state == AssetsLoading ? "remote_assets_loading" : "checking_asset_update");
    if (state == Idle && IsActive()) StartRoutine(AdjustFontSizes());
}

void LoginView::UpdateProgress(int percentage, bool isAnimated) {
    if (!isAnimated) return Bar().SetFill(static_cast<float>(percentage) / 100);
    StopRoutine(_barAnimation);
    _barAnimation = StartRoutine(AnimateBar(percentage));
}

engine::Routine LoginView::AnimateBar(int percentage) {
    constexpr float fillPerSecond = 0.5f;
    const float target = std::min(static_cast<float>(percentage) / 100, 1.f);
    while (Bar().Fill() < target) {
        co_await engine::NextFrame{};
        Bar().SetFill(std::min(target, Bar().Fill() + static_cast<float>(engine::clock.Delta()) * fillPerSecond));
    }
    if (percentage == 100) OnProgressCompleted.Raise(_state);
}

void LoginView::OnUpdate(float seconds) {
    constexpr float dotInterval = 0.5f;
    constexpr std::size_t mostDots = 3;
    if (!connectingText->IsActive() || (_dotTimer += seconds) <= dotInterval) return;
    _dotTimer -= dotInterval;
    const std::string& text = connectingText->GetText();
    const std::size_t stem = text.find_last_not_of('.') + 1;
    connectingText->SetText(text.size() - stem < mostDots ? text + "." : text.substr(0, stem));
}

// The buttons have their sizes after two frames.
engine::Routine LoginView::AdjustFontSizes() {
    co_await engine::NextFrame{};
    co_await engine::NextFrame{};
    std::vector<float> sizes;
    for (const auto& text : buttonTexts)
        if (text->IsActive()) sizes.push_back(text->FontSize());
    if (sizes.empty()) co_return;
    const float smallest = std::ranges::min(sizes);
    Logger::Info("LoginView min font size {0}", smallest);
    for (const auto& text : buttonTexts) {
        text->SetAutomaticSize(false);
        text->SetFontSize(smallest);
    }
}

void LoginView::OnGuestLoginButtonPressed() {
    Logger::Info("OnGuestLoginButtonPressed");
    if (_listener) _listener->LoginStart(LoginType::Guest);
}

void LoginView::OnFacebookLoginButtonPressed() {
    Logger::Info("OnFacebookLoginButtonPressed");
    if (_listener) _listener->LoginStart(LoginType::Facebook);
}

void LoginView::OnAppleSigninButtonPressed() {
    Logger::Info("OnAppleSigninButtonPressed");
    if (_listener) _listener->LoginStart(LoginType::Apple);
}

}    // namespace Tessaro
