#pragma once
#include <memory>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/AdResponses.h"

namespace Tessaro {

struct ITapJoyService;
class UserModel;

// Asks which offer walls are open, and what the player has earned on them.
class TapJoyStatusEvent : public BackendEvent<TapJoyStatusResponse> {
public:
    explicit TapJoyStatusEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const TapJoyStatusResponse& answer) override;

    const std::weak_ptr<ITapJoyService> _tapJoyService;    // weak, as the service runs this event and may keep it
    const std::shared_ptr<UserModel> _userModel;
    std::string _userId;    // of who asked
};

}    // namespace Tessaro
