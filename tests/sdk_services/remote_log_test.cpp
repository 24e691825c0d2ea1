/*
 * Checks that log entries reach the backend in spite of a missing sign-in, failed requests and
 * restarts, and that the kit's own error lines are turned into entries. StartWithLogPackage() acts
 * as a program start on the same storage folder, so it finds what earlier starts left undelivered.
 * Batches are paused and leave at a Flush() or at the sign-in, and BeginLogBatch hands their tasks
 * to the fixture. Flush() gives back the messages that were sent, whether or not the backend
 * accepted them.
 */
#include "core_runtime/logging/Config.h"
#include "core_runtime/logging/Logger.h"
#include "engine/base/errors.h"
#include "engine/storage/files.h"
#include "sdk_services/log/BatchedLogService.h"
#include "sdk_services/log/LogService.h"
#include "sdk_services/log/LogServiceAppender.h"
#include "sdk_services/log/LogSettings.h"
#include "sdk_services/log/OrvikDependencyServicesLog.h"
#include "sdk_services/log/PerformanceMetrics.h"
#include "tests/sdk_services/kit_fixture.h"

namespace {

using namespace Log;
using Vantor::Core::Sorvel::LogLevel;

struct RemoteLogTest : tests::KitTest {
    void StartWithLogPackage() {
        Build([this](Vantor::Core::Orvik::Builder& builder) {
            builder.Register<OrvikDependencyServicesLog>();
            LogSettings::Builder settings;
            settings.StoragePath = folder.Path();
            builder.Set(settings.Build());
        });
        log = kit->Get<BatchedLogService>();
        log->PauseBatchers();    // a batch leaves when the test says so
        onBatch = log->BeginLogBatch.Subscribe([this](const auto& call) { batches.push_back(call.LogTask); });
        Until([this] {
            engine::clock.Advance(0);    // waits for the storages' worker thread
            return !IsLoading("logCalls") && !IsLoading("queuedCalls");
        });
    }
    bool IsLoading(const std::string& directory) const {
        // No directory yet means that the storage hasn't begun. More than one file means that old
        // ones are still to be read, since only the file being written stays.
        if (!engine::files::DirectoryExists(folder / (directory + "/logCalls"))) return true;
        return engine::files::ListFiles(folder / (directory + "/logCalls")).size() > 1;
    }

    // The messages of the batch that a flush sends, once it is answered.
    std::vector<std::string> Flush() {
        batches.clear();
        log->Flush();
        std::vector<std::string> messages;
        // No batch was begun, as happens while nobody is signed in. Without this, LastBody() would
        // show an older request or throw.
        if (batches.empty()) return messages;
        Await(batches.front());
        const auto body = LastBody();
        for (const auto& entry : body.at("data")) messages.push_back(entry.at("message"));
        return messages;
    }
    // Not awaited, because the entry only leaves with the next batch. A failure is reported
    // instead.
    void Write(const char* message) { engine::ReportIfFails(log->Log("info", {{"message", message}})); }

    std::shared_ptr<BatchedLogService> log;
    std::vector<engine::Task<LogBatchResult>> batches;
    engine::Subscription onBatch;
};

TEST_F(RemoteLogTest, WhatComesBeforeTheSignInWaitsWithinALimit) {
    const auto direct = std::make_shared<LogService>(client, client->Settings());
    const LogEntry entry("warn", engine::ValueMap{{"message", "m"}});
    EXPECT_TRUE(direct->Log(std::vector(255, entry), {}).Result().IsSuccessful());
    // The limit is 256 entries. With 255 waiting, these two would make 257 and are refused
    // together, so there is still room for the single entry that follows.
    EXPECT_FALSE(direct->Log(std::vector(2, entry), {}).Result().IsSuccessful());
    EXPECT_TRUE(direct->Log("warn", entry.Entry).Result().IsSuccessful());
    EXPECT_EQ(direct->Log("warn", entry.Entry).Result().ErrorInfo()->Message, "Too many log entries are queued");
    const MetricJob metric = std::make_shared<PerformanceMetricLobby>();
    engine::ReportIfFails(direct->LogPerformance(metric));

    // Sorted, because entries and metrics wait in separate queues and either may be flushed first:
    // 256 entries and 1 metric.
    std::multiset<std::size_t> flushed;
    const auto onFlush = direct->QueuedLogResultsReceived.Subscribe(
        [&](const auto& e) { flushed.insert(e.Result.EntryResults.size()); });
    SignIn();
    Until([&] { return flushed.size() == 2; });
    EXPECT_THAT(flushed, ElementsAre(1, 256));

    EXPECT_TRUE(Await(direct->LogPerformance(metric)).IsSuccessful());
    // The client id may be negative, and the last part of the path is the kind of metric.
    EXPECT_THAT(LastRequest().path,
                testing::MatchesRegex("/log/v1/app/5000002/perf/sn/48/client/-?[0-9]+/metric/lobby"));
    backend.ExpireSessions();
    EXPECT_EQ(Await(direct->Log("warn", entry.Entry)).ErrorInfo()->Message,
              "Error: [ Category = dov.auth.Expired, Code = 403, Details = , Message = The session has expired ]");
}

TEST_F(RemoteLogTest, AFailedFlushAtTheSignInLosesNothing) {
    StartWithLogPackage();
    Write("early");
    EXPECT_THAT(Flush(), IsEmpty()) << "it waits for a user";
    backend.Web().Fail("*", WebFault::Status(503).Times(1));
    SignIn();
    // Signing in sends the waiting entry by itself, without a Flush(), and this request meets the
    // one 503.
    EXPECT_FALSE(Await(batches.at(0)).IsSuccessful());

    StartWithLogPackage();
    SignIn();
    // The failed entry comes back after a restart. It is delivered this time, so the start after
    // that finds nothing.
    EXPECT_THAT(Flush(), ElementsAre("early"));
    StartWithLogPackage();
    SignIn();
    EXPECT_THAT(Flush(), IsEmpty());
}

TEST_F(RemoteLogTest, WhatWasNotDeliveredComesBackAtTheNextStart) {
    StartWithLogPackage();
    SignIn();
    // Results belong to entries by position: the first is accepted, and the second is refused and
    // stays stored.
    AnswerWith(R"({"data":[{"status_code":0},{"status_code":5,"error_data":{"code":7}}]})");
    Write("accepted");
    Write("refused");
    Flush();
    EXPECT_EQ(batches.at(0).Result().EntryResults.at(1).ErrorInfo()->Message,
              "Error: [ Category = <none>, Code = 7, Details = <none>, Message = <none> ]");

    StartWithLogPackage();
    SignIn();
    std::vector<LogEntryDroppedCause> drops;
    const auto onDrop = log->OnCallDropped.Subscribe([&](const auto& drop) { drops.push_back(drop.Cause); });
    backend.Web().Fail("*", WebFault::Status(503));
    // One try and three more, after which the entry is dropped once.
    for (int attempt = 0; attempt < 4; ++attempt) EXPECT_THAT(Flush(), ElementsAre("refused"));
    EXPECT_THAT(drops, ElementsAre(LogEntryDroppedCause::MaxRetriesReached));

    backend.Web().Mend();
    StartWithLogPackage();
    SignIn();
    // Dropping it ended only the tries of that run. The entry was still stored, so a new start
    // sends it again.
    EXPECT_THAT(Flush(), ElementsAre("refused"));
}

TEST_F(RemoteLogTest, TheKitsErrorLinesBecomeEntries) {
    StartWithLogPackage();
    SignIn();
    const auto write = [](LogLevel level, const std::string& name, const char* message, std::exception_ptr error = {}) {
        Vantor::Core::Sorvel::Logger logger(name);
        logger.ConfigureAppenders();
        // Goes straight to the appenders with a trace of 6000 characters, more than an entry
        // takes.
        logger.WriteMessageToAppenders(level, name, message, error, std::string(6000, 't'), engine::clock.UtcNow());
    };
    const auto failures = std::make_exception_ptr(engine::AggregateError(
        {std::make_exception_ptr(engine::FormatError("first")), std::make_exception_ptr(engine::CastError("second"))}));
    write(LogLevel::Error, "Vantor.Orvik.Services.Varo.Impl.Client", "plain");
    write(LogLevel::Error, "NoPackage", "twice", failures);
    write(LogLevel::Warn, "NoPackage", "below the level");
    write(LogLevel::Error, "NoPackage", "about log/v1");
    write(LogLevel::Error, "Vantor.Orvik.Services.Log.LogService", "its own");
    // An aggregate error gives one entry for each inner error, hence "twice" two times. The
    // warning, the line that mentions log/v1 and the log service's own line are held back;
    // otherwise a failing log request could cause further ones.
    ASSERT_THAT(Flush(), ElementsAre("plain", "twice", "twice"));
    auto body = LastBody();
    // Cut from the logger's name, without the "Impl.Client" at its end. A name such as "NoPackage"
    // gives no package at all.
    EXPECT_EQ(body["data"][0]["PackageName"], "Vantor.Orvik.Services.Varo");
    EXPECT_EQ(body["data"][0]["stackTrace"], std::string(5000, 't'));
    EXPECT_EQ(body["data"][2]["exceptionType"], "CastError");
    EXPECT_EQ(body["data"][2]["exceptionMessage"], "second");
    // With an exception the trace holds addresses and not the text passed in.
    EXPECT_THAT(body["data"][2]["stackTrace"].get<std::string>(), testing::HasSubstr(" 0x"));
    EXPECT_FALSE(body["data"][2].contains("PackageName"));
    EXPECT_TRUE(body["modifiers"].contains("DeviceModel"));

    Write("without modifiers");
    Flush();
    // A batch with nothing but a plain Log() call carries no modifiers, unlike the one with error
    // lines.
    EXPECT_FALSE(LastBody().contains("modifiers"));

    // A weak pointer, so that the test itself doesn't keep the appender alive.
    const std::weak_ptr appender = kit->Get<LogServiceAppender>();
    kit.reset();
    EXPECT_TRUE(appender.expired()) << "the logger has let go of it";
}

}    // namespace
