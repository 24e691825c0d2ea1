#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "shell/events/EventAwaiter.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class UserModel;

enum class ClaimAnswer { Accepted, Refused, NotYet };

// Claims what a player has earned, as with a video. An unanswered claim is repeated unchanged, with growing pauses,
// until the backend answers; while its player is signed out it waits. Belongs to a service, so that no screen has to be
// open.
class RepeatedClaims : public EventAwaiter {
public:
    explicit RepeatedClaims(IServiceLocator& locator);

    // Gives the answer to the first try. After NotYet, `onLateAnswer` is called once a repeat was answered. The player
    // hears only of a refused first try: a repeat may be refused because the first one was counted. `prizeId` tells
    // apart prizes that can be claimed at the same time.
    engine::Task<ClaimAnswer> Send(std::shared_ptr<QueueableEvent> event, std::function<void()> onLateAnswer,
                                   std::int64_t prizeId = 0);
    bool IsUnderWay(std::int64_t prizeId = 0) const;    // of the player who is signed in

private:
    struct Claim {
        std::string UserId;
        std::int64_t PrizeId;
        bool operator==(const Claim&) const = default;
    };

    engine::Task<ClaimAnswer> Try(std::shared_ptr<QueueableEvent> event);
    engine::Task<> Repeat(std::shared_ptr<QueueableEvent> event, Claim claim, std::function<void()> onLateAnswer);
    void End(const Claim& claim);

    IServiceLocator& _locator;
    const std::shared_ptr<UserModel> _userModel;
    std::vector<Claim> _underWay;    // without an answer
};

}    // namespace Tessaro
