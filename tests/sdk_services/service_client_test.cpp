#include "core_runtime/json/Json.h"
#include "sdk_services/common/ServiceClientDecorator.h"
#include "sdk_services/common/ServicesPreconditions.h"
#include "sdk_services/login/JwtLoginProvider.h"
#include "sdk_services/replies/LoggableData.h"
#include "sdk_services/replies/ServiceUtils.h"
#include "sdk_services/replies/VantorServiceResponse.h"
#include "tests/sdk_services/kit_fixture.h"

namespace {

struct ServiceClientTest : tests::KitTest {
    ServiceClientTest() {
        backend.Route("echo",
                      [](const standin::WebRequest&, std::int64_t) { return standin::WebAnswer{.body = "{}"}; });
    }
    engine::Task<JsonResult> Post(std::string body = "{}") {
        return client->RequestJson("echo", WebMethod::Post, body);
    }

    static std::string TokenWith(const std::string& claims) {
        std::string text = engine::ToBase64(engine::ToBytes(claims));
        std::erase(text, '=');
        std::ranges::replace(text, '+', '-');
        std::ranges::replace(text, '/', '_');
        return "JWT.header." + text + ".signature";
    }
};

TEST_F(ServiceClientTest, SendsTheHeadersOfItsAuthorization) {
    const auto session = SignIn();
    client->SetTvAppLoadId(-Player);
    const RequestOptions options{.Headers = {{"app-id", "other"}, {"client-id", "other"}}};
    EXPECT_TRUE(
        Await(client->RequestJson("/echo", WebMethod::Post, engine::ValueMap{{"id", Player}}, options)).IsSuccessful());
    EXPECT_EQ(LastRequest().body, R"({"id":9007199254740993})");
    EXPECT_EQ(LastRequest().Header("authorization"), "token " + session->Token());
    EXPECT_EQ(LastRequest().Header("network-id"), "48");
    EXPECT_EQ(LastRequest().Header("tv-app-load-id"), "-9007199254740993");

    Await(client->SimpleRequestString("echo", WebMethod::Get, std::string("{}"), options));
    EXPECT_EQ(LastRequest().Header("app-id"), "other");
    EXPECT_NE(LastRequest().Header("client-id"), "other");
    EXPECT_EQ(LastRequest().Header("authorization") + LastRequest().Header("content-type") + LastRequest().body, "");

    EXPECT_FALSE(ServicesPreconditions::HasUserOrInternalAuth(client, std::optional(Pid(5))));
    client->SetInternalAuth();
    EXPECT_TRUE(ServicesPreconditions::HasUserOrInternalAuth(client, std::optional(Pid(5))));
    EXPECT_FALSE(ServicesPreconditions::HasUserOrInternalAuth(client, std::optional<Pid>()));
    EXPECT_TRUE(Await(Post()).IsSuccessful());
    EXPECT_EQ(LastRequest().Header("auth-type"), "app");
    EXPECT_EQ(LastRequest().Header("authorization"), "");
}

TEST_F(ServiceClientTest, CompressesLargeBodiesWhenThatMakesThemShorter) {
    SignIn();
    std::string noise;
    for (int i = 0; noise.size() < 600; ++i) noise += engine::ToText(engine::Sha1Bytes(std::to_string(i)));
    const std::pair<std::string, const char*> cases[] = {
        {std::string(511, 'a'), ""}, {std::string(512, 'a'), "gzip"}, {noise, ""}};
    for (const auto& [body, encoding] : cases) {
        EXPECT_EQ(Await(Post(body)).Request->Headers()["Content-Encoding"], encoding) << body.size();
        EXPECT_EQ(LastRequest().body, body);
    }
}

TEST_F(ServiceClientTest, TellsWhyACallFailed) {
    using enum TransportError;
    SignIn();
    const std::tuple<WebFault, TransportError, bool> cases[] = {
        {WebFault::Status(503), InternalError, true},
        {WebFault::Status(500), InternalError, false},
        {WebFault::Empty(), InternalError, false},
        {WebFault::BrokenJson(), CouldNotDeserializeResponse, false},
        {WebFault::Body("[1]"), CouldNotDeserializeResponse, false}};
    for (const auto& [fault, error, isRetryable] : cases) {
        backend.Web().Fail("*", fault);
        const JsonResult result = Await(Post());
        EXPECT_EQ(result.ErrorValue().ErrorType, error) << result.ToString();
        EXPECT_EQ(result.IsRetryable, isRetryable) << result.ToString();
    }
    client->Dispose();
    EXPECT_EQ(Post().Result().ErrorValue().ErrorType, PreconditionFailed);
}

TEST_F(ServiceClientTest, TimesOutByRealTimeWhileTheGameStandsStill) {
    backend.Web().Fail("*", WebFault::Hanging());
    engine::clock.SetTimeScale(0);
    const auto call = Post();
    Until([&] { return !backend.Web().Requests().empty(); });
    Wait(9.9);
    EXPECT_FALSE(call.IsDone());
    Wait(0.2);
    engine::clock.SetTimeScale(1);
    EXPECT_EQ(Await(call).ErrorValue().ErrorType, TransportError::Timeout);
    EXPECT_TRUE(call.Result().IsRetryable);
    call.Result().Request->Dispose();
}

TEST_F(ServiceClientTest, ARefusedTokenExpiresTheSessionOnceAndNeverItsSuccessor) {
    int expiries = 0;
    const auto subscription = client->SessionExpired.Subscribe([&] { ++expiries; });
    const std::tuple<int, const char*, const char*, int> cases[] = {
        {403, "DOV.AUTH.EXPIRED", "", 1},
        {403, "dov.auth.NetworkTokenInvalid", "", 1},
        {403, "dov.auth.Exception", "kab.account.accountNotFound", 1},
        {403, "dov.auth.Exception", "other", 0},
        {401, "dov.auth.Expired", "", 0}};
    for (const auto& [status, category, message, expected] : cases) {
        SignIn();
        expiries = 0;
        RefuseWith(status, category, message);
        Await(Post());
        Await(Post());
        EXPECT_EQ(expiries, expected) << status << category;
    }
    RefuseWith(403, "dov.auth.Expired");
    const auto ofTheOldToken = Post();
    SignIn();
    Await(ofTheOldToken);
    EXPECT_EQ(expiries, 0);
}

TEST_F(ServiceClientTest, IsReadyWhenItsCurrentSessionGetsAToken) {
    const auto decorator = std::make_shared<ServiceClientDecorator>(client);
    int readies = 0;
    const auto subscription = decorator->Ready.Subscribe([&] { ++readies; });
    const auto first = SignIn();
    const auto second = std::make_shared<ServiceSession>("", Kesh(2), Snid::Meridane, Snuid("2"));
    client->SetSession(second);
    const auto ready = decorator->WaitForReady();
    EXPECT_FALSE(ready.IsDone());
    second->SetToken("token", engine::DateTime::Max());
    EXPECT_TRUE(ready.IsCompleted());
    first->SetToken("of a session that is over", engine::DateTime::Max());
    EXPECT_EQ(readies, 2);
}

TEST_F(ServiceClientTest, LogsInByToken) {
    const tests::DeployedAddress external("ServicesExternalBaseUrl", backend.Address());
    const auto provider = kit->Get<JwtLoginProviderBase>();
    const std::string token = TokenWith(R"({"exp":1900000000,"note":"???>>>???"})");
    ASSERT_THAT(token, HasSubstr("_")) << "of the URL-safe alphabet";
    const std::pair<std::string, const char*> refused[] = {{"JWT.", "Invalid JWT"},
                                                           {TokenWith(R"({"exp":1.5})"), "Invalid JWT"},
                                                           {"JWT.header", "no claims"},
                                                           {"JWT.header.abcde", "not Base64"},
                                                           {token, "Unknown token"}};
    for (const auto& [jwt, message] : refused)
        EXPECT_THAT(Await(provider->LoginWithJwt(jwt)).ErrorInfo()->Message, HasSubstr(message)) << jwt;

    backend.OpenSession(Player, token);
    for (int times = 0; times < 2; ++times) ASSERT_TRUE(Await(provider->LoginWithJwt(token)).IsSuccessful());
    EXPECT_EQ(client->Session()->PlayerId(), Pid(Player));
    EXPECT_EQ(client->Session()->Expires().ToUnixSeconds(), 1'900'000'000);
    EXPECT_TRUE(Await(Post()).IsSuccessful());

    int expiries = 0;
    const auto subscription = provider->SessionExpired.Subscribe([&] { ++expiries; });
    backend.ExpireSessions();
    Await(Post());
    EXPECT_EQ(expiries, 1);
    provider->Logout();
    EXPECT_FALSE(client->HasUserAuth());
}

TEST_F(ServiceClientTest, DiagnosticsHideSecretsAndLeaveTheOriginalAlone) {
    namespace Json = Vantor::Core::JsonUtil::Json;
    const auto session = SignIn();
    const std::string body = R"({"list":[{"token":"s1"}],"Token":"it's kept","data":{"pin":"s2"}})";
    const auto request = Await(Post(body)).Request;
    const std::string command = ServiceClient::CurlCall(*request, body, /*includeProgramName=*/true);
    EXPECT_THAT(command, HasSubstr(R"(it'\''s kept)"));
    for (const std::string& text : {command, Json::Serialize(ServiceUtils::SanitizedLoggableData(*request))})
        for (const std::string& secret : {session->Token(), std::string("\"s1\""), std::string("\"s2\"")})
            EXPECT_THAT(text, Not(HasSubstr(secret)));
    const auto original = Json::Deserialize(body).Map();
    ServiceUtils::SanitizedLoggableData(*original);
    EXPECT_EQ(Json::Serialize(original), body);
}

TEST_F(ServiceClientTest, RepliesBecomeAPackagesOwnErrors) {
    using enum TransportError;    // stands for any enumeration with names
    SignIn();
    const std::tuple<const char*, TransportError, const char*> bodies[] = {
        {R"({"status":1,"error":{"code":-5,"message":"m"},"error_data":{}})", Timeout, "m"},
        {R"({"status_code":1,"error_data":{"code":7,"message":"m"}})", Unknown, "[Unknown Error Code: 7] m"},
        {R"({"status":1})", InternalError, "Unable to parse error info"},
        {"{}", InternalError, "Unable to parse status/status_code from response data."}};
    for (const auto& [body, error, message] : bodies) {
        AnswerWith(body);
        const auto result = Await(ServiceUtils::CheckIfResponseSuccessful(Post(), Unknown, InternalError));
        EXPECT_EQ(result.ErrorValue(), error) << body;
        EXPECT_EQ(result.ErrorInfo()->Message, message);
    }
    const auto unreadable = [](const engine::ValueMap&) -> int { throw std::runtime_error("unreadable"); };
    EXPECT_EQ(Await(ServiceUtils::ExtractResponse(Post(), Unknown, InternalError, unreadable)).ErrorValue(), Unknown);
    const auto messageOf = [](const auto& error) { return error->Message; };
    const auto unreadableText = [&](const engine::ValueMap& reply) { return std::to_string(unreadable(reply)); };
    EXPECT_EQ(ServiceUtils::ExtractResponse(Await(Post()), unreadableText, messageOf), "Unexpected response.");

    const ServiceUtils::ErrorTable<TransportError> errors{{"late", Timeout}, {"too", None}};
    const std::pair<const char*, TransportError> headers[] = {
        {"too.late", Timeout}, {"odd", Unknown}, {"", InternalError}};
    for (const auto& [category, error] : headers) {
        RefuseWith(400, category);
        const auto call = Post();
        EXPECT_EQ(Await(ServiceUtils::ExtractResponse(call, errors, Unknown, InternalError, unreadable)).ErrorValue(),
                  error);
        EXPECT_EQ(Await(ServiceUtils::CheckIfResponseSuccessful(call, errors, Unknown, InternalError)).ErrorValue(),
                  error);
    }
}

TEST_F(ServiceClientTest, TheEnvelopesCodeChoosesItsSide) {
    SignIn();
    const auto number = [](JsonReader* reader) { return reader ? reader->ReadInt().value_or(0) : -1; };
    const std::pair<const char*, const char*> cases[] = {
        {R"({"data":1,"more":[{}],"error_data":2,"http_code":299})", "Either(Left(1))"},
        {R"({"http_code":404,"data":1,"error_data":2})", "Either(Right(2))"},
        {R"({"http_code":"200","data":1})", "Either(Right(-1))"},
        {"[]", "none"}};
    for (const auto& [body, side] : cases) {
        AnswerWith(body);
        const auto response = Await(ServiceUtils::ParseVoz(Post(), number, number));
        EXPECT_EQ(response ? response->Result.ToString() : "none", side) << body;
    }
}

}    // namespace
