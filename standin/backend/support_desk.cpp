#include <nlohmann/json.hpp>

#include "standin/backend/office.h"
#include "standin/wire/digests.h"

// What is sent to these end points stays in the server's record of requests, and nowhere else.
namespace standin {
namespace {

// The address is all that an upload is checked by, so it holds a signature.
std::string UploadSignature(const Office& office, const std::string& ticket) {
    return office.Grant(Account(), "upload " + ticket, 0, 0);
}

WebAnswer AcceptFeedback(Office& office, const WebRequest& request) {
    if (!Office::IsSigned(request, request.Value("uid") + request.Value("time") + office.Salt("FeedbackSalt")))
        return Office::WrongSignature();
    const std::string ticket = NewSecret();
    const auto address = [&](const char* file) {
        return office.server.Address() + "/uploads/" + file + "?ticket=" + ticket +
               "&signature=" + UploadSignature(office, ticket);
    };
    return WebAnswer::Of(
        {{"status", 1}, {"log_upload_url", address("log")}, {"screenshot_upload_url", address("screenshot")}});
}

WebAnswer Feedback(Office& office, const WebRequest& request) {
    constexpr std::int64_t beforeLogin = -1;
    if (request.Number("uid") == beforeLogin) return AcceptFeedback(office, request);
    return office.ForSignedIn(
        request, [](Office& office, const WebRequest& request, Account&) { return AcceptFeedback(office, request); });
}

WebAnswer Upload(Office& office, const WebRequest& request) {
    if (request.Value("signature") != UploadSignature(office, request.Value("ticket")))
        return WebAnswer::Text(403, "This address was not handed out");
    return {};
}

WebAnswer ReportPlayer(Office& office, const WebRequest& request, Account& account) {
    constexpr int lastCategory = 9;
    if (!Office::IsSigned(request, request.Value("myUserId") + office.Salt("ReportSalt") + request.Value("t")))
        return Office::WrongSignature();
    const Account* const reported = office.book.Find(request.Number("userId").value_or(0));
    const std::int64_t category = request.Number("categoryId").value_or(-1);
    return {.body = reported && reported != &account && category >= 0 && category <= lastCategory ? "1" : "0"};
}

WebAnswer PracticePage(const std::string& title) {
    return WebAnswer::Text(200, title + "\n\nThis page stands in for the real one. Nothing leaves this machine.\n");
}

WebAnswer LegalPage(Office&, const WebRequest& request) {
    return PracticePage(request.Value("type") == "pp" ? "Privacy policy" : "Terms of service");
}
WebAnswer PrivacyPortal(Office&, const WebRequest&) { return PracticePage("Privacy portal"); }
WebAnswer SupportPage(Office&, const WebRequest&) { return PracticePage("Support"); }

}    // namespace

void OpenSupportDesk(Office& office) {
    office.Route("POST", "feedback", Feedback);
    office.Route("PUT", "uploads/*", Upload);
    office.Route("POST", "profileReport.php", ReportPlayer);
    office.Route("GET", "legal_redirect.php", LegalPage);
    office.Route("GET", "support", SupportPage);
    for (const char* path : {"privacy/", "privacy/app/*/player/*", "privacy/app/*/player/*/*"})
        office.Route("GET", path, PrivacyPortal);
}

}    // namespace standin
