#include "web_api/requests/SocialRequests.h"

#include <cstdint>

#include "server_link/models/BuildInfo.h"
#include "shell/utils/Util.h"

namespace Tessaro {

LoyaltyRequest::LoyaltyRequest(const std::string& uid) : BackendRequest(HttpMethod::Get, "loyalty/service.php") {
    const std::string time = std::to_string(Now());
    AddParameter("uid", uid);
    AddParameter("action", "get");
    AddParameter("time", time);
    AddParameter("hash", Util::Md5(uid + time + Salt("LoyaltySalt")));
    AddClientOs();
    AddBuildNumber();
}

PartnerCheckRequest::PartnerCheckRequest() : BackendRequest(HttpMethod::Get, "get_partner_event_data.php") {
    AddParameter("device_type", "phone");
    AddClientOs();
    AddBuildNumber();
}

CheckPartnerTicketRequest::CheckPartnerTicketRequest(const std::string& targetPath, const std::string& uid,
                                                     const std::string& ticket)
    : BackendRequest(HttpMethod::Post, targetPath) {
    AddParameter("uid", uid);
    AddParameter("ticket", ticket);
    AddParameter("platform", BuildInfo::ClientOs());
}

AnnouncementRequest::AnnouncementRequest() : BackendRequest(HttpMethod::Get, "announcement") {
    AddVersionText();
    AddClientOs();
}

ReportRequest::ReportRequest(const ReportData& report) : BackendRequest(HttpMethod::Post, "profileReport.php") {
    const std::int64_t time = Now();
    AddParameter("myUserId", report.MyUid);
    AddParameter("userId", report.ReportedUid);
    AddParameter("categoryId", report.CategoryId);
    AddParameter("messageTxt", report.Message);
    AddParameter("chatStr", report.ChatLogs);
    AddParameter("t", time);
    AddParameter("hash", Util::Md5(report.MyUid + Salt("ReportSalt") + std::to_string(time)));
}

}    // namespace Tessaro
