/*
 * Sends a claim once and gives the caller that first answer, while an unanswered claim goes on in
 * a loop of its own. Each claim is listed in _underWay by player and prize before its first
 * request, and is taken out by Send or by Repeat, depending on which of them got the answer.
 * IsUnderWay reads the same list.
 */
#include "web_api/events/RepeatedClaims.h"

#include <algorithm>

#include "engine/async/pool.h"
#include "server_link/models/UserModel.h"
#include "shell/events/KnownState.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Util.h"

namespace Tessaro {

RepeatedClaims::RepeatedClaims(IServiceLocator& locator)
    : _locator(locator), _userModel(locator.Require<UserModel>()) {}

bool RepeatedClaims::IsUnderWay(std::int64_t prizeId) const {
    return std::ranges::count(_underWay, Claim{_userModel->UserId, prizeId}) > 0;
}

engine::Task<ClaimAnswer> RepeatedClaims::Send(std::shared_ptr<QueueableEvent> event,
                                               std::function<void()> onLateAnswer, std::int64_t prizeId) {
    // A copy, not a reference: claims added during the wait may move the vector's elements.
    const Claim claim = _underWay.emplace_back(_userModel->UserId, prizeId);
    const ClaimAnswer answer = co_await Try(event);
    if (answer == ClaimAnswer::NotYet) engine::ReportIfFails(Repeat(event, claim, std::move(onLateAnswer)));
    else End(claim);
    if (answer == ClaimAnswer::Refused)    // on top, as the fortune wheel may cover the screen
        Messages::ShowOnTop(*_locator.Require<IBasicPopupManager>(), Util::Localized("generic_error"),
                            PopupButtonType::Check);
    co_return answer;
}

engine::Task<ClaimAnswer> RepeatedClaims::Try(std::shared_ptr<QueueableEvent> event) {
    const Failure failure = co_await Execute(event);
    if (!failure) co_return ClaimAnswer::Accepted;
    // Only a failure marked as unanswered leads to a repeat. Any other one ends the claim.
    co_return failure->IsUnanswered ? ClaimAnswer::NotYet : ClaimAnswer::Refused;
}

engine::Task<> RepeatedClaims::Repeat(std::shared_ptr<QueueableEvent> event, Claim claim,
                                      std::function<void()> onLateAnswer) {
    GrowingPause pauses(KnownState::FirstPause, KnownState::LongestPause);
    for (auto answer = ClaimAnswer::NotYet; answer == ClaimAnswer::NotYet;) {
        co_await engine::Delay(pauses.Next());
        // While the player is signed out the answer stays NotYet, so the loop just pauses again
        // and nothing is sent in another player's name.
        if (_userModel->IsSignedIn(claim.UserId)) answer = co_await Try(event);
    }
    // Taken out before the callback, so that the callback no longer finds this entry under way.
    End(claim);
    onLateAnswer();
}

// Removes a single entry, so two equal claims need two calls. The claim must be in the list, as
// erase may not be given the end.
void RepeatedClaims::End(const Claim& claim) { _underWay.erase(std::ranges::find(_underWay, claim)); }

}    // namespace Tessaro
