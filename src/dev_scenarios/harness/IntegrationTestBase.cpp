/*
 * Gives play-mode tests a running game client and the steps they share: signing in, accepting
 * terms, changing context and feeding in server responses. LoadMainScene builds the client and a
 * container that reaches its services, either once for the whole fixture or before each test, as
 * LoadSceneOneTime decides. The helpers then act on that client and wait until the expected state
 * is reached.
 */
#include "dev_scenarios/harness/IntegrationTestBase.h"

#include "dev_scenarios/Injection.h"
#include "dev_scenarios/QuickGame.h"
#include "dev_scenarios/harness/ViewMembers.h"
#include "server_link/models/UserModel.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "web_api/login/screen/LoginView.h"
#include "web_api/terms/LegalPopupView.h"

namespace Tessaro::Test::PlayMode {

IntegrationTestBase::IntegrationTestBase() = default;
// Ends the last client, which no later LoadMainScene would do.
IntegrationTestBase::~IntegrationTestBase() { EndClient(); }

void IntegrationTestBase::OneTimeSetUp() {
    if (LoadSceneOneTime()) LoadMainScene();
}

void IntegrationTestBase::SetUp() {
    if (!LoadSceneOneTime()) LoadMainScene();
}

void IntegrationTestBase::LoadMainScene() {
    // The former client must end before the next is built.
    EndClient();
    dev_scenarios::QuickGameOptions options;
    options.signsIn = options.hasAds = false;
    options.wish = dev_scenarios::Wish::None;
    _game = std::make_unique<dev_scenarios::QuickGame>(options);
    _integrationTestContainer = engine::Node::Make("IntegrationTestContainer")->Add<IntegrationTestContainer>();
    _integrationTestContainer->Initialize(_game->Client().Locator());
    Get<IPrefs>()->SetData(Constants::Loyalty::LoyaltyWelcomeKey, true);    // keeps the club's welcome popup closed
}

void IntegrationTestBase::EndClient() {
    dev_scenarios::QuickGame::End();
    _game.reset();
}

standin::World* IntegrationTestBase::World() { return _game ? &_game->World() : nullptr; }

IntegrationTestContainer& IntegrationTestBase::Container() const {
    return ExpectPresent(_integrationTestContainer, "the running client");
}

// Gives null both when the path leads to no node and when the node has no click handler.
engine::PointerClickHandler* IntegrationTestBase::GetClickableFromView(const engine::Component& view,
                                                                       std::string_view path) {
    const engine::Node* child = view.GetNode().Find(path);
    return child ? child->Get<engine::PointerClickHandler>() : nullptr;
}

void IntegrationTestBase::AcceptTerms() {
    WaitUntil([] { return FindView<LegalPopupView>() != nullptr; });
    // The popup is found before this pause ends; the click comes half a second later, and the next
    // wait confirms that it closed the popup.
    Wait(0.5);
    engine::input.Click("LegalView/Terms/Popup/Action");
    WaitUntil([] { return !FindView<LegalPopupView>(); });
}

void IntegrationTestBase::MockLogin(const MockUser& user) {
    Wait(2);
    UserModel& model = *Get<UserModel>();
    // The user's data is filled in before the switch, so the menu opens with these values.
    model.Username = user.Username;
    model.Chips = user.Chips;
    model.Diamonds = user.Diamonds;
    model.UserId = user.UserId;
    model.Level = user.Level;
    Get<IRemoteLayer>()->OnServiceConnected();    // first: the menu sends requests as it opens
    Container().TransitionManager->Switch(ContextInitializerType::Menu);
    WaitForContext(ContextInitializerType::Menu);
    Wait(3);
}

void IntegrationTestBase::FacebookLogin() {
    // Does not wait for the login screen: it must already be open, or ExpectPresent reports it
    // missing.
    dev_scenarios::CallOperation(ExpectPresent(FindView<LoginView>(), "the login screen"),
                                 "OnFacebookLoginButtonPressed");
    WaitForContext(ContextInitializerType::Menu);
    Wait(3);
}

void IntegrationTestBase::ChangeContext(ContextInitializerType context) {
    Wait(2);
    Container().TransitionManager->Switch(context);
    WaitForContext(context);
}

void IntegrationTestBase::WaitForContext(ContextInitializerType context) {
    // Compares by number, so ContextInitializerType and ContextType must give the same value to
    // the same context.
    WaitUntil([&] { return Get<UserModel>()->CurrentContext == static_cast<ContextType>(context); });
}

void IntegrationTestBase::ReceiveMockGameResponse(const std::string& responseJson) {
    // Hands the JSON to the client's socket service, so no server has to send it.
    dev_scenarios::Inject(*Get<ISocketService>(), responseJson);
}

}    // namespace Tessaro::Test::PlayMode
