/*
 * Checks the bridge that carries JSON answers from native plugins back to registered callbacks. A
 * test registers a callback, gets its id as text, and sends a message with that id to the bridge's
 * node. Stepping a frame then lets the callback run, and the fixture collects what it was given.
 * Registrations have to survive the loss of the node, while their number is limited.
 */
#include <gmock/gmock.h>

#include "core_runtime/platform/PluginCallbackBridge.h"
#include "engine/frame.h"
#include "engine/scene/messages.h"
#include "engine/scene/scenes.h"

namespace Vantor::Core::PlatformUtil {
namespace {

using testing::ElementsAre, testing::Pointee, testing::SizeIs;

class PluginCallbacks : public testing::Test {
protected:
    ~PluginCallbacks() override { engine::scenes.Clear(); }

    // Steps a frame after sending, so that the callback has run by the time this returns.
    static void Answer(const std::string& json) {
        engine::SendNodeMessage("PluginCallbackBridge", "InvokeCallback", json);
        engine::StepFrame(0);
    }
    std::string Register(bool keeps) {
        return *PluginCallbackBridge::RegisterPluginCallback(
            [this](const PluginCallbackResult& result) { answers.push_back(result.ToString()); }, keeps);
    }
    std::vector<std::string> answers;
};

// Joins an id and further members into one object. An empty `rest` leaves a comma before the
// closing brace, which one test uses as a malformed message.
std::string Message(const std::string& id, const std::string& rest) {
    return "{\"callbackId\":\"" + id + "\"," + rest + "}";
}

TEST_F(PluginCallbacks, GetTheAnswersToTheirIds) {
    const std::string once = Register(false), kept = Register(true);
    EXPECT_EQ(std::stoi(kept), std::stoi(once) + 1);
    // Two rounds show the difference: the first callback is gone after one answer, the second gets
    // both, which makes three answers in all.
    for (int i = 0; i < 2; ++i) {
        Answer(Message(once, R"("data":"ok")"));
        Answer(Message(kept, R"("data":"ok","error":"ğ")"));
    }
    // An error that was not sent is written out as null.
    const std::string first = Message(once, R"("data":"ok","error":null)"),
                      second = Message(kept, R"("data":"ok","error":"ğ")");
    EXPECT_THAT(answers, ElementsAre(first, second, second));

    // An array, a cut-off object, an id given as a number and a malformed message with an unknown
    // id are dropped without reaching a callback.
    for (const std::string& other :
         {std::string("[]"), std::string("{"), "{\"callbackId\":" + kept + "}", Message("x", "")})
        Answer(other);
    EXPECT_TRUE(PluginCallbackBridge::UnregisterCallback(kept));
    EXPECT_FALSE(PluginCallbackBridge::UnregisterCallback(kept));
    Answer(second);
    EXPECT_THAT(answers, SizeIs(3));
}

TEST_F(PluginCallbacks, SeeValuesOfEveryKindOrTextsAlone) {
    int calls = 0;
    const auto any = PluginCallbackBridge::RegisterPluginCallback(
        [&](const PluginCallbackResult& result) {
            ++calls;
            // Data that is not text has no text form, so it is read as a dictionary instead. An
            // empty list still counts as an error here.
            EXPECT_EQ(result.Data(), std::nullopt);
            EXPECT_THAT(result.DataAsDictionary()->Find("a")->As<double>(), Pointee(1));
            EXPECT_TRUE(result.HasError());
            EXPECT_TRUE(result.ErrorAsList());
        },
        /*keepRegisteredOnCallback=*/false);
    const auto texts = PluginCallbackBridge::RegisterCallback(
        [&](const PluginCallbackData& data) {
            ++calls;
            // The same message seen through the text-only callback: neither the object nor the
            // list is text, so there is no data and no error.
            EXPECT_EQ(data.Data(), std::nullopt);
            EXPECT_FALSE(data.HasError());
        },
        /*keepRegisteredOnCallback=*/false);
    for (const auto& id : {*any, *texts}) Answer(Message(id, R"("data":{"a":1},"error":[])"));
    EXPECT_EQ(calls, 2);
}

TEST_F(PluginCallbacks, OutliveTheirNodeAndADoubleOfIt) {
    const std::string id = Register(true);
    const auto live = PluginCallbackBridge::Instance();
    const auto twin = engine::Node::Make("Twin");
    twin->Add<PluginCallbackBridge>();
    // The link turns false because the twin's node was destroyed when it got a second bridge.
    EXPECT_FALSE(twin) << "a second one stays";
    EXPECT_TRUE(PluginCallbackBridge::Instance() == live) << "the second one took the first one's place";
    Answer(Message(id, R"("data":"1")"));
    // This destroys the live bridge too. Registering afterwards still works, ids go on counting,
    // and the older callback still gets its answer.
    engine::scenes.Clear();
    EXPECT_GT(std::stoi(Register(false)), std::stoi(id));
    Answer(Message(id, R"("data":"2")"));
    EXPECT_THAT(answers, SizeIs(2));
    PluginCallbackBridge::UnregisterCallback(id);
}

TEST_F(PluginCallbacks, ComeFromAnyThreadAndAreLimited) {
    std::vector<std::string> ids;
    // Joined before `ids` is read, so the two threads never touch it at once.
    std::thread([&] {
        for (int i = 0; i < 1025; ++i) ids.push_back(Register(false));
    }).join();
    // The last of 1025 registrations still got an id but its callback is not called, while the
    // oldest one still works. The limit is thus 1024.
    Answer(Message(ids.back(), R"("data":"dropped")"));
    Answer(Message(ids[0], R"("data":"first")"));
    EXPECT_THAT(answers, ElementsAre(Message(ids[0], R"("data":"first","error":null)")));
    // Frees the places again, since the registrations are not tied to this fixture.
    for (const std::string& id : ids) PluginCallbackBridge::UnregisterCallback(id);
}

}    // namespace
}    // namespace Vantor::Core::PlatformUtil
