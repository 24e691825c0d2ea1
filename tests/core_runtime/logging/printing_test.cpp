/*
 * Pins the exact text that the logging code produces and the moment at which it is written. The
 * printer, the sampler, the recursion check and the console appender are called directly and their
 * results compared. The dispatcher tests share a fixture that listens to the engine's console and
 * collects the written lines, so a test adds messages and then compares the whole list. The time
 * zone and the console belong to the whole process, so the fixture sets the zone before a test and
 * again after it.
 */
#include <gmock/gmock.h>

#include "core_runtime/logging/AppenderBase.h"
#include "core_runtime/logging/LogCallbackForwarder.h"
#include "core_runtime/logging/LogSampler.h"
#include "core_runtime/logging/PrintUtil.h"
#include "core_runtime/logging/SorvelDispatcherScript.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"

namespace Vantor::Core::Sorvel {

using engine::ConsoleKind;
using engine::DateTime;
using testing::ElementsAre;

TEST(PrintUtil, ShowsListsAndMaps) {
    // Its ToString throws, and the last case expects a marker in place of the element instead of
    // an exception that escapes the printer.
    struct Broken {
        std::string ToString() const { throw std::runtime_error("expected by the test"); }
    };
    const std::vector<int> numbers{1, 2};
    const std::map<std::string, std::vector<int>> map{{"a", numbers}, {"b", {}}};
    const engine::Value value(engine::ValueMap{{"a", engine::ValueList{1, "x", nullptr}}, {"b", true}});
    // Made text and expected text. An empty list prints one space between its brackets and an
    // empty map prints two.
    const std::pair<std::string, std::string> cases[] = {
        {PrintUtil::CollectionToString(numbers), "[ { 1 } { 2 } ]"},
        {PrintUtil::CollectionToString(std::vector<int>()), "[ ]"},
        {PrintUtil::CollectionToString(std::map<int, int>()), "[  ]"},
        {PrintUtil::CollectionToString(map), "[ { a=[ { 1 } { 2 } ] }, { b=[ ] } ]"},
        {PrintUtil::CollectionToStringNonGeneric(value), "[ { a=[ { 1 } { x } { (null) } ] }, { b=True } ]"},
        {PrintUtil::ConvertToString(std::make_shared<std::vector<int>>(numbers)), "[ { 1 } { 2 } ]"},
        {PrintUtil::ConvertToString(std::optional<std::string>("text")), "text"},
        {PrintUtil::ConvertToString(std::optional<std::string>()), "(null)"},
        {PrintUtil::CollectionToString(std::vector{Broken()}), "[ { (exceptionThrown) } ]"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(LogSampler, DecidesByUserOrByLine) {
    LogSampler half(0.5, /*sampleByUser=*/true), all(1, /*sampleByUser=*/false), none(0, /*sampleByUser=*/false);
    EXPECT_FALSE(half.IsSampled({}));
    int sampled = 0;
    for (int user = 0; user < 200; ++user) {
        const std::string id = std::to_string(user);
        const bool isSampled = half.IsSampled(id);
        EXPECT_EQ(half.IsSampled(id), isSampled);
        // Without an id the sampler repeats the answer for the last id it was given; before the
        // first one it said no.
        EXPECT_EQ(half.IsSampled({}), isSampled);
        // A fresh sampler must agree, so the choice may depend only on the id and the rate, not on
        // chance or on earlier calls.
        EXPECT_EQ(LogSampler(0.5, /*sampleByUser=*/true).IsSampled(id), isSampled);
        sampled += isSampled;
        EXPECT_TRUE(all.IsSampled(id));
        EXPECT_FALSE(none.IsSampled(id));
    }
    // Half of 200 ids is 100; the ids needn't split evenly, so 60 to 140 are accepted.
    EXPECT_NEAR(sampled, 100, 40);
}

TEST(LogCallbackForwarder, KnowsItsOwnLines) {
    EXPECT_TRUE(LogCallbackForwarder::ContainsRecursion("at Vantor.ConsoleAppender.WriteMessage"));
    EXPECT_FALSE(LogCallbackForwarder::ContainsRecursion("at Tessaro.Shop"));
}

TEST(ConsoleAppender, WritesOneLineWithItsException) {
    const auto error = std::make_exception_ptr(std::runtime_error("no key"));
    testing::internal::CaptureStdout();
    ConsoleAppender().WriteMessage(LogLevel::Warn, "Shop", "closed", error, {},
                                   DateTime(2026, 1, 2, 3, 4, 5, 0, engine::DateKind::Utc));
    EXPECT_EQ(testing::internal::GetCapturedStdout(),
              "2026-01-02 03:04:05+00:00 [Shop] WARN: closed\n  Exception: std.runtime_error: no key\n" +
                  engine::Describe(error).trace + '\n');
}

class SorvelDispatcherScriptTest : public testing::Test {
protected:
    SorvelDispatcherScriptTest() {
        engine::clock.SetZone("Europe/Istanbul");
        script->SetIsMainThread(true);
    }
    ~SorvelDispatcherScriptTest() override { engine::clock.SetZone(""); }

    static LogMessage Message(std::string text, std::exception_ptr exception = {}) {
        return {LogLevel::Error, "Shop", std::move(text),
                exception,       {},     DateTime(2026, 1, 2, 3, 4, 5, 6, engine::DateKind::Utc)};
    }

    const std::shared_ptr<SorvelDispatcherScript> script = std::make_shared<SorvelDispatcherScript>();
    std::vector<std::string> written;
    // Declared after the list it fills, so it is destroyed before it.
    engine::Subscription onWritten =
        engine::console.Written.Subscribe([this](const engine::ConsoleLine& line) { written.push_back(line.text); });
    // 03:04:05 UTC is 06:04:05 in the zone set above, and the 6 milliseconds appear as .0060000.
    const std::string prefix = "2026-01-02 06:04:05.0060000+03:00 [Shop] ERROR: ";
};

TEST_F(SorvelDispatcherScriptTest, CutsLongMessages) {
    // What the prefix leaves of 900 characters. One less fits on a line; the b's fill it exactly,
    // so the ü moves to a line of its own without a prefix. A line break in the text starts a new
    // line with the prefix.
    const std::size_t room = 900 - prefix.size();
    script->AddLogMessage(Message(std::string(room - 1, 'a')));
    script->AddLogMessage(
        Message("x\r\n" + std::string(room, 'b') + "ü\ny", std::make_exception_ptr(std::runtime_error("no key"))));
    EXPECT_THAT(written,
                ElementsAre(prefix + std::string(room - 1, 'a'), prefix + "x", prefix + std::string(room, 'b'), "ü",
                            prefix + "y - with exception std.runtime_error:", "std.runtime_error: no key"));
}

TEST_F(SorvelDispatcherScriptTest, KeepsLinesOfOtherThreadsForTheFrame) {
    std::thread([&] {
        for (const char* text : {"first", "second"}) script->AddLogMessage(Message(text));
        // Called off the main thread this writes nothing; the lines wait for OnUpdate and keep
        // their order.
        script->ProcessLoggedMessages();
    }).join();
    EXPECT_THAT(written, ElementsAre());
    script->OnUpdate(0);
    EXPECT_THAT(written, ElementsAre(prefix + "first", prefix + "second"));
}

}    // namespace Vantor::Core::Sorvel
