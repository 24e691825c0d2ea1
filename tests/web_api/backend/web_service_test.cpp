#include "engine/base/text.h"
#include "engine/storage/preferences.h"
#include "shell/prefs/BinaryPrefs.h"
#include "shell/utils/Util.h"
#include "tests/web_api/backend/backend_fixture.h"
#include "web_api/device/AndroidDeviceIdService.h"
#include "web_api/device/IOSVendorProxyHelper.h"
#include "web_api/requests/AccountRequests.h"
#include "web_api/requests/AdRequests.h"
#include "web_api/requests/BonusRequests.h"
#include "web_api/requests/FeedbackRequests.h"
#include "web_api/requests/SocialRequests.h"
#include "web_api/requests/StoreRequests.h"
#include "web_api/requests/SumoTrackRequest.h"
#include "web_api/responses/PurchaseResponses.h"
#include "web_api/responses/WebLoginResponse.h"

namespace tests {
namespace {

class WebServices : public BackendTest {
protected:
    template <class TAnswer = WebLoginResponse> void Post(const std::shared_ptr<WebRequest>& request) {
        outcome.clear();
        web->SendRequest<TAnswer>(
            request, [this](const TAnswer&) { outcome += "ok"; },
            [this](const WebError& error) {
                outcome += (error.IsUnanswered ? "failed: " : "refused: ") + std::string(error.what());
                Logger::Info("{0}", error.Error);
            });
        EXPECT_EQ(outcome, "") << "inside the call";
    }
    std::string Outcome() {
        Await([this] { return !outcome.empty(); });
        return outcome;
    }
    template <class Request, class... Arguments> std::string Send(const Arguments&... arguments) {
        Post(std::make_shared<Request>(arguments...));
        return Outcome();
    }
    std::string Upload(const std::string& url) {
        outcome.clear();
        web->UploadFileAsync(
            std::make_shared<AwsUploadRequest>(url, engine::ToBytes("log"), "text/plain"),
            [this](bool isAccepted) { outcome += isAccepted ? "accepted" : "refused"; },
            [this](const WebError&) { outcome += "failed"; });
        return Outcome();
    }
};

// Without a "?" that nothing follows, which newer versions of curl leave out.
static std::string TargetOf(const standin::WebRequest& request) {
    return request.target.ends_with('?') ? request.target.substr(0, request.target.size() - 1) : request.target;
}

TEST_F(WebServices, RecordsGoOnTheWireInTheirOrderAndSigned) {
    using std::make_shared;
    const std::string now = std::to_string(engine::clock.UnixSeconds()), common = "engine=1&client_os=android";
    const std::string version = "client_app_version=" + BuildInfo::Version();
    const std::string build = "client_app_version=" + std::to_string(BuildInfo::BuildNumber());
    const auto hash = [](const std::string& before, const char* salt, const std::string& after = {}) {
        return "hash=" + Util::Md5(before + engine::DeploymentValue(salt) + after);
    };
    const auto receipt = make_shared<MobilePurchaseVerificationRequest>();
    receipt->SetUserId("5");
    receipt->SetAndroidJson({"o", "p", "i", "t"});
    const auto canvas = make_shared<FacebookPurchaseVerificationRequest>();
    canvas->SetPaymentId("9");
    const WebLoginData guest{.DeviceId = "d", .AccessToken = "a"};
    const WebLoginData withFacebook{.DeviceId = "d", .Uid = "5", .LoginType = LoginType::Facebook, .AccessToken = "a"};
    const std::string login = "POST /mobile_login.php device_id=d&" + hash("d", "LoginSalt") +
                              "&device_type=android&version=" + std::to_string(BuildInfo::BuildNumber());

    const std::pair<std::shared_ptr<WebRequest>, std::string> cases[] = {
        {make_shared<WebLoginRequest>(guest),
         login + "&uid=0&onesignal_player_id=&login_type=guest&device_token=&" + common},
        {make_shared<WebLoginRequest>(withFacebook),
         login + "&uid=5&onesignal_player_id=&login_type=facebook&device_token=&access_token=a&" + common},
        {make_shared<InterstitialInfoRequest>(), "GET /ad/interstitial?" + common},
        {make_shared<ForcedUpdateRequest>(), "GET /forcedupdate?client_os=android&" + version + "&engine=1"},
        {make_shared<FetchProductsRequest>("a &ş", /*isAlmostFreeActive=*/true),
         "GET "
         "/npe/"
         "mobile_products.php?client_os=android&uid=a+%26%C5%9F&is_almost_free_active=true&store_layout=2&engine=1"},
        {receipt, "POST /npe/mobile_callback.php client_os=android&" + version +
                      "&platform=android&uid=5&json=%7B%22orderId%22%3A%22o%22%2C%22packageName%22%3A%22p%22%2C"
                      "%22productId%22%3A%22i%22%2C%22purchaseToken%22%3A%22t%22%7D&engine=1"},
        {canvas, "POST /npe/callback.php?route=order_status%2Fupdate payment_id=9&" + common},
        {make_shared<FraudCheckRequest>("5"),
         "POST /fraud_check.php?uid=5&" + hash("5" + now, "FraudCheckSalt") + "&time=" + now + " " + common},
        {make_shared<PaymentInfoRequest>("5"),
         "GET /payment_info.php?time=" + now + "&uid=5&" + hash("5", "PaymentInfoSalt", now) + "&" + common},
        {make_shared<DailyBonusRequest>(), "GET /dailybonus?" + common},
        {make_shared<AnnouncementRequest>(), "GET /announcement?" + version + "&client_os=android&engine=1"},
        {make_shared<LoyaltyRequest>("5"), "GET /loyalty/service.php?uid=5&action=get&time=" + now + "&" +
                                               hash("5" + now, "LoyaltySalt") + "&client_os=android&" + build +
                                               "&engine=1"},
        {make_shared<CheckGiftByLinkRequest>("5", "e", "t"),
         "POST /gift/chip/collect uid=5&token=t&eventId=e&" + hash("", "GiftByLinkSalt", "5e") + "&" + common},
        {make_shared<ReportRequest>(ReportData{"5", "6", 2, "m", "c"}),
         "POST /profileReport.php myUserId=5&userId=6&categoryId=2&messageTxt=m&chatStr=c&t=" + now + "&" +
             hash("5", "ReportSalt", now) + "&" + common},
        {make_shared<FeedbackRequest>("-1", FeedbackModel{"", "m", {}, "menu"}),
         "POST /feedback?type=android uid=-1&time=" + now + "&" + hash("-1" + now, "FeedbackSalt") +
             "&email=&user_message=m&" + version + "&origin=menu&" + common},
        {make_shared<FortuneWheelPurchaseRequest>(WheelType::Free, 2, "t", 8),
         "POST /wheel/purchase wheel_type=FREE&payment_type=AD&segment=2&ad_token=t&ad_timestamp=8&" + build + "&" +
             common},
        {make_shared<CheckPartnerTicketRequest>("codes/", "5", "AB"),
         "POST /codes uid=5&ticket=AB&platform=android&" + common},
        {make_shared<SaveIdfaRequest>("i", "v"), "POST /device_information.php action=save_idfa&idfa=i&device_id=v&" +
                                                     hash("", "DeviceInformationSalt", "i") + "&" + common}};
    Answer("*", "{}");
    for (const auto& [request, expected] : cases) {
        Post(request);
        EXPECT_EQ(Outcome(), "ok") << expected;
        const standin::WebRequest sent = server.Requests().back();
        EXPECT_EQ(engine::Trim(sent.method + " " + TargetOf(sent) + " " + sent.body), expected);
    }
}

TEST_F(WebServices, ExactlyOneCallbackComesWhateverThePeerDoes) {
    const std::pair<WebFault, std::string> cases[] = {
        {WebFault::Body(R"({"STATUS":true,"unknown":1})"), "ok"},
        {WebFault::Status(500, "Down"), "failed: Down"},
        {WebFault::Status(400, "No"), "refused: No"},
        {WebFault::Status(404, "No"), "refused: No"},
        {WebFault::Status(403, "<html>Blocked"), "failed: <html>Blocked"},
        {WebFault::Status(401, "Who?"), "failed: Who?"},
        {WebFault::Status(408, "Late"), "failed: Late"},
        {WebFault::Status(429, "Wait"), "failed: Wait"},
        {WebFault::Status(201, "{}"), "failed: {}"},
        {WebFault::Empty(), "failed: "},
        {WebFault::Body("[]"), "failed: The JSON text is a list, not a record"},
        {WebFault::ClosedLine(), "failed: no_internet_connection"}};
    for (const auto& [fault, expected] : cases) {
        server.Fail("*", fault);
        EXPECT_EQ(Send<ForcedUpdateRequest>(), expected);
    }
    // Without a log collector each step of the login would leave a line.
    EXPECT_TRUE(IsLogged("no internet connection: " + server.Address() + "/forcedupdate?"));
    log->lines.clear();
    Deploy("LogCollectorUrl", server.Address());
    Send<SumoTrackRequest>(SumoTrackData());
    EXPECT_FALSE(IsLogged("no internet connection"));

    server.ForgetRequests();
    server.Fail("*", WebFault::Hanging());
    Post(std::make_shared<ForcedUpdateRequest>());
    Await([this] { return !server.Requests().empty(); });
    Wait(9.5);
    EXPECT_EQ(outcome, "");
    Wait(1);
    EXPECT_EQ(Outcome(), "failed: no_internet_connection");

    server.SetRefusing(true);
    EXPECT_EQ(Send<ForcedUpdateRequest>(), "failed: no_internet_connection");
}

TEST_F(WebServices, TheTokenGoesToTheBackendAndWithUploadsButNotToTheCollector) {
    Deploy("LogCollectorUrl", server.Address());
    Deploy("LogCollectorToken", "c0llect");
    Answer("*", "{}");
    Send<ForcedUpdateRequest>();
    EXPECT_FALSE(server.Requests().back().headers.contains("token"));
    web->SetWebToken("t0ken");
    Send<ForcedUpdateRequest>();
    EXPECT_EQ(server.Requests().back().Header("token"), "t0ken");

    Send<SumoTrackRequest>(SumoTrackData{.Counter = "start", .Step = "1", .UserType = ""});
    const standin::WebRequest funnel = server.Requests().back();
    EXPECT_EQ(TargetOf(funnel), "/receiver/v1/http/c0llect");
    EXPECT_EQ(funnel.body, R"({"counter":"start","step":"1","user_type":"","engine":1,"client_os":"android"})");
    EXPECT_EQ(funnel.Header("content-type"), "application/json");
    EXPECT_FALSE(funnel.headers.contains("token"));

    const std::pair<WebFault, std::string> uploads[] = {{WebFault::Status(201, ""), "accepted"},
                                                        {WebFault::Body("false"), "refused"},
                                                        {WebFault::Body("<ok/>"), "failed"},
                                                        {WebFault::Status(403), "failed"}};
    for (const auto& [fault, expected] : uploads) {
        server.Fail("*", fault);
        EXPECT_EQ(Upload(server.Address() + "/files/1"), expected);
    }
    const standin::WebRequest file = server.Requests().back();
    EXPECT_EQ(file.method + " " + file.body + " " + file.Header("content-type") + " " + file.Header("token"),
              "PUT log text/plain t0ken");
}

TEST_F(WebServices, PlainHttpIsForThisMachineOnly) {
    // All of these would reach the server, or a file, if they were sent.
    Answer("*", "true");
    const std::string port = std::to_string(server.Port());
    for (const std::string& url :
         {"http://0.0.0.0:" + port, "http://localhost:1@0.0.0.0:" + port, std::string("file:///etc/hostname")})
        EXPECT_EQ(Upload(url), "failed") << url;
    Deploy("ProdWebServerBaseUrl", "http://0.0.0.0:" + port);
    EXPECT_EQ(Send<ForcedUpdateRequest>(), "failed: no_internet_connection");
    EXPECT_TRUE(server.Requests().empty());
}

TEST_F(WebServices, NoSecretReachesTheLog) {
    Deploy("LogCollectorUrl", server.Address());
    Deploy("LogCollectorToken", "SECRET-collector");
    web->SetWebToken("SECRET-header");
    const auto receipt = std::make_shared<MobilePurchaseVerificationRequest>();
    receipt->SetAndroidJson({"order-1", "package", "product", "SECRET-purchase"});
    const std::string secrets = R"("hash":"SECRET-1","web_token":"SECRET-2","vantor":{"keshtoken":"SECRET-3"},)"
                                R"("log_upload_url":"https://files.example.com/a?signature=SECRET-4")";
    for (const WebFault& fault : {WebFault::Body("{" + secrets + "}"), WebFault::Body("{" + secrets + R"(,"user":[]})"),
                                  WebFault::Body("{" + secrets), WebFault::Status(500), WebFault::ClosedLine()}) {
        server.Fail("*", fault);
        Send<WebLoginRequest>(
            WebLoginData{.LoginType = LoginType::Facebook, .DeviceToken = "SECRET-5", .AccessToken = "SECRET-6"});
        Send<WebLoginRequest>(
            WebLoginData{.DeviceId = "SECRET-9", .LoginType = LoginType::Apple, .IdentityToken = "SECRET-7"});
        Send<CheckPartnerTicketRequest>("codes", "5", "SECRET-coupon");
        Send<FeedbackRequest>("5", FeedbackModel{"SECRET@example.com", "It broke", {}, "menu"});
        Send<SumoTrackRequest>(SumoTrackData());
        Send<LoyaltyRequest>("5");
        Post(receipt);
        Outcome();
        Upload(server.Address() + "/files/1?signature=SECRET-8");
    }
    const std::string lines = engine::Join(log->lines, "\n");
    EXPECT_THAT(lines, Not(HasSubstr("SECRET")));
    EXPECT_THAT(lines, Not(HasSubstr(server.Requests("loyalty/service.php").back().Value("hash"))));
    for (const char* kept : {">>> HTTP[Post]: http://", "<<< HTTP[200]: http://", "order-1", "Web error: ", "uid=5"})
        EXPECT_THAT(lines, HasSubstr(kept));
}

TEST(WebAnswers, SayWhatTheirStatusMeans) {
    const auto refusal =
        engine::ReadJson<WebLoginResponse>(R"({"status":false,"error":"banned","message":"No"})").WebError();
    ASSERT_TRUE(refusal);
    EXPECT_EQ(refusal->Error + " " + refusal->ErrorMessage(), "banned No");
    EXPECT_FALSE(engine::ReadJson<WebLoginResponse>(R"({"status":false,"error":"banned"})").WebError());

    using enum MobilePurchaseVerificationStatus;
    for (const auto& [status, expected] :
         {std::pair{0, Invalid}, {1, Successful}, {2, AlreadyApproved}, {7, Retry}, {-3, Retry}})
        EXPECT_EQ((MobilePurchaseVerificationResponse{{status, ""}}.GetStatus()), expected);

    std::optional<std::string> id;
    EXPECT_TRUE(IOSVendorProxyHelper::TryParse("{}", id) && !id);
    EXPECT_FALSE(IOSVendorProxyHelper::TryParse("[", id));
}

TEST_F(WebServices, ADeviceKeepsItsFirstIdAndOneWithoutGetsItsOwn) {
    struct Phone : Vantor::Core::Platform::DeviceInfoBase {
        std::string id;
        std::string AndroidId() const override { return id; }
    };
    const auto idAtStart = [](const TemporaryDirectory& profile, const std::string& platformId) {
        engine::preferences.Save();
        engine::files::SetDataDirectory(profile.Path());
        engine::preferences.Reload();
        const auto phone = std::make_shared<Phone>();
        phone->id = platformId;
        MasterServiceLocator services;
        ContextServiceLocator start(ContextInitializerType::Master, services);
        start.Add<KovelaDeviceInfo>(std::make_shared<KovelaDeviceInfo>(phone));
        start.Add<IPrefs>(std::make_shared<BinaryPrefs>(profile.Path(), std::make_shared<EmptyFileSystemSyncer>()));
        AndroidDeviceIdService service(start);
        service.FetchDeviceId();
        return service.DeviceId();
    };
    EXPECT_EQ(idAtStart(folder, "first"), "first");
    EXPECT_EQ(idAtStart(folder, "second"), "first");
    engine::files::DeleteFile(folder / BinaryPrefs::FileName);
    EXPECT_EQ(idAtStart(folder, "third"), "first");
    for (const char* missing : {"", "Unknown"}) {
        const TemporaryDirectory one, another;
        const std::string id = idAtStart(one, missing);
        EXPECT_EQ(idAtStart(one, missing), id);
        EXPECT_NE(idAtStart(another, missing), id);
    }
}

}    // namespace
}    // namespace tests
