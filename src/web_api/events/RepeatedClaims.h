#pragma once
#include <functional>
#include <string>
#include <vector>

#include "shell/events/EventAwaiter.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class UserModel;

enum class ClaimAnswer { Accepted, Refused, NotYet };

// Claims of what a player has earned, as with a video. One without an answer is sent again, just as it was and with
// growing pauses, until the backend has answered; while its player is signed out it waits. Belongs to a service, so
// that no screen has to be open.
class RepeatedClaims : public EventAwaiter {
public:
    explicit RepeatedClaims(IServiceLocator& locator);

    // The answer to the first try. If there is none yet, `onLateAnswer` follows with that to a later one. A refusal of
    // the first is told to the player; a repeat may be refused because the first was counted.
    engine::Task<ClaimAnswer> Send(std::shared_ptr<QueueableEvent> claim, std::function<void()> onLateAnswer);
    bool IsUnderWay() const;    // one of the player who is signed in

private:
    engine::Task<ClaimAnswer> Try(std::shared_ptr<QueueableEvent> claim);
    engine::Task<> Repeat(std::shared_ptr<QueueableEvent> claim, std::string userId,
                          std::function<void()> onLateAnswer);
    void End(const std::string& userId);

    IServiceLocator& _locator;
    const std::shared_ptr<UserModel> _userModel;
    std::vector<std::string> _claimants;    // a user id for each claim without an answer
};

}    // namespace Tessaro
