#pragma once
#include <memory>

#include "web_api/events/BackendEvent.h"
#include "web_api/responses/FeatureResponses.h"

namespace Tessaro {

class Announcements;

class AnnouncementEvent : public BackendEvent<AnnouncementResponse> {
public:
    explicit AnnouncementEvent(IServiceLocator& locator);

private:
    std::shared_ptr<WebRequest> GenerateRequest() override;
    void OnAnswer(const AnnouncementResponse& answer) override;
    void OnNullAnswer() override {}

    const std::shared_ptr<Announcements> _announcements;
};

}    // namespace Tessaro
