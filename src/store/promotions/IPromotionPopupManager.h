#pragma once
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Hears of the moments at which the menu may offer a video, or ask the player to invite friends.
struct IPromotionPopupManager : IDisposable {
    virtual void OnMainMenuOpened() = 0;
    virtual void OnAfterGame() = 0;
    virtual void OnNotEnoughChip() = 0;
};

}    // namespace Tessaro
