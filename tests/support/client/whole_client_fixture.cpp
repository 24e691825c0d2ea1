/*
 * Runs the whole client inside a test, moves it frame by frame and collects what it reports.
 * Start, Restart and Kill each launch it through Watch, which listens for errors first, starts the
 * client, lets handed-off work end and then subscribes to the log and to context changes. Step
 * ends each frame with the work of other threads done and the layout up to date. Errors gather
 * until a test takes them, and the destructor turns the rest into failures.
 */
#include "tests/support/client/whole_client_fixture.h"

#include <filesystem>
#include <sstream>

#include "app/startup/Views.h"
#include "engine/assets/remote_content.h"
#include "engine/async/main_thread.h"
#include "engine/base/format.h"
#include "engine/base/regex.h"
#include "engine/device/attribution.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/ui/rectangle.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/ITransitionController.h"
#include "tests/support/failure.h"
#include "web_api/login/ILoginService.h"

namespace standin {

// googletest finds this by argument-dependent lookup, so it has to stay in the namespace of
// LedgerEntry. It makes failed comparisons of entries readable.
void PrintTo(const LedgerEntry& entry, std::ostream* out) {
    *out << entry.account << " " << testing::PrintToString(entry.currency) << " " << entry.amount << " "
         << entry.reason;
}

}    // namespace standin

namespace tests {

using namespace Tessaro;

WholeClientTest::WholeClientTest() {
    Resize(1280, 720);
    RegisterViews();
}

WholeClientTest::~WholeClientTest() {
    // The client ends while the error watch is still on, so errors during its shutdown count too.
    EndClient();
    client.reset();
    _errorWatch.reset();
    // These are globals that outlive the test, so they are set back for the next one in the same
    // process.
    engine::remoteContent = std::make_shared<engine::RemoteContent>();
    engine::attribution = std::make_shared<engine::Attribution>();
    BuildInfo::Environment = Web::Environment::Dev;
    if (_ignoresErrors) return;
    for (const std::string& error : TakeErrors()) ADD_FAILURE() << "The client reported: " << error;
}

// --- the client's life

void WholeClientTest::Start(dev_scenarios::QuickGameOptions options) {
    options.registerFirst = [this](MasterServiceLocator& locator) { RegisterReplacements(locator); };
    // The wish to sign in is taken out of the options and kept here, so that Watch can sign in
    // after it has subscribed. Because it is kept, Restart and Kill repeat it.
    _signsIn = std::exchange(options.signsIn, false);
    // The old client has to go first: the assignment below would destroy it only after the new one
    // was built, and two would exist at once.
    client.reset();
    Watch([&] { client = std::make_unique<dev_scenarios::QuickGame>(options); });
}

void WholeClientTest::StartAtLogin(standin::WorldOptions world) {
    dev_scenarios::QuickGameOptions options;
    options.world = std::move(world);
    options.signsIn = false;
    options.wish = dev_scenarios::Wish::None;
    Start(options);
}

// Runs one of QuickGame's moves and passes the text of an exception to GiveUp, so that it ends as
// a failure of the fixture.
void WholeClientTest::Let(void (dev_scenarios::QuickGame::*player)()) {
    try {
        (*client.*player)();
    } catch (const std::exception& failure) { GiveUp(failure.what()); }
}

void WholeClientTest::SignIn() {
    Let(&dev_scenarios::QuickGame::SignIn);
    WaitUntilAt(ContextType::Menu);
}

void WholeClientTest::SignOut() {
    Get<ILoginService>()->SignOut(LoginType::None);
    WaitUntilAt(ContextType::Login);
}

void WholeClientTest::StartAtHome(standin::WorldOptions world) {
    StartAtLogin(std::move(world));
    GoHome();
}

void WholeClientTest::GoHome() {
    SignIn();
    ClosePopups();
}

void WholeClientTest::ClosePopups() { Let(&dev_scenarios::QuickGame::ClosePopups); }

void WholeClientTest::PlayNow() {
    Let(&dev_scenarios::QuickGame::PlayNow);
    WaitUntilAt(ContextType::Game);
}

void WholeClientTest::RegisterReplacements(MasterServiceLocator& locator) {
    // Locator, and with it Get, depends on this pointer. It is set before the replacements are
    // added, in the order in which the test gave them.
    master = &locator;
    for (const auto& replace : _replacements) replace(locator);
}

void WholeClientTest::Restart() {
    // The orderly way out: the client hears of the quit and the preferences are saved before it
    // ends. Kill leaves out both steps.
    engine::scenes.SendQuit();
    engine::preferences.Save();
    EndClient();
    Watch([this] { client->Start(); });
}

// Copies the profile before the client ends and starts again from the copy, so what the shutdown
// writes lands in the old folder and is not seen. The first kill goes on in folder/1; a second one
// copies folder/1 to folder/2.
void WholeClientTest::Kill() {
    namespace files = std::filesystem;
    const files::path profile = engine::files::DataDirectory(), copy = folder / std::to_string(++_kills);
    files::create_directories(copy);
    while (!engine::files::FinishFlushes()) {}    // which remove files
    for (const files::directory_entry& entry : files::recursive_directory_iterator(profile)) {
        const files::path place = copy / files::relative(entry.path(), profile);
        // The iterator gives a directory before its contents, so the parent exists by the time a
        // file is copied into it.
        if (entry.is_directory()) files::create_directory(place);
        if (entry.is_regular_file()) files::copy_file(entry.path(), place);
    }
    EndClient();
    engine::clock.Advance(0);    // what the pool still writes doesn't count
    engine::files::SetDataDirectory(copy);
    // Has to follow the change of directory, or the preferences in memory would still be those of
    // the old profile.
    engine::preferences.Reload();
    Watch([this] { client->Start(); });
}

// What the frame has handed to other threads is done before the next one, however busy the machine is.
void WholeClientTest::Step(double seconds) {
    // Works before the start as well: without a client, only the engine's frame runs.
    if (client) client->Step(seconds);
    else engine::StepFrame(seconds);
    // The order counts: the pool's work ends, then what it posted to the main thread runs, and
    // then the layout takes in the result.
    engine::clock.Advance(0);
    engine::mainThread.RunPosted();
    engine::RunLayout();    // a press on what that has shown finds it in its place
}

// The world stands still as long as the caller keeps the result, which is a lock in disguise. Its
// last owner must let go on the thread that called this, as a mutex demands. Without a client or a
// server of its own, there is nothing to halt.
std::shared_ptr<void> WholeClientTest::Silence() {
    if (!client || !client->OwnServer()) return nullptr;
    return std::make_shared<std::unique_lock<std::recursive_mutex>>(World().Halt());
}

std::shared_ptr<IServiceLocator> WholeClientTest::Locator() const {
    if (!master) throw std::logic_error("the client isn't started");
    const ContextType current = master->Get<UserModel>(ContextInitializerType::Master)->CurrentContext;
    // The cast needs both enums to give a context the same number. The view is made anew for each
    // call, so it fits the context of that moment.
    return std::make_shared<ContextServiceLocator>(static_cast<ContextInitializerType>(current), *master);
}

bool WholeClientTest::IsAt(ContextType context) const {
    return Get<UserModel>()->CurrentContext == context && !Get<ILoadingController>()->IsActive() &&
           Get<ITransitionController>()->GetState() == ITransitionController::State::Closed;
}

void WholeClientTest::WaitUntilAt(ContextType context) {
    WaitUntil([&] { return IsAt(context); }, 30, " for the context " + testing::PrintToString(context));
}

void WholeClientTest::AnswerWords(const std::string& words) {
    // A name without a text stays a single word such as "generic_error", while a message has
    // spaces. A message of one word can't be checked this way.
    EXPECT_NE(words.find(' '), words.npos) << LineOfTest() << "there is no such text";
    WaitFor("BasicPopupView");
    Wait(0.5);    // it opens
    const Node& message = TheOnly("BasicPopupView");
    EXPECT_EQ(TextOf("Message/Text", &message), words) << LineOfTest() << "another message";
    Press(Find("Buttons/Right", &message) ? "Buttons/Right" : "Buttons/Left", &message);
}

// --- what the client reports

void WholeClientTest::Watch(const std::function<void()>& start) {
    // Set before the start so that errors during it count; emplace also replaces the watch of an
    // earlier start. The subscriptions below come after it, since Get needs the locator that the
    // start provides, and the sign-in comes last so that they hear it.
    _errorWatch.emplace([this](const std::string& text) { NoteError(text); });
    start();
    engine::clock.Advance(0);    // what the start handed to the pool has ended, and logs no more
    _onLogLine = Logger::Subscribe([this](const std::string& line) { NoteLine(line); });
    _onContext = Get<ITransitionManager>()->OnContextChanged.Subscribe([this](IContext& now) { _context = &now; });
    if (_signsIn) client->SignIn();
}

void WholeClientTest::NoteError(const std::string& text) {
    const std::lock_guard lock(_mutex);
    _errors.push_back(text);
}

void WholeClientTest::NoteLine(const std::string& line) {
    const bool isError = line.find(" | ERROR | ") != line.npos,
               hasOpenedNothing = line.find("Base Context Open Action") != line.npos;
    // Must stay above the lock: NoteError takes the same mutex, which isn't recursive, so calling
    // it further down would deadlock.
    if (isError || hasOpenedNothing) NoteError(line);
    static const engine::Regex event("EVENT: Counter:(.*), K:(.*), P:(.*), C:(.*), F:(.*), G:.*, V:(.*)");
    const auto found = event.Find(line);
    const std::lock_guard lock(_mutex);
    _log += line + "\n";
    if (!found) return;
    const auto& parts = *found;
    std::string count = engine::Format("{0}/{1}/{2}/{3}/{4}", parts[1], parts[2], parts[3], parts[4], parts[5]);
    // Cuts empty parts off the end but keeps those in the middle. Counter click, K lobby, P
    // profile and V 0 give "click/lobby/profile//" and then "click/lobby/profile". Counter
    // purchase, K lobby, C shop and V 400 give "purchase/lobby//shop=400". If all five are empty,
    // npos + 1 is 0 and the whole text goes.
    count.erase(count.find_last_not_of('/') + 1);
    _counts.push_back(parts[6] == "0" ? count : count + "=" + *parts[6]);
}

std::vector<std::string> WholeClientTest::TakeErrors() {
    const std::lock_guard lock(_mutex);
    // Empties the list, so the next call, or the destructor, sees only newer errors.
    return std::exchange(_errors, {});
}

std::string WholeClientTest::Log() const {
    const std::lock_guard lock(_mutex);
    return _log;
}

int WholeClientTest::CountInLog(std::string_view text) const {
    const std::string log = Log();
    int count = 0;
    // Moves on by one character, so overlapping finds count: "aa" is in "aaa" twice.
    for (auto at = log.find(text); at != log.npos; at = log.find(text, at + 1)) ++count;
    return count;
}

std::vector<std::string> WholeClientTest::Sent(int command) const {
    // Relies on the command being the first key of the message. The mark is cut off, so a result
    // begins with its brace.
    const std::string mark = ">>> ", beginning = mark + "{\"command\":" + std::to_string(command);
    std::vector<std::string> messages;
    std::istringstream log(Log());
    for (std::string line; std::getline(log, line);)
        if (const auto at = line.find(beginning); at != line.npos) messages.push_back(line.substr(at + mark.size()));
    return messages;
}

std::vector<std::string> WholeClientTest::Counted(std::string_view text) {
    const std::lock_guard lock(_mutex);
    std::vector<std::string> found;
    // Picks out and removes under one lock, so a count that arrives meanwhile waits for the next
    // call. An empty text is found in every count and so takes them all.
    std::erase_if(_counts, [&](const std::string& count) {
        const bool isMeant = count.find(text) != count.npos;
        if (isMeant) found.push_back(count);
        return isMeant;
    });
    return found;
}

}    // namespace tests
