#pragma once
#include <string>

#include "web_api/requests/BackendRequest.h"

namespace Tessaro {

struct InvitationByLinkRequest : BackendRequest {
    explicit InvitationByLinkRequest(const std::string& inviterKesh) : BackendRequest(HttpMethod::Post, "invitation") {
        AddParameter("inviter_kesh", inviterKesh);
    }
};

struct InvitationClaimRequest : BackendRequest {
    explicit InvitationClaimRequest(const std::string& inviteeUid)
        : BackendRequest(HttpMethod::Post, "invitation/claim") {
        AddParameter("invitee_uid", inviteeUid);
    }
};

struct InvitationUnclaimedRewardsRequest : BackendRequest {
    InvitationUnclaimedRewardsRequest() : BackendRequest(HttpMethod::Get, "invitation") {}
};

struct LeaderboardRequest : BackendRequest {
    LeaderboardRequest() : BackendRequest(HttpMethod::Get, "top25Chips.php") {}
    void SetRoomId(int roomId) { AddParameter("room", roomId); }    // for the daily board
};

struct LoyaltyRequest : BackendRequest {
    explicit LoyaltyRequest(const std::string& uid);
};

struct PartnerCheckRequest : BackendRequest {
    PartnerCheckRequest();
};

struct CheckPartnerTicketRequest : BackendRequest {
    CheckPartnerTicketRequest(const std::string& targetPath, const std::string& uid, const std::string& ticket);
    void SetType(const std::string& type) { AddParameter("type", type); }    // for a code from a link
};

struct AnnouncementRequest : BackendRequest {
    AnnouncementRequest();
};

// A complaint about another player.
struct ReportData {
    std::string MyUid = {}, ReportedUid = {};
    int CategoryId = 0;
    std::string Message = {}, ChatLogs = {};
};

struct ReportRequest : BackendRequest {
    explicit ReportRequest(const ReportData& report);
};

}    // namespace Tessaro
