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

bool RepeatedClaims::IsUnderWay() const { return std::ranges::count(_claimants, _userModel->UserId) > 0; }

engine::Task<ClaimAnswer> RepeatedClaims::Send(std::shared_ptr<QueueableEvent> claim,
                                               std::function<void()> onLateAnswer) {
    const std::string userId = _claimants.emplace_back(_userModel->UserId);
    const ClaimAnswer answer = co_await Try(claim);
    if (answer == ClaimAnswer::NotYet) static_cast<void>(Repeat(claim, userId, std::move(onLateAnswer)));
    else End(userId);
    if (answer == ClaimAnswer::Refused)    // the wheel may be open
        Messages::ShowOnTop(*_locator.Require<IBasicPopupManager>(), Util::Localized("generic_error"),
                            PopupButtonType::Check);
    co_return answer;
}

engine::Task<ClaimAnswer> RepeatedClaims::Try(std::shared_ptr<QueueableEvent> claim) {
    const Failure failure = co_await Execute(claim);
    if (!failure) co_return ClaimAnswer::Accepted;
    co_return failure->Type == ErrorType::RestError ? ClaimAnswer::NotYet : ClaimAnswer::Refused;
}

engine::Task<> RepeatedClaims::Repeat(std::shared_ptr<QueueableEvent> claim, std::string userId,
                                      std::function<void()> onLateAnswer) {
    auto answer = ClaimAnswer::NotYet;
    for (double pause = KnownState::FirstPause; answer == ClaimAnswer::NotYet;
         pause = std::min(2 * pause, KnownState::LongestPause)) {
        co_await engine::Delay(engine::TimeSpan::FromSeconds(pause));
        if (_userModel->UserId == userId) answer = co_await Try(claim);
    }
    End(userId);
    onLateAnswer();
}

void RepeatedClaims::End(const std::string& userId) { _claimants.erase(std::ranges::find(_claimants, userId)); }

}    // namespace Tessaro
