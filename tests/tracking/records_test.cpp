/*
 * Pins down the exact text that tracking data turns into. Three layers are covered: typed records
 * that become events through ToTrackEvent, calls that the factory makes from argument structs, and
 * the stored lines that TrackJobSerializer reads and writes. The results are compared as whole
 * strings, so the order of fields, their quoting and what is left out all matter. Refused input
 * shows both in a null result and in the reports from FailedChecks.
 */
#include "core_runtime/json/Json.h"
#include "engine/base/text.h"
#include "tests/tracking/tracking_fixture.h"
#include "tracking/events/TelvoClientEvents.h"
#include "tracking/events/TelvoComplianceEvents.h"
#include "tracking/events/TelvoGameEvents.h"
#include "tracking/events/TelvoGuildEvents.h"
#include "tracking/events/TelvoIdentityEvents.h"
#include "tracking/events/TelvoMessagingEvents.h"
#include "tracking/events/TelvoPaymentIap.h"
#include "tracking/model/TrackEventBuilder.h"

namespace tests {
namespace {

struct TrackRecords : TrackingReports {
    // With single quotes, and the time at which the clock starts as NOW.
    static std::string Readable(const std::string& json) {
        // Only the starting time, 1767268800, becomes NOW; a later time stays visible as a number.
        return engine::Replace(engine::Replace(json, "\"", "'"), Now, "NOW");
    }

    // Record is named in the call when it is built by default, and deduced when a finished one is
    // passed, as with TelvoColdAppLoadId(true).
    template <class Record, class Fill> static std::string DataOf(Fill fill, Record record = {}) {
        fill(record);
        return Readable(record.ToTrackEvent()->SerializeData());
    }
};

TEST_F(TrackRecords, EachKindOfPropertyFillsItsField) {
    using Demographics = TelvoPlayerDemographics;
    // Unset and empty differ from field to field: SetClientMake("") writes '', while SetSNUid("")
    // writes nothing. A false is written, and SetFamily({}) takes back the 7. A double can't hold
    // -9007199254740993, which lies one beyond 2^53, so a detour through floating point would
    // change its last digit.
    const std::pair<std::string, std::string> cases[] = {
        {DataOf<TelvoClientMake>([](auto& r) { r.SetClientMake(""); }),
         "'clientDeviceTs':NOW,'counter':'client_make','kingdom':''"},
        {DataOf<TelvoPlayerActive>(
             [](auto& r) { r.SetSNUid(""), r.SetIsActive(false), r.SetAppLoadId(-9007199254740993); }),
         "'appLoadId':-9007199254740993,'clientDeviceTs':NOW,'isActive':false"},
        {DataOf<TelvoGameEconomy>(
             [](auto& r) { r.SetAggregateTotalEndingBalance(-250), r.SetFamily(7), r.SetFamily({}); }),
         "'clientDeviceTs':NOW,'currency4':'-250'"},
        {DataOf<TelvoFriendList>([](auto& r) { r.SetRecipient({{5, 6}}), r.SetGroup(TelvoFriendList::EGroup::Bond); }),
         "'clientDeviceTs':NOW,'overrideKingdom':'bond','targetPlayerIds':[5,6]"},
        {DataOf<TelvoPaymentIap>(
             [](auto& r) { r.SetAmountPurchased(4.99), r.SetPaymentProvider(TelvoPaymentIap::EPaymentProvider{40}); }),
         "'amount1':4.99,'clientDeviceTs':NOW,'provider':'AMAZON'"},
        {DataOf<TelvoComplianceAgeGateSubmit>([](auto& r) {
             // The 0 has to appear in the data and not pass for an unset value.
             r.SetComplianceSuccess(TelvoComplianceAgeGateSubmit::EComplianceSuccess::ComplianceSuccess_0);
         }),
         "'clientDeviceTs':NOW,'counter':'compliance_age_gate_submit','kingdom':'submit','value':0"},
        {DataOf([](auto& r) { r.SetAction("A"); }, TelvoColdAppLoadId(true)),
         "'clientDeviceTs':NOW,'counter':'cold_app_load_id','kingdom':'A'"},
        {DataOf<TelvoWarmAppLoadId>([](auto& r) { r.SetAction("A"); }),
         "'clientDeviceTs':NOW,'counter':'warm_app_load_id','phylum':'A'"},
        {DataOf<Demographics>([](auto& r) {
             // The three parts are joined with underscores to 123_lobby_external. The next case
             // sets the app id alone, and then no channel is written.
             r.SetSourceAppId("123"), r.SetSurfaceLocation("lobby"),
                 r.SetSourceLocation(Demographics::SourceLocationExternal);
             // The time of day is dropped, so 18:30 leaves no trace in 1990-07-04.
             r.SetBirthDate(engine::DateTime(1990, 7, 4, 18, 30));
         }),
         "'birthDate':'1990-07-04','channel':'123_lobby_external','clientDeviceTs':NOW"},
        {DataOf<Demographics>([](auto& r) { r.SetSourceAppId("123"), r.SetBirthDate({}); }), "'clientDeviceTs':NOW"},
        {DataOf<TelvoGuildsJoin>([](auto& r) {
             r.SetGuildSource(TelvoGuildEnumsHelper::ParseGuildSource("nakama"));
             // "PROD2" ends up as 'dev', not as a text that is passed through.
             r.SetEnvironment(TelvoGuildEnumsHelper::ParseGuildEnvironment("PROD2"));
             r.SetRoleRank(TelvoGuildsRoleRank(TelvoGuildsRoleRank::GuildRole::Member, 2));
         }),
         "'attribute':'dev','clientDeviceTs':NOW,'counter':'nakama','kingdom':'join','phylum':'MEMBER:2'"},
        {DataOf<TelvoIosAttConsentUpdate>([](auto& r) {
             // "Authorized" comes out as 'notDetermined', while the surface below keeps its text.
             r.SetAuthorizationStatus(TelvoIosAppTrackingTransparencyEvent::ConsentUpdateAuthStatus("Authorized"));
             r.SetSurface(TelvoIosAppTrackingTransparencyEvent::ConsentUpdateSurface("out_app"));
         }),
         "'clientDeviceTs':NOW,'counter':'count.ios_att_consent_update','kingdom':'notDetermined','phylum':'out_app'"},
    };
    for (const auto& [data, wanted] : cases) EXPECT_EQ(data, wanted);
}

TEST_F(TrackRecords, CarryTheTimeOfTheirCreationExceptSocialOnes) {
    // Both records are made before the clock moves on by 60. The terms keep the time of their
    // making, but the gift takes its time when the event is built: 1767268800 + 60 = 1767268860.
    const TelvoTermsOfService terms;
    const TelvoGifts gift;
    engine::clock.Advance(60);
    EXPECT_EQ(Readable(terms.ToTrackEvent()->SerializeData()), "'clientDeviceTs':NOW,'counter':'TOS'");
    EXPECT_EQ(Readable(gift.ToTrackEvent()->SerializeData()), "'action':'gift','clientDeviceTs':1767268860");
    EXPECT_EQ(TelvoSocial("social.x", "1").ToTrackEvent(), nullptr);
}

TEST_F(TrackRecords, TheBuilderSortsSkipsAndConverts) {
    TrackEventBuilder builder("e", "1");
    // Nothing was added yet, so Build gives null and causes the first of the two reports expected
    // at the end.
    EXPECT_EQ(builder.Build(), nullptr);
    // The keys go in from z downwards, so the sorted output can't stem from the order of the
    // calls. With asString, 42 and true get quotes, while the Snid goes out as the number 18.
    builder.DatumIfSet("z", OptionalLong(42), /*asString=*/true)
        .DatumIfSet("y", OptionalBool(true), /*asString=*/true)
        .DatumIfSet("x", Snid::Vantor);
    // DatumIfSet skips the empty text and the unset number, but DatumSetEmptyIfNotSet writes ''
    // for v. The empty key adds no field and causes the second report.
    builder.DatumIfSet("w", "")
        .DatumSetEmptyIfNotSet("v", {})
        .DatumIfSet("u", OptionalDouble())
        .Datum("", 1)
        .ClientDeviceTs(7);
    EXPECT_EQ(Readable(builder.Build()->SerializeData()), "'clientDeviceTs':7,'v':'','x':18,'y':'true','z':'42'");
    EXPECT_THAT(FailedChecks(), ElementsAre(HasSubstr("track data is valid"), HasSubstr("key")));
}

TEST_F(TrackRecords, CallsWriteTheirMembersInOrderAndInTheirForms) {
    // The arguments have to pass the factory's checks, since the result is dereferenced at once
    // and Create gives null for refused ones.
    const auto members = [](const TrackCallArgs& args) {
        return Readable(JsonTrackCallFactory().Create(args)->SerializeData());
    };
    // Takes whole seconds, so time(9) appears as 9 where NOW would be.
    const auto time = engine::DateTime::FromUnixSeconds;
    // Unlike the builder's fields, these aren't sorted: counter comes before clientDeviceTs. Some
    // unset members are written as null, like value in the first case, and others are left out,
    // like sampleRate. An unset text within a list becomes null, so string2 keeps its number, and
    // an empty list is written as []. Numbers may turn into text: age stays 30, but ageMax becomes
    // '35'.
    const std::pair<std::string, std::string> cases[] = {
        {members(CountArgs{.Counter = "c"}), "'counter':'c','clientDeviceTs':NOW,'value':null"},
        {members(CountArgs{.Counter = "ç",
                           .Value = 5,
                           .Taxonomy = {.Kingdom = "k", .Phylum = "", .Genus = "g"},
                           .SampleRate = 0.5,
                           .OverrideFromTime = time(9)}),
         "'counter':'ç','clientDeviceTs':9,'value':5,'sampleRate':0.5,'kingdom':'k','genus':'g'"},
        {members(CountDetailArgs{.StringValues = {"a", std::nullopt}, .NumberValues = {3}}),
         "'clientDeviceTs':NOW,'string1':'a','string2':null,'number1':3"},
        {members(DemographicArgs{.Age = 30,
                                 .Gender = TrackEnums::StringToGender("FEMALE"),
                                 .AgeMax = 35,
                                 .Birthdate = engine::DateTime(1990, 7, 4)}),
         "'age':30,'firstName':null,'lastName':null,'userName':null,'gender':'female','email':null,'locale':null,"
         "'timezone':null,'clientDeviceTs':NOW,'ageMax':'35','birthdate':'1990-07-04'"},
        {members(AuthArgs{.SsoStatus = true,
                          .ConnectedSnUid = Snuid("u7"),
                          .ConnectedSnid = Snid::Facebook,
                          .ConnectedKesh = Kesh(8)}),
         "'clientDeviceTs':NOW,'ssoStatus':'true','connectedSnUid':'u7','connectedSnid':1,'connectedKesh':'8'"},
        {members(AppFriendArgs{.FriendPlayerIds = {{Pid(1), Pid(2)}}}),
         "'action':'add','clientDeviceTs':NOW,'friendPlayerIds':['1','2']"},
        {members(SessionArgs{.StartTs = time(1), .EndTs = time(2)}), "'startTs':1,'endTs':2,'clientDeviceTs':NOW"},
        {members(SocialNetworkTransitionArgs{.PriorSnid = Snid::Anonymous, .PriorKesh = Kesh(4)}),
         "'clientDeviceTs':NOW,'value2':24,'value3':'4'"},
        {members(EconomyArgs{.Amount1 = 5, .Currency1 = "chips", .Amount3 = -2.9}),
         "'amount1':5,'currency1':'chips','clientDeviceTs':NOW,'amount3':-2.9"},
        {members(GoodsUseArgs{.Goods = {.GoodsName = "tea"}, .UseType = "gift"}),
         "'goodsName':'tea','goodsType':'consumable','goodsSubType':'perpetual','clientDeviceTs':NOW,'useType':'gift'"},
        {members(MessageArgs{.ToKeshList = std::vector<Kesh>(),
                             .OverrideKey2 = "b",
                             .OverrideTaxonomy = {.Class = "c"},
                             .FromPlayerId = Pid(3)}),
         "'channel':null,'clientDeviceTs':NOW,'overrideKey2':'b','fromPlayerId':'3','toKeshList':[],'overrideClass':'"
         "c'"},
    };
    for (const auto& [data, wanted] : cases) EXPECT_EQ(data, wanted);
}

TEST_F(TrackRecords, ArgumentsThatFailTheirChecksGiveNoCall) {
    // A single matcher demands a single report, so FailedChecks has to give only what came since
    // it was last asked.
    const auto refuses = [&](const TrackCallArgs& args, const char* report) {
        EXPECT_EQ(JsonTrackCallFactory().Create(args), nullptr) << report;
        EXPECT_THAT(FailedChecks(), ElementsAre(HasSubstr(report)));
    };
    refuses(CountArgs{.Counter = ""}, "!string.IsNullOrEmpty(counter)");
    // Nine entries are one too many although none of them is set: the length counts, not the
    // content.
    refuses(CountDetailArgs{.StringValues = std::vector<OptionalText>(9)},
            "stringValues length should not exceed 8 if set");
    // Both lists are set, with lengths of 0 and 1.
    refuses(AppFriendArgs{.FriendKeshList = std::vector<Kesh>(), .FriendPlayerIds = {{Pid(1)}}},
            "arrays should be the same");
    refuses(DemographicArgs{.Education = std::string(46, 'e')}, "education.Length <= 45");
    refuses(EncryptAssociateArgs{.EncryptFields = {"phylum"}, .Key = "k", .Value = "v"}, "invalid encryptFields array");
    // The limit of 45 isn't counted in bytes: each ğ takes two in UTF-8, so 90 bytes still pass.
    EXPECT_NE(
        JsonTrackCallFactory().CreateDemographicTrack({.Education = engine::Replace(std::string(45, 'e'), "e", "ğ")}),
        nullptr);
}

TEST_F(TrackRecords, StoredLinesKeepTheirThreeForms) {
    const auto factory = std::make_shared<JsonTrackCallFactory>();
    const TrackJobSerializer serializer(factory);
    // Reads a line and writes it again, so that one comparison covers both directions.
    const auto again = [&](const std::string& line) {
        const TrackJob job = Common::ReadJobLine(serializer, line);
        return job ? serializer.Serialize(job) : "none";
    };
    // The comma inside the text must not be taken for the one before the kind, and the escaped
    // letter has to come back escaped.
    const std::string call = R"({"trackCall":"\"counter\":\"\u00e7,\"","bUuid":"b1","bIndex":3,"tag":1},count|v1)";
    const std::string event = R"({"eventName":"e","eventVersion":"1","isHPEvent":true,"trackEvent":"\"a\":1"},|v2)";
    EXPECT_EQ(again(call), call);
    EXPECT_EQ(again(event), event);
    // Bare members without braces or a version are still read, but written back in the v1 form.
    EXPECT_EQ(again(R"("counter":"c",count)"), R"({"trackCall":"\"counter\":\"c\""},count|v1)");
    // An index of -1 costs the whole position: the uuid is left out with it.
    EXPECT_EQ(again(R"({"trackCall":"","bUuid":"b1","bIndex":-1},count|v1)"), R"({"trackCall":""},count|v1)");
    // In order: an unknown version, a part too many, an array in place of an object, braces that
    // close and open again among bare members, and a member without a value.
    for (const char* damaged :
         {"{},count|v3", "{},count|v1|x", "[],count|v1", R"("a":1}}{{"b":2,count)", R"("a":,count)"})
        EXPECT_EQ(again(damaged), "none") << damaged;
}

}    // namespace
}    // namespace tests
