/*
 * Runs a developer's overlay window that changes the state of the live client: environment, ad
 * service, saved prefs, user id, feedback and injected server messages. Create loads the view and
 * hands it the service locator, and until Initialize has stored that, OnUpdate does nothing. From
 * then on OnUpdate polls the touch input to open or close the window and, while it is open,
 * redraws the labels from the services. The button handlers therefore only change state and leave
 * the display to the next update. Describe ties nodes and handlers to the names used in the view
 * file.
 */
#include "dev_scenarios/tester/GameTester.h"

#include <sstream>

#include "ads/game/IRewardedAdService.h"
#include "dev_scenarios/Injection.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/scene/fields.h"
#include "engine/scene/view_file.h"
#include "lobby/models/FeedbackModel.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/UserModel.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "web_api/events/feedback/FeedbackEvent.h"
#include "web_api/login/ILoginService.h"

namespace Tessaro::Engine::Common::Tester {

// Read afresh on each call, because ChangeEnvironment assigns the value at run time. Whatever
// isn't Production is shown as "Dev".
static bool IsProduction() { return BuildInfo::Environment == Web::Environment::Production; }
static const char* EnvironmentName() { return IsProduction() ? "Production" : "Dev"; }

void GameTester::Create(std::shared_ptr<IServiceLocator> masterLocator) {
    engine::LoadView("GameTester")->Get<GameTester>()->Initialize(std::move(masterLocator));
}

void GameTester::Initialize(std::shared_ptr<IServiceLocator> serviceLocator) {
    constexpr double hintSeconds = 5;
    _serviceLocator = std::move(serviceLocator);
    window->SetActive(false);
    shield->SetActive(false);
    versionText->SetText(engine::Format("Build Version : {0} ({1})", BuildInfo::Version(), BuildInfo::BuildNumber()));
    // Fills the labels before the first opening; later OnUpdate refreshes them only while the
    // window is active.
    ShowState();
    _hintEnd = _serviceLocator->Require<ITimingManager>()->SetDelayed(engine::TimeSpan::FromSeconds(hintSeconds),
                                                                      [this] { hint->SetActive(false); });
}

void GameTester::OnUpdate(float) {
    // Without the locator both ShowState and Close would dereference null.
    if (!_serviceLocator) return;
    const auto touch = engine::input.GetTouch();
    // Only the frame in which a touch begins counts, so a finger held down on the third tap
    // toggles the window once and not on every frame.
    if (touch && touch->phase == engine::Touch::Phase::Began && touch->taps == 3) window->IsActive() ? Close() : Open();
    // Comes after the toggle, so a window opened in this frame already shows current values.
    if (window->IsActive()) ShowState();
}

void GameTester::Open() {
    // Gives up the delayed call of a Close less than 0.2 s ago, which would otherwise take the
    // shield from the reopened window.
    _shieldEnd = {};
    shield->SetActive(true);
    window->SetActive(true);
}

// The taps that close it don't reach the client.
void GameTester::Close() {
    constexpr double shieldSeconds = 0.2;
    window->SetActive(false);
    _shieldEnd = _serviceLocator->Require<ITimingManager>()->SetDelayed(engine::TimeSpan::FromSeconds(shieldSeconds),
                                                                        [this] { shield->SetActive(false); });
}

void GameTester::ShowState() {
    environmentText->SetText(engine::Format("Environment : {0}", EnvironmentName()));
    // The switch is offered only in the Login context, since ChangeEnvironment ends in a logout.
    environmentButton->SetActive(_serviceLocator->Require<UserModel>()->CurrentContext == ContextType::Login);
    environmentLabel->SetText(engine::Format("Change Environment : {0}", EnvironmentName()));
    const bool hasAds = _serviceLocator->Require<IRewardedAdService>()->IsServiceEnabled();
    // The label names what a press would do, the opposite of the present state: "Disable" while
    // the service is enabled.
    adServiceLabel->SetText(std::string(hasAds ? "Disable" : "Enable") + " Ad Service");
}

void GameTester::ChangeEnvironment() {
    BuildInfo::Environment = IsProduction() ? Web::Environment::Dev : Web::Environment::Production;
    // Saves the value just assigned above, as the enum's number, so renumbering Web::Environment
    // would change the meaning of prefs already stored.
    _serviceLocator->Require<IPrefs>()->SetInt(Constants::Tester::LastEnvironmentKey,
                                               static_cast<int>(BuildInfo::Environment));
    // Last, so that whatever the logout sets off finds the new environment both in memory and in
    // the prefs.
    _serviceLocator->Require<ILoginService>()->Logout();
}

void GameTester::SwitchAdService() {
    const auto ads = _serviceLocator->Require<IRewardedAdService>();
    ads->IsServiceEnabled() ? ads->DisableService() : ads->EnableService();
}

void GameTester::Disconnect() { _serviceLocator->Require<IRemoteLayer>()->Disconnect(false); }

// The environment saved by ChangeEnvironment goes too, while BuildInfo::Environment keeps its
// value in memory.
void GameTester::ClearPrefs() { _serviceLocator->Require<IPrefs>()->DeleteAll(); }

void GameTester::SendFeedback() {
    const auto feedback = _serviceLocator->Require<FeedbackModel>();
    feedback->Origin = "tester";
    feedback->SetEmailAndMessage("tester@example.com", feedbackMessage->GetText());
    // The event gets the locator and not the text, so the model has to be filled before this.
    std::make_shared<FeedbackEvent>(*_serviceLocator, /*isAuthenticated=*/false, /*skipLoading=*/false)->Execute();
}

void GameTester::SetUserId() { _serviceLocator->Require<UserModel>()->UserId = fakeUserId->GetText(); }

void GameTester::SendScenario() {
    StartRoutine(ProcessMessages(fakeResponseString->GetText()));
    // The routine goes on after the window has closed, so delayed messages arrive over the
    // client's own screens.
    Close();
}

void GameTester::SendSingleResponse() {
    ProcessMessage(fakeSingleResponseString->GetText());
    Close();
}

void GameTester::ProcessMessage(const std::string& message) {
    dev_scenarios::Inject(*_serviceLocator->Require<ISocketService>(), message);
}

// The text is taken by value because the coroutine outlives the call that starts it. Delays add up
// from line to line: two lines with 500 and 1000 arrive after 0.5 s and 1.5 s.
engine::Routine GameTester::ProcessMessages(std::string messages) {
    std::istringstream lines(messages);
    for (std::string line; std::getline(lines, line);) {
        if (line.empty()) continue;
        const std::size_t blank = line.find(' ');
        std::int64_t milliseconds = 0;
        // Without a blank the whole line is read as the delay. A first word that is no whole
        // number means no delay, and it is still cut from the message.
        if (!engine::TryParseNumber(line.substr(0, blank), engine::NumberStyle::Whole, milliseconds)) milliseconds = 0;
        co_await engine::Seconds{static_cast<float>(milliseconds) / 1000};
        // Only the first blank separates, so the message may hold blanks of its own. A line of
        // just "500" waits half a second and sends an empty message.
        ProcessMessage(blank == line.npos ? "" : line.substr(blank + 1));
    }
}

void GameTester::Describe(engine::Fields& fields) {
    fields.Link("hint", hint);
    fields.Link("window", window);
    fields.Link("shield", shield);
    fields.Link("environmentButton", environmentButton);
    fields.Link("environmentText", environmentText);
    fields.Link("versionText", versionText);
    fields.Link("environmentLabel", environmentLabel);
    fields.Link("adServiceLabel", adServiceLabel);
    fields.Link("feedbackMessage", feedbackMessage);
    fields.Link("fakeUserId", fakeUserId);
    fields.Link("fakeResponseString", fakeResponseString);
    fields.Link("fakeSingleResponseString", fakeSingleResponseString);
    // Open has no entry here, as only the taps in OnUpdate call it.
    fields.Operation("Close", this, &GameTester::Close);
    fields.Operation("ChangeEnvironment", this, &GameTester::ChangeEnvironment);
    fields.Operation("SwitchAdService", this, &GameTester::SwitchAdService);
    fields.Operation("Disconnect", this, &GameTester::Disconnect);
    fields.Operation("ClearPrefs", this, &GameTester::ClearPrefs);
    fields.Operation("SendFeedback", this, &GameTester::SendFeedback);
    fields.Operation("SetUserId", this, &GameTester::SetUserId);
    fields.Operation("SendScenario", this, &GameTester::SendScenario);
    fields.Operation("SendSingleResponse", this, &GameTester::SendSingleResponse);
}

}    // namespace Tessaro::Engine::Common::Tester
