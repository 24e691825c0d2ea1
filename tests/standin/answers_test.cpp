#include <gmock/gmock.h>

#include "engine/async/main_thread.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"
#include "standin/attribution.h"
#include "standin/plugin_answer.h"
#include "standin/push.h"
#include "standin/remote_content.h"

using testing::ElementsAre;

namespace {

// Hears the messages that phone services send to a node by name.
class Receiver : public engine::Component {
public:
    std::vector<std::string> heard;

    void Hear(const std::string& text) { heard.push_back(text); }
    void Describe(engine::Fields& fields) override {
        for (const char* name :
             {"InvokeCallback", "onConversionDataSuccess", "onInviteLinkGenerated", "onInviteLinkGeneratedFailure"})
            fields.Operation(name, this, &Receiver::Hear);
    }
};

class StandinAnswers : public testing::Test {
protected:
    Receiver* receiver = engine::Node::Make("PluginCallbackBridge")->Add<Receiver>();
    ~StandinAnswers() override { engine::scenes.Clear(); }
};

TEST_F(StandinAnswers, APluginAnswersWithTextsInsideOfJson) {
    standin::AnswerPlugin("3", R"({"status":true})");
    standin::AnswerPlugin("4", {}, "line\nbreak");
    EXPECT_TRUE(receiver->heard.empty());
    engine::mainThread.RunPosted();
    EXPECT_THAT(receiver->heard, ElementsAre(R"({"callbackId":"3","data":"{\"status\":true}","error":null})",
                                             R"({"callbackId":"4","data":null,"error":"line\nbreak"})"));
}

TEST_F(StandinAnswers, AttributionAnswersItsReceiver) {
    standin::Attribution attribution;
    attribution.conversionData = "{}";
    attribution.Initialize("key", "", "PluginCallbackBridge");
    attribution.Start();
    attribution.GenerateInviteLink({{"Channel", "share"}}, "PluginCallbackBridge");
    attribution.inviteLink.reset();
    attribution.GenerateInviteLink({}, "PluginCallbackBridge");
    engine::mainThread.RunPosted();
    EXPECT_THAT(receiver->heard, ElementsAre("{}", "https://invite.example/1", "no connection"));
}

TEST(StandinPush, ThePermissionIsAnsweredOnceAndLater) {
    standin::Push push;
    push.answer = engine::PushPermission::Denied;
    int changes = 0;
    const auto listening = push.PermissionChanged.Subscribe([&](auto now, auto before) { changes += now != before; });
    const auto answer = push.AskPermission();
    EXPECT_FALSE(answer.IsDone());
    engine::mainThread.RunPosted();
    EXPECT_EQ(answer.Result(), engine::PushPermission::Denied);
    EXPECT_EQ(push.Permission(), engine::PushPermission::Denied);
    EXPECT_EQ(changes, 1);
}

TEST(StandinRemoteContent, ADownloadEndsAsItIsTold) {
    standin::RemoteContent content;
    content.sizes = {{"Ramazan", 4000}};
    const auto first = content.StartDownload("Ramazan");
    content.Progress("Ramazan", 0.5f);
    EXPECT_EQ(first->fraction, 0.5f);
    content.Fail("Ramazan");
    EXPECT_THROW(first->end.Result(), std::runtime_error);
    const auto second = content.StartDownload("Ramazan");
    content.Finish("Ramazan");
    EXPECT_TRUE(second->end.IsCompleted());
    const auto size = content.SizeToDownload("Ramazan");
    engine::mainThread.RunPosted();
    EXPECT_EQ(size.Result(), 0);
}

}    // namespace
