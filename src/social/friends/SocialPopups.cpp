#include "social/friends/SocialPopups.h"

#include <utility>

#include "shell/utils/Util.h"

namespace Tessaro {

void SocialPopups::ShowNotice(IBasicPopupManager& popups, std::string message, PopupButtonType button) {
    BasicPopupModel::Builder popup;
    popup.SetMessage(std::move(message)).SetRightButton({button, "", nullptr, true}).WithBackground().WithOnTop();
    popups.CreateBasicPopup(popup.Build(), false);
}

void SocialPopups::AskToRemoveFriend(IBasicPopupManager& popups, RemovalQuestion question) {
    BasicPopupModel::Builder popup;
    popup.SetMessage(Util::Localized("remove_friend"))
        .SetRightButton({PopupButtonType::Check, "", std::move(question.OnConfirmed), true})
        .SetLeftButton({PopupButtonType::Close, "", std::move(question.OnCancelled), true})
        .WithBackground()
        .WithUniqueId("RemoveFriendPopup");
    if (question.IsOnTop) popup.WithOnTop();
    popups.CreateBasicPopup(popup.Build(), false);
}

}    // namespace Tessaro
