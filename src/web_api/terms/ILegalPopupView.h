#pragma once
#include <string>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct ILegalListener {
    virtual ~ILegalListener() = default;
    virtual void OnAcceptButtonPressed() = 0;
    virtual void OnCloseButtonPressed() = 0;
    virtual void OnLinkButtonClicked() = 0;
};

struct ILegalPopupView : IListenedView<ILegalListener> {
    virtual void SetMessage(const std::string& title, const std::string& message) = 0;
    // Fills the placeholders of the message: {0} with the privacy link, {1} with the terms link.
    virtual void SetTosAndPpLinks(const std::string& tosLink, const std::string& ppLink) = 0;
    virtual void ActivateCorvanePp() = 0;    // the parent company's policy in place of the terms
};

}    // namespace Tessaro
