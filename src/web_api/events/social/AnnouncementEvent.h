#pragma once
#include <memory>
#include <string>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

class Announcements;
class UserModel;

class AnnouncementEvent : public BackendEvent<AnnouncementResponse> {
public:
    explicit AnnouncementEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const AnnouncementResponse& answer) override;
    void OnNullAnswer() override {}

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<Announcements> _announcements;
    std::string _userId;    // whom the announcements are for
};

}    // namespace Tessaro
