#include "social/profile/IProfileService.h"

#include <utility>

#include "social/profile/IUserProfileController.h"

namespace Tessaro {

// Held by the callback of GetProfile: if no answer comes, the callback is dropped, and this reports false.
struct ProfileOutcome {
    engine::TaskSource<bool> IsAnswered;
    ~ProfileOutcome() { IsAnswered.SetResult(false); }
};

engine::Task<bool> IProfileService::OpenProfile(std::int64_t uid, ContextLink context,
                                                std::function<bool()> beforeOpening) {
    const auto outcome = std::make_shared<ProfileOutcome>();
    GetProfile(uid).WhenDone([outcome, context = std::move(context), beforeOpening = std::move(beforeOpening)] {
        if (context && !context->IsOpen<IUserProfileController>() && (!beforeOpening || beforeOpening()))
            context->Open<IUserProfileController>();
        outcome->IsAnswered.SetResult(true);
    });
    return outcome->IsAnswered.Task();
}

}    // namespace Tessaro
