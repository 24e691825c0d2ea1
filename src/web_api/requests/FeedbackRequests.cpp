#include "web_api/requests/FeedbackRequests.h"

#include "server_link/models/BuildInfo.h"
#include "shell/utils/Util.h"

namespace Tessaro {

FeedbackRequest::FeedbackRequest(const std::string& uid, const FeedbackModel& feedback)
    : BackendRequest(HttpMethod::Post, "feedback") {
    const std::string time = std::to_string(Now());
    AddParameter("uid", uid);
    AddParameter("time", time);
    AddParameter("hash", Util::Md5(uid + time + Salt("FeedbackSalt")));
    AddParameter("email", feedback.Email);
    AddParameter("user_message", feedback.Message);
    AddVersionText();
    AddParameter("origin", feedback.Origin);
}

WebUrlBuilder FeedbackRequest::GetUrlBuilder(const std::string& baseUrl) const {
    return BackendRequest::GetUrlBuilder(baseUrl).AddParameter("type", BuildInfo::DeviceTypeStr());
}

}    // namespace Tessaro
