#include "web_api/events/deep_links/DeeplinkInviteByLinkEvent.h"

#include <memory>

#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "web_api/requests/SocialRequests.h"

namespace Tessaro {

void DeeplinkInviteByLinkEvent::Execute() {
    const auto inviter = DeepLinkParams.find(Constants::Marketing::DeepLinkParamKeyReferrerId);
    if (inviter == DeepLinkParams.end()) return Logger::Info("[DeeplinkInviteByLinkEvent]: Deeplink url is not valid.");
    Send<InvitationByLinkResponse>(std::make_shared<InvitationByLinkRequest>(inviter->second),
                                   [this](const auto& answer) { OnAnswer(answer); });
}

void DeeplinkInviteByLinkEvent::OnAnswer(const InvitationByLinkResponse& answer) {
    if (answer.Award < 1) return;
    ShowMessage(Util::Localized("invite_friend_deeplink_success", answer.Award));
    Logger::Info("[DeeplinkInviteByLinkEvent]: Deeplink web event success. {0} amount chip has earned", answer.Award);
    OnEventSucceeded();
}

void DeeplinkInviteByLinkEvent::OnWebRequestFailure(const WebError& error) {
    Logger::Info("[DeeplinkInviteByLinkEvent]: Deeplink web event failed. Error: {0}", error.ForLog());
    OnEventFailed(error);
}

}    // namespace Tessaro
