#include "standin/kit_backend/kit_backend.h"

#include <gmock/gmock.h>

#include "engine/base/bytes.h"
#include "engine/storage/files.h"
#include "tests/standin/web/web_call.h"
#include "tests/support/temporary_directory.h"

namespace tests {
namespace {

using testing::HasSubstr;

struct StandInKitBackend : testing::Test {
    WebCall Post(const std::string& path, const std::string& body) {
        return {"POST",
                kit.Address() + path,
                body,
                {{"Content-Type", "application/json"},
                 {"app-id", "77"},
                 {"client-id", "3"},
                 {"network-id", "48"},
                 {"Authorization", "token " + token}}};
    }

    TemporaryDirectory folder;
    const std::string file = folder.Path() + "/experiments.json";
    standin::KitBackend kit{{.appId = "77", .experimentsFile = file}};
    const std::string token = kit.OpenSession(5001);
};

TEST_F(StandInKitBackend, GivesThePinOnlyToItsPlayersLiveSession) {
    const WebCall good = Post("compliance/v1/apps/77/players/5001/pin", "{}");
    EXPECT_THAT(good.Finish().Text(), HasSubstr(R"("pin":")" + kit.PinOf(5001)));
    EXPECT_EQ(Post("compliance/v1/apps/77/players/5002/pin", "{}").Finish().Status(), 403);
    for (const auto& [header, value] : good.headers) {
        WebCall bad = good;
        bad.headers[header] = "x";
        EXPECT_GE(bad.Finish().Status(), 400) << header;
    }
    kit.ExpireSessions();
    EXPECT_EQ(good.Finish().Header("ERROR-CATEGORY"), "dov.auth.Expired");
}

TEST_F(StandInKitBackend, AssignsFromItsFileAsItIsNowAndFromCode) {
    const WebCall query =
        Post("optimize/v3/assignments", R"({"kesh":"5001","assignments":[{"experiment":"a"},{"experiment":"b"}]})");
    engine::files::WriteText(file, "// a comment\n"
                                   R"({"a":{"variables":{"on":true}},"b":{},"c":{}})");
    kit.Unassign("b");
    EXPECT_THAT(query.Finish().Text(),
                HasSubstr(R"([{"experiment":"a","variant":"A","eventPayload":"a/A","variables":{"on":"true"}}])"));
    engine::files::WriteText(file, "{");
    EXPECT_EQ(query.Finish().Status(), 500);
}

TEST_F(StandInKitBackend, CountsEachUuidAndIndexOnce) {
    const auto batch = [](const std::string& records) {
        return R"({"batches":[{"batchUuid":"u","records":[)" + records + "]}]}";
    };
    const std::string first = R"({"telvoEvent":"count","index":0,"counter":"a"})";
    kit.RefuseRecords([](const standin::TrackedRecord& record) { return record.event == "bad"; });
    EXPECT_EQ(Post("track/events", batch(first)).Finish().Text(), R"({"batches":1})");

    WebCall packed = Post("track/events", "");
    const std::string more = R"(,{"telvoEvent":"bad","index":1},{"telvoEvent":"level","index":2})";
    packed.body = engine::ToText(engine::Gzip(engine::ToBytes(batch(first + more))));
    packed.headers["Content-Encoding"] = "gzip";
    EXPECT_THAT(packed.Finish().Text(), HasSubstr(R"("records":[{"index":1,"httpCode":400)"));
    EXPECT_EQ(Post("track/events", batch(R"({"telvoEvent":"count","index":3},{})")).Finish().Status(), 400);

    ASSERT_EQ(kit.Tracked().size(), 2u);
    EXPECT_EQ(kit.Tracked("count")[0].arrivals, 2);
    EXPECT_EQ(kit.Tracked("count")[0].Member("counter"), "a");
}

}    // namespace
}    // namespace tests
