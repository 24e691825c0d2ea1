/*
 * Runs the whole client at its login screen against simulated peers, whose accounts, experiments
 * and faults a test can change. A test first starts the client, up to the terms or past them to
 * the buttons, and then presses nodes by their paths. Meanwhile two subscriptions collect the
 * console's lines and the addresses opened. TearDown joins the console with the logs, crash
 * reports and uploads and searches them for secrets.
 */
#pragma once
#include <mutex>

#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/device/open_address.h"
#include "server_link/models/UserModel.h"
#include "shell/utils/Util.h"
#include "standin/crash_reports.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

using namespace Tessaro;

// A person at the login screen of the whole client. At the end of each test, no secret may stand in what the client has
// logged or reported. The log collector may know the device's id, which signs the guest in; the log may not.
class LoginTest : public WholeClientTest {
protected:
    static constexpr auto Terms = "LegalView/Terms/Popup", Accept = "LegalView/Terms/Popup/Action";
    static constexpr auto GuestButton = "Ways/Guest", FacebookButton = "Ways/Facebook";
    static constexpr auto Notice = "BasicPopupView/Popup/Message/Text";
    static constexpr auto NoticeLeft = "BasicPopupView/Popup/Buttons/Left";
    // In the notice of a lost line, this is the button that reconnects.
    static constexpr auto NoticeRight = "BasicPopupView/Popup/Buttons/Right";
    static constexpr std::int64_t FacebookPlayer = 100001;

    LoginTest() {
        engine::crashReports = _crashReports;
        // Answered in advance, so that nothing has to wait for the crash reports to become
        // available.
        _crashReports->dependencies.SetResult(engine::CrashReports::Status::Available);
    }
    // The crash reports are global to the engine, so later tests would otherwise go on using this
    // one's.
    ~LoginTest() override { engine::crashReports = engine::MakeCrashReportFile(); }
    void TearDown() override {
        std::string written = Written();
        // Holds the text by reference, so later calls also search what has been added since. On a
        // failure it prints up to 300 characters from the start of the line with the secret; on
        // the first line rfind gives npos, and adding 1 wraps it to 0.
        const auto expectNone = [&](const std::string& secret) {
            EXPECT_FALSE(written.find(secret) != written.npos)
                << "written: " << written.substr(written.rfind('\n', written.find(secret)) + 1, 300);
        };
        // The device's id is looked for before the collector's requests are added, since those may
        // hold it. The secrets come last and may stand in neither.
        if (const auto logins = WebLogins(); !logins.empty()) expectNone(logins.back().Value("device_id"));
        for (const auto& request : World().LogCollector().Requests()) written += request.body + "\n";
        for (const std::string& secret : World().Secrets()) expectNone(secret);
    }

    void StartAtButtons() {
        StartAtLogin();
        WaitFor(Accept);
        Press(Accept);
    }
    void PressAndArrive(const char* button) {
        WaitFor(button);
        Press(button);
        WaitUntilAt(ContextType::Menu);
    }
    void ChangeGuest(const std::function<void(standin::Account&)>& change) { World().ChangeAccount(Guest, change); }
    // The cooldown is in seconds, given as text. ChooseAge picks from these ranges in order:
    // Range1 is up to 12 and too young for min_age, Range2 is 13 to 17, Range3 is 18 and over.
    void AssignAgeGate(const std::string& cooldown = "60") {
        World().Kit().Assign("regional_age_gate", {"A",
                                                   {{"min_age", "13"},
                                                    {"show", "true"},
                                                    {"cooldown", cooldown},
                                                    {"ranges", "[[null,12],[13,17],[18,null]]"},
                                                    {"version", "1"},
                                                    {"type", "range"}}});
    }
    void ChooseAge(const std::string& range) {
        WaitFor(range);
        Press(range);
        Press("Choice/Approve");
    }
    // The server closes the line, and the wait lasts until the client offers to reconnect.
    void LoseConnection() {
        Server().Do(standin::Fault::Close);
        WaitFor(NoticeRight);
    }

    std::vector<standin::WebRequest> WebLogins() const { return World().Backend().Requests("mobile_login.php"); }
    std::int64_t Kesh() const { return World().AccountOf(Guest).kesh; }
    bool IsConnected() const { return client->Client().IsConnected(); }

    std::vector<std::string> opened;    // addresses, outside the application

private:
    std::string Written() {
        std::string written = Log() + Logger::ReadLogs().value_or("");
        for (const std::string& line : _crashReports->Lines()) written += line + "\n";
        for (const auto& exception : _crashReports->Exceptions()) written += engine::Describe(exception).message + "\n";
        for (const auto& request : World().Backend().Requests("uploads/log")) written += request.body + "\n";
        // Locked after the other sources have been read: if reading them wrote a console line,
        // NoteConsoleLine would wait for this same mutex.
        const std::lock_guard lock(_consoleMutex);
        return written + _console;
    }
    // An exception on the console fails the test, except for a FormatError, which broken data may
    // cause.
    void NoteConsoleLine(const engine::ConsoleLine& line) {
        const bool isAboutBrokenData = line.text.starts_with("engine.FormatError");
        EXPECT_TRUE(line.kind != engine::ConsoleKind::Exception || isAboutBrokenData) << line.text;
        const std::lock_guard lock(_consoleMutex);
        _console += line.text + "\n";
    }

    const std::shared_ptr<standin::CrashReports> _crashReports = std::make_shared<standin::CrashReports>();
    std::mutex _consoleMutex;
    std::string _console;
    // Declared after the mutex and the text that its callback uses, so it is destroyed before
    // them.
    const engine::Subscription _onConsole =
        engine::console.Written.Subscribe([this](const engine::ConsoleLine& line) { NoteConsoleLine(line); });
    const engine::Subscription _onOpened =
        engine::addressOpened.Subscribe([this](const std::string& address) { opened.push_back(address); });
};

}    // namespace tests
