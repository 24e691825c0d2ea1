#pragma once
#include <cstdint>
#include <string>

#include "engine/base/event.h"
#include "shell/screens/IListenedView.h"
#include "web_api/models/SessionModel.h"

namespace Tessaro {

enum class LoginViewState {
    None = 0,
    Idle = 1,    // the buttons are shown
    CheckingAssetUpdate = 2,
    AssetsLoading = 3,
    UserLoggingIn = 4,
    NoConnection = 5
};

struct ILoginListener {
    virtual ~ILoginListener() = default;
    virtual void LoginStart(LoginType type) = 0;
    virtual void OnFeedbackButtonPressed() = 0;
};

struct ILoginView : IListenedView<ILoginListener> {
    engine::Event<LoginViewState> OnProgressCompleted;    // an animated bar is full

    virtual void SetElements(const std::string& userName, std::int64_t boughtChips) = 0;
    virtual void UpdateProgress(int percentage, bool isAnimated) = 0;
    virtual void SetGuestButtonActive(bool isActive) = 0;
    virtual void SetAppleButtonActive(bool isActive) = 0;
    virtual void SetFacebookButtonActive(bool isActive) = 0;
    virtual void SetState(LoginViewState state) = 0;
};

}    // namespace Tessaro
