#include "social/friends/SocialPopups.h"

#include <utility>

#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void SocialPopups::AskToRemoveFriend(IBasicPopupManager& popups, RemovalQuestion question) {
    using Messages::ClosingButton;
    auto popup = Messages::Question(Util::Localized("remove_friend", Util::NameInSentence(question.Name)),
                                    ClosingButton(PopupButtonType::Close, std::move(question.OnCancelled)),
                                    ClosingButton(PopupButtonType::Check, std::move(question.OnConfirmed)));
    popups.CreateBasicPopup(popup.WithUniqueId("RemoveFriendPopup").Build());
}

}    // namespace Tessaro
