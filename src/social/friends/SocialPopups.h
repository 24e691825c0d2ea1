#pragma once
#include <functional>

#include "shell/screens/BasicPopupModel.h"

namespace Tessaro {

// The message popups of friends and profiles.
namespace SocialPopups {

struct RemovalQuestion {
    std::string Name;
    std::function<void()> OnConfirmed, OnCancelled = {};
};
void AskToRemoveFriend(IBasicPopupManager& popups, RemovalQuestion question);

}    // namespace SocialPopups

}    // namespace Tessaro
