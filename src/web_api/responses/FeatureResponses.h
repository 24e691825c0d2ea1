#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/value.h"
#include "engine/json/json.h"
#include "store/models/InvitedUsersList.h"
#include "web_api/responses/StatusResponse.h"

namespace Tessaro {

struct InvitationByLinkResponse {
    std::string Error;
    std::int64_t Award = 0;
    void Describe(engine::JsonFields& fields) {
        fields("error", Error);
        fields("award", Award);
    }
};

struct InvitationClaimResponse {
    std::int64_t Award = 0;
    void Describe(engine::JsonFields& fields) { fields("award", Award); }
};

struct InvitationUnclaimedRewardsResponse {
    std::vector<InviteeUserModel> UnclaimedRewards;
    void Describe(engine::JsonFields& fields) { fields("unclaimed_rewards", UnclaimedRewards); }
};

struct CheckPartnerTicketResponse : StatusResponse {};

struct PartnerWebData {
    std::string Partner;
    std::string TargetURL;    // a path below the backend's address
    void Describe(engine::JsonFields& fields) {
        fields("partner", Partner);
        fields("target_url", TargetURL);
    }
};

struct PartnerCheckResponse {
    std::optional<std::vector<PartnerWebData>> Partners;
    void Describe(engine::JsonFields& fields) { fields("partners", Partners); }
};

struct AnnouncementResponse {
    std::vector<std::optional<engine::ValueMap>> Announcements;
    void Describe(engine::JsonFields& fields) { fields("announcements", Announcements); }
};

struct FeedbackResponse : StatusResponse {
    std::string LogUploadUrl, ScreenshotUploadUrl;    // empty for a file that isn't wanted
    void Describe(engine::JsonFields& fields) {
        StatusResponse::Describe(fields);
        fields("log_upload_url", LogUploadUrl);
        fields("screenshot_upload_url", ScreenshotUploadUrl);
    }
};

struct UploadScreenshotResponse {
    bool Success = false;
    void Describe(engine::JsonFields& fields) { fields("success", Success); }
};

}    // namespace Tessaro
