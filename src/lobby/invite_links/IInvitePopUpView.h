#pragma once
#include <string>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IInvitePopUpListener {
    virtual ~IInvitePopUpListener() = default;
    virtual void OnInviteButtonPressed() = 0;
    virtual void OnCopyButtonPressed() = 0;
    virtual void OnCloseButtonPressed() = 0;
};

struct IInvitePopUpView : IListenedView<IInvitePopUpListener> {
    virtual void SetLink(const std::string& link) = 0;    // an empty one hides its place
    virtual void ShowCopied() = 0;
    virtual void SetImagesByLanguage(const std::string& languageCode) = 0;
};

}    // namespace Tessaro
