#include "engine/base/format.h"
#include "engine/base/text.h"
#include "tests/tracking/tracking_fixture.h"
#include "tracking/transport/TrackServiceJson.h"

namespace tests {
namespace {

struct TrackTransport : TrackingFixture {
    void SetUp() override {
        StartSettled();
        json = run->Get<TrackServiceJson>();
        // Comes after StartSettled, so that the start-up events are not counted. The hook reports
        // a number of calls at a time, which is why Count is added and not one.
        _counting =
            run->Get<TrackHooks>()->TrackCallsGenerated.Subscribe([this](auto& calls) { generated += calls.Count; });
    }

    // The last request, with single quotes and words for what differs from run to run.
    std::string Posted() {
        // Needs at least one recorded request, so the call's answer must have been awaited. The
        // body {"level":7,"clientDeviceTs":1767268800} reads {'level':7,'clientDeviceTs':NOW},
        // which holds only while the test leaves the clock where it started.
        const auto request = backend.Web().Requests().back();
        std::string body = engine::Replace(request.body, std::to_string(*json->CurrentAppLoadId()), "LOAD");
        return request.path + " " + engine::Replace(engine::Replace(body, "\"", "'"), Now, "NOW");
    }
    void AnswerWith(const std::string& body) {
        // Applies to whatever path is asked for next. Each single quote becomes a double one, so a
        // reply cannot contain an apostrophe.
        backend.Web().Fail("*", WebFault::Body(engine::Replace(body, "'", "\"")));
    }

    static std::shared_ptr<TrackCallBase> Call(const char* uuid, int index, TrackCallTag tag = {}) {
        // Uuid and index are taken as given, so expected bodies can name them; a call from
        // CreateLevelTrack brings a uuid of its own.
        return JsonTrackCallFactory().FromString("", "count", uuid, index, tag);
    }

    // The end of most bodies, closing brace included: what precedes it in an expectation must open
    // the brace and end with a comma.
    const std::string standard = "'overrideSnid':'18','playerId':'12001','clientId':'3','appLoadId':'LOAD'}";
    std::shared_ptr<TrackServiceJson> json;
    int generated = 0;

private:
    // Declared after the counter, so it is destroyed first and its handler cannot write to a
    // counter that is gone.
    engine::Subscription _counting;
};

TEST_F(TrackTransport, EverySingleCallReachesItsPath) {
    const auto sends = [&](const TrackCallArgs& call) {
        EXPECT_TRUE(Answered(json->LogCall(call)).IsSuccessful()) << call.Api().TrackType;
    };
    const PidList players{{Pid(5)}};
    sends(AppFriendArgs{.FriendPlayerIds = players}), sends(AssociateArgs{.Attribute = "a"});
    // Some fields are there because the call needs them: an empty LogCount, as in
    // FailuresAreAnswers, fails its precondition and posts nothing.
    sends(AuthArgs{.AuthFlow = "f", .SessionId = "s"}), sends(CountArgs{.Counter = "c"}), sends(CountDetailArgs{});
    sends(DemographicArgs{}), sends(EconomyArgs{.Currency1 = "c"}),
        sends(EncryptAssociateArgs{.EncryptFields = {"value"}, .Key = "k", .Value = "v"});
    sends(GoodsPurchaseArgs{.Goods = {.GoodsName = "g"}}), sends(GoodsUseArgs{.Goods = {.GoodsName = "g"}});
    sends(InstallArgs{}), sends(InstallSendKeyArgs{.SendKey = "k"}), sends(LanguageArgs{.Language = "tr"}),
        sends(LevelArgs{});
    sends(MessageArgs{}), sends(MessageClickArgs{}), sends(MessageClickSendKeyArgs{.SendKey = "k"}),
        sends(MessageSendKeyArgs{.SendKey = "k"});
    sends(MilestoneArgs{.Milestone = "m"}), sends(NumFriendsArgs{}), sends(PaymentArgs{.Currency1 = "c"}),
        sends(PerfArgs{});
    sends(PreInstallArgs{}), sends(PreinstallSendkeyArgs{.SendKey = "k"}), sends(SessionArgs{});
    sends(SocialArgs{.Action = "a", .TargetPlayerIds = players}),
        sends(SocialNetworkTransitionArgs{.PriorSnid = Snid::Email});
    sends(UninstallArgs{}), sends(UserAgentArgs{.UserAgent = "u"}), sends(VisitArgs{}), sends(VisitSendKeyArgs{});
    // A set drops repeated paths, so 31 entries for 31 calls mean that no two calls share a path.
    // The counter adds that each call was reported once.
    std::set<std::string> paths;
    for (const auto& request : backend.Web().Requests()) paths.insert(request.path);
    EXPECT_THAT(paths, SizeIs(31));
    EXPECT_EQ(generated, 31);
}

TEST_F(TrackTransport, SingleCallsNameTheirSender) {
    // The comma operator waits for the answer and drops it, then reads the request, which has
    // certainly arrived by then.
    const auto posted = [&](const TrackCallArgs& call) { return Answered(json->LogCall(call)), Posted(); };
    EXPECT_EQ(posted(LevelArgs{.Level = 7}), "/track/logLevel {'level':7,'clientDeviceTs':NOW," + standard);
    // A Snid given with the call replaces the session's: '1' stands where `standard` has '18'. The
    // value that was not given is still sent, as null.
    EXPECT_EQ(posted(AssociateArgs{.Attribute = "a", .OverrideSnid = Snid::Facebook}),
              "/track/logAssociate {'attribute':'a','value1':null,'clientDeviceTs':NOW,'overrideSnid':'1',"
              "'playerId':'12001','clientId':'3','appLoadId':'LOAD'}");
    // Message calls cannot end in `standard`: they name the player as fromPlayerId, clicks as
    // targetPlayerId, and both add the primary network and kesh as bare numbers.
    EXPECT_EQ(
        posted(MessageArgs{}),
        "/track/logMessage {'channel':null,'clientDeviceTs':NOW,'fromPlayerId':'12001','kesh':'12001','clientId':'3',"
        "'overrideSnid':'18','fromPrimarySn':48,'fromPrimaryKesh':12001,'appLoadId':'LOAD'}");
    EXPECT_EQ(
        posted(MessageClickArgs{}),
        "/track/logMessageClick {'clientDeviceTs':NOW,'targetPlayerId':'12001','overrideSnid':'18','kesh':'12001',"
        "'clientId':'3','targetPrimarySn':48,'targetPrimaryKesh':12001,'appLoadId':'LOAD'}");
}

TEST_F(TrackTransport, FailuresAreAnswers) {
    // JSON knows only the lower-case true, so this cannot be parsed, and the raw reply becomes the
    // error value.
    AnswerWith("True");
    const auto unrecognized = Answered(json->LogLevel({}));
    EXPECT_EQ(unrecognized.ErrorValue<std::string>(), "True");
    // Result is read without stepping frames, because this call and those below fail before a
    // request is made and their tasks are already done.
    EXPECT_EQ(json->LogCount({}).Result().ErrorInfo()->Message, "Precondition failed");
    // A null in the list causes an exception inside the service, which comes back as an error and
    // is not thrown at the caller.
    EXPECT_EQ(json->LogBatch({nullptr}).Result().ErrorInfo()->Message,
              "Exception has been thrown in TrackServiceJson.");

    run->Get<Common::ServiceClientBase>()->SetSession(nullptr);
    generated = 0;
    EXPECT_EQ(json->LogLevel({}).Result().ErrorInfo()->Message, "serviceClient.Session must be set");
    EXPECT_EQ(json->LogMessage({}).Result().ErrorInfo()->Message, "Precondition failed");
    EXPECT_EQ(json->GetAnalyticsFlow("1").Result().ErrorInfo()->Message, "Precondition failed");
    // Of the three calls made since the reset, just one got as far as being counted as generated.
    EXPECT_EQ(generated, 1);
    // The first LogLevel is the one request of the whole test; the other calls ended before the
    // network.
    EXPECT_THAT(backend.Web().Requests(), SizeIs(1));
}

TEST_F(TrackTransport, SendKeysAndTheAnalyticsFlowPassThroughTheBatchedService) {
    EXPECT_EQ(Answered(Track().BuildSendKey({.Channel = "feed"})).SendKey, "feed-12001");
    // Send key requests carry neither a Snid nor a playerId, so `standard` does not fit here.
    EXPECT_EQ(Posted(), "/track/buildSendKey {'channel':'feed','kesh':'12001','clientId':'3','appLoadId':'LOAD'}");
    EXPECT_EQ(Answered(Track().RebuildSendKey({.SendKeyOld = "old"})).SendKey, "old-12001");
    const auto flow = Answered(Track().GetSandboxAndAnalyticsFlow("9"));
    EXPECT_EQ(flow.AnalyticsFlow, "practice");
    EXPECT_TRUE(flow.IsSandbox);
    // A bare false is a valid reply that means no key: the result is empty, not an error.
    AnswerWith("false");
    EXPECT_EQ(Answered(Track().BuildSendKey({})).SendKey, std::nullopt);
}

TEST_F(TrackTransport, ListsGroupTheirRecordsByBatch) {
    const auto fresh = JsonTrackCallFactory().CreateLevelTrack({.Level = 2});
    // The two calls of u1 stand apart on purpose: they must end up in one batch, at the place
    // where u1 first appeared, with their indexes 5 and 6 kept.
    const TrackCallList calls{Call("u1", 5), fresh, Call("u1", 6, TrackCallTag::HeartbeatStat)};
    EXPECT_THAT(Answered(json->LogBatch(calls)).SuccessValue().CallResults, SizeIs(3));
    EXPECT_EQ(engine::Replace(Posted(), fresh->BatchUuid, "NEW"),
              "/track/logBatch {'batches':[{'batchUuid':'u1','records':[{'telvoEvent':'count','index':5},"
              "{'telvoEvent':'count','index':6,'phylum':NOW}]},{'batchUuid':'NEW','records':"
              "[{'level':2,'clientDeviceTs':NOW,'telvoEvent':'level','index':0}]}]," +
                  standard);

    // The same call without a batch: its index is gone, while the heartbeat tag still adds the
    // time as phylum. In logMultiCount below even that and the event name are left out.
    EXPECT_THAT(Answered(json->LogMulti({calls[2]})).CallResults, ElementsAre(true));
    EXPECT_EQ(Posted(), "/track/logMulti {'data':[{'telvoEvent':'count','phylum':NOW}]," + standard);
    // Only a JSON true counts as success, not the text 'false' or the number 1. The results follow
    // the reply's length, three here for one call sent.
    AnswerWith("[true, 'false', 1]");
    EXPECT_THAT(Answered(json->LogMultiCount({calls[2]})).CallResults, ElementsAre(true, false, false));
    EXPECT_EQ(Posted(), "/track/logMultiCount {'logs':[{}]," + standard);
    // Counted by call and not by request: 3 in the batch, then 1 and 1.
    EXPECT_EQ(generated, 5);
}

TEST_F(TrackTransport, RepliesGiveOneResultForEachEvent) {
    const TrackEventList events{std::make_shared<TrackEvent>(Call("u", 0)), std::make_shared<TrackEvent>(Call("u", 1))};
    // Sums a reply up as text, one word for each event, or one line if the reply as a whole was
    // refused. ErrorLines empties its list, and is read only on refusal, so the count of 1 also
    // shows that the accepted replies before it reported no error.
    const auto read = [&](const std::string& reply) -> std::string {
        AnswerWith(reply);
        const auto outcome = Answered(json->LogEvents(events));
        if (!outcome.IsSuccessful())
            return engine::Format("retry {0}, {1} line", outcome.ErrorValue().IsRetryable, ErrorLines().size());
        std::string text;
        for (const auto& result : outcome.SuccessValue().EventResults)
            text += result.IsSuccessful() ? "ok "
                                          : engine::Format("{0}/{1} ", result.ErrorValue().ErrorCode,
                                                           result.ErrorValue().EventHasBeenLogged);
        return text;
    };
    // The members are pasted in as they are, so "},{" within them starts a second batch result.
    const auto batch = [](const std::string& members) {
        return "{'batches':1,'batchResults':[{'batchUuid':'u'," + members + "}]}";
    };
    const std::string unreadable = "retry False, 1 line";
    // Without batch results all events count as delivered. A record's error hits the event with
    // its index, and its httpCode tells whether the event was logged: code 7 gives 7/True with 200
    // but 7/False with 409. A failed batch passes its code to both events. A uuid that appears
    // twice, a null record, a missing 'batches' or something other than JSON makes the reply
    // unreadable, which is not worth a retry.
    const std::pair<std::string, std::string> cases[] = {
        {"{'batches':1}", "ok ok "},
        {batch("'httpCode':200,'records':[{'index':1,'errorCode':7,'httpCode':200}]"), "ok 7/True "},
        {batch("'httpCode':200,'records':[{'index':0,'errorCode':7,'httpCode':409}]"), "7/False ok "},
        {batch("'httpCode':201,'records':[{'index':0}]"), "ok ok "},
        {batch("'httpCode':400,'errorCode':3"), "3/False 3/False "},
        {batch("'httpCode':200},{'batchUuid':'u'"), unreadable},
        {batch("'httpCode':200,'records':[null]"), unreadable},
        {"{'batchResults':[]}", unreadable},
        {"<html>", unreadable},
    };
    for (const auto& [reply, wanted] : cases) EXPECT_EQ(read(reply), wanted) << reply;

    // An errorCode makes the batch fail even under status 201, which passes in the cases above
    // where no code is given.
    AnswerWith(batch("'httpCode':201,'errorCode':3,'errorMsg':'m'"));
    EXPECT_EQ(Answered(json->LogBatch({Call("u", 0)})).SuccessValue().CallResults[0].ErrorInfo()->Message, "m");
}

}    // namespace
}    // namespace tests
