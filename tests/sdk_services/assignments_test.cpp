#include "sdk_services/varo/IVaroService.h"
#include "tests/sdk_services/kit_fixture.h"

namespace {

using namespace Varo;

struct AssignmentsTest : tests::KitTest {
    AssignmentsTest() { SignIn(); }
    engine::Task<AssignmentsResult> Ask(const std::vector<std::string>& names = {"a"},
                                        const AssignmentOptions& options = {}) {
        return kit->Get<VaroServiceBase>()->Assignments(names, options);
    }
};

TEST_F(AssignmentsTest, AsksForTheNamedExperiments) {
    Await(Ask({"a", "", "b"}, {.Attributes = {{{"k", "v"}}}, .Snid = Snid::Facebook, .ClientIp = "ip"}));
    auto body = LastBody();
    // Taken out so that the exact comparison below covers every other member of the body.
    body.erase("clientId");
    EXPECT_EQ(body, nlohmann::json::parse(R"({"appId":"5000002","debug":false,"kesh":"9007199254740993",
        "assignments":[{"experiment":"a"},{"experiment":"b"}],"environment":"production",
        "includeGamewideExperiments":false,"attributes":{"k":"v"},"snId":1,"client-ip":"ip"})"));
    // The empty name costs one report and is left out, while its neighbours "a" and "b" are still
    // asked for.
    EXPECT_THAT(reports.Take(), ElementsAre(HasSubstr("!string.IsNullOrEmpty(experiment)")));
    // Kesh 5 is not the signed-in player. The result is read without Await, so no frame runs
    // before the error is there.
    EXPECT_EQ(Ask({"a"}, {.User = Kesh(5)}).Result().ErrorValue(), VaroServiceError::InternalError);
}

TEST_F(AssignmentsTest, EachExperimentHasItsOwnOutcome) {
    AnswerWith(R"({"data":[7,{"experiment":"a","variant":"A","variables":{"n":1.5,"on":true,"none":null}},
        {"experiment":"b","error":{"code":"EXPERIMENT_DOES_NOT_EXIST","message":"m"}},
        {"experiment":"c","variant":"A","eventPayload":""}]})");
    const auto assignments = Await(Ask()).Assignments;
    // Variables arrive as text: 1.5 becomes "1.5" and true becomes "True", while a null one is
    // dropped. The stray 7 in the list does no harm to the entries after it.
    EXPECT_THAT(assignments.at("a")->Variables, ElementsAre(testing::Pair("n", "1.5"), testing::Pair("on", "True")));
    EXPECT_EQ(assignments.at("b")->ErrorValue(), AssignmentError::ExperimentDoesNotExist);
    // An empty eventPayload still counts as a success, but the variant "A" sent with it is not
    // handed on.
    EXPECT_TRUE(assignments.at("c")->IsSuccessful());
    EXPECT_EQ(assignments.at("c")->Variant, "");

    AnswerWith(R"({"data":[{"experiment":"a"}]})");
    // Unlike an error entry, an entry with neither variant nor error fails the whole call.
    EXPECT_ANY_THROW(Await(Ask())) << "no variant";

    backend.Web().Mend();
    backend.Assign("a", {});
    const std::vector<VaroEvent> events{{"a", VaroEventType::Result, Await(Ask()).Assignments.at("a")->Payload},
                                        {"b", VaroEventType::View, "payload"}};
    const auto logged = Await(kit->Get<VaroServiceBase>()->LogEvents(events, {})).LoggedEvents;
    // Events of one call succeed or fail singly: only "a" was assigned by the backend, so "b"
    // fails alone.
    EXPECT_TRUE(logged.at("a").IsSuccessful());
    EXPECT_EQ(logged.at("b").ErrorValue(), LogEventError::ExperimentDoesNotExist);
}

TEST_F(AssignmentsTest, TheErrorOfARequestComesFromItsBodyOrItsHeaders) {
    using enum VaroServiceError;
    const std::pair<std::string, VaroServiceError> cases[] = {
        {"KESH_NOT_FOUND", KeshNotFound},
        {"INVALID_PAYLOAD", InvalidPayload},
        {"INVALID_PAYLOAD_ASSIGN", InvalidPayloadAssign},
        {"INVALID_PAYLOAD_ASSIGN_MULTI", InvalidPayloadAssignMulti},
        {"NEW_TO_US", Unknown}};
    for (const auto& [code, error] : cases) {
        AnswerWith(R"({"error":{"message":"m","code":")" + code + "\"}}");
        EXPECT_EQ(Await(Ask()).ErrorValue(), error) << code;
        // The same code now comes in a header with the body "{}", and must lead to the same error.
        RefuseWith(400, code);
        EXPECT_EQ(Await(Ask()).ErrorValue(), error) << code;
    }
    backend.Web().Fail("*", WebFault::Status(503));
    EXPECT_EQ(Await(Ask()).ErrorValue(), ImplementationError);
}

}    // namespace
