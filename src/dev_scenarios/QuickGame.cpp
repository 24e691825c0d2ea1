#include "dev_scenarios/QuickGame.h"

#include <stdexcept>
#include <thread>

#include "app/contexts/GameContext.h"
#include "app/startup/MainScene.h"
#include "dev_scenarios/ScriptedVisitor.h"
#include "dev_scenarios/TableState.h"
#include "dev_scenarios/practice/PracticePurchase.h"
#include "engine/async/main_thread.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/device/application.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/scene/scenes.h"
#include "engine/storage/preferences.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/ui/ButtonBase.h"
#include "standin/attribution.h"
#include "standin/kit_backend/experiment_list.h"
#include "standin/remote_content.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/login/LoginFlowEvent.h"

namespace dev_scenarios {

using namespace Tessaro;

standin::WorldOptions QuickGameOptions::OneCalmRoom() {
    standin::WorldOptions options = standin::WorldOptions::Calm();
    options.game = {.areAbsentMinded = true};
    return options;
}

// The client's own logins. Its screens don't say why one failed.
class QuickGame::WatchedLogins : public LoginFlowFactory {
public:
    std::shared_ptr<QueueableEvent> Create(LoginType loginType, const std::shared_ptr<IServiceLocator>& serviceLocator,
                                           std::function<void()> onChainSuccess,
                                           std::function<void(const Error&)> onChainFailure,
                                           std::function<void(int)> progressListener,
                                           const std::string& testUserId) override {
        const auto flow = LoginFlowFactory::Create(loginType, serviceLocator, std::move(onChainSuccess),
                                                   std::move(onChainFailure), std::move(progressListener), testUserId);
        _failure.clear();
        _onFailed = flow->OnFailed.Subscribe([this](const Error& error) { _failure = error.ErrorMessage(); });
        return flow;
    }
    void ForgetFailure() { _failure.clear(); }
    void ThrowIfFailed() const {
        if (!_failure.empty()) throw std::runtime_error("the login failed: " + _failure);
    }

private:
    std::string _failure;
    engine::Subscription _onFailed;
};

// The login screen shows the season whose pictures are available, the menu the experiment's: they must agree.
static void OfferPicturesOfSeason(const std::string& experimentsFile) {
    const auto experiments = standin::ExperimentList(experimentsFile).Current();
    const auto theme = experiments.find("theme_experiment_tsr");
    if (theme == experiments.end()) return;
    const auto content = std::make_shared<standin::RemoteContent>();
    content->sizes = {{theme->second.variables.at("themeType"), 0}};
    engine::remoteContent = content;
}

QuickGame::QuickGame(const QuickGameOptions& options) : _options(options) {
    if (options.hasOwnWorld) {
        _world.emplace(options.world).Deploy();
        OfferPicturesOfSeason(options.world.experimentsFile);
    }
    if (!options.stateFile.empty()) {
        _states.open(options.stateFile);
        if (!_states) throw std::runtime_error("can't write " + options.stateFile);
    }
    engine::attribution = std::make_shared<standin::Attribution>();
    AskOnPracticeSheet(_store);
    if (options.hasAds) {
        _ads.emplace();
        _offerWall.emplace();
        _onOfferEarned = _offerWall->Earned.Subscribe(standin::TellBackend);
    }
    Start();
}

void QuickGame::Start() {
    _logins = std::make_shared<WatchedLogins>();
    StartClient([this](MasterServiceLocator& masterLocator) {
        if (_options.registerFirst) _options.registerFirst(masterLocator);
        masterLocator.Add<ILoginFlowFactory>(ContextInitializerType::Master, _logins);
        engine::Node::Make("Observer")->Add<Observer>(masterLocator);
    });
    _client = engine::scenes.First<Observer>();
    if (!_options.language.empty()) Get<SettingsModel>()->SetLanguageCode(_options.language);
    if (_states.is_open()) _onMessage = _client->MessageApplied.Subscribe([this](int) { WriteState(); });
    if (_options.wish == Wish::Watch) _watcher.emplace(*_client);
    if (_options.signsIn) SignIn();
}

void QuickGame::WriteState() {
    const auto table = _client->Table();
    _states << (table ? TableState::Of(*table, *Get<ActiveGameModel>()) : TableState()).ToJson() << std::endl;
}

void QuickGame::End() {
    Tessaro::Logger::SetLogger(nullptr);
    engine::scenes.Clear();
    engine::application.SetPaused(false);    // by an ad, which ended with the client
    engine::mainThread.DropPosted();         // posted actions of this client may keep a context alive
    engine::input.Reset();
    engine::preferences.Reload();
}

void QuickGame::Step(double seconds) {
    if (engine::clock.IsInHand() && _world) {
        _world->Step(seconds);
    } else {
        std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
        engine::StepFrame(seconds);
    }
    engine::application.ThrowFailure();
}

void QuickGame::StepUntil(const std::function<bool()>& isThere, const char* failure) {
    constexpr double frame = 0.1, longestWay = 60;
    const double end = engine::clock.UnscaledTime() + longestWay;
    _logins->ForgetFailure();
    while (!isThere()) {
        Step(frame);
        _logins->ThrowIfFailed();
        if (engine::clock.UnscaledTime() > end) throw std::runtime_error(failure);
    }
}

void QuickGame::SignIn() {
    ScriptedVisitor visitor;
    const auto leaveLogin = [&] {
        if (Get<ITransitionManager>()->IsSwitching() || Get<UserModel>()->CurrentContext != ContextType::Login)
            return true;
        visitor.Step();
        return false;
    };
    StepUntil(leaveLogin, "the login screen leads no further");
    if (_options.wish == Wish::Play) PlayNow();
}

void QuickGame::ClosePopups() {
    constexpr double secondsOfRest = 1;    // the next popup of a queue is there by then
    ScriptedVisitor visitor;
    double lastCovered = engine::clock.UnscaledTime();
    const auto comeToRest = [&] {
        visitor.Step();
        const double now = engine::clock.UnscaledTime();
        if (!visitor.SeesPlayNow() || !engine::input.IsIdle()) lastCovered = now;
        return now - lastCovered >= secondsOfRest;
    };
    StepUntil(comeToRest, "something covers the menu and doesn't go");
}

// Who was at a table when the last client ended is led back there.
void QuickGame::PlayNow() {
    ScriptedVisitor visitor;
    bool isPressed = false, isClicked = false;
    const auto onClick = ButtonBase::OnButtonClicked.Subscribe([&] { isClicked = isPressed; });
    const auto askForTable = [&] {
        if (_client->Table()) return true;
        if (!engine::input.IsIdle()) return false;
        if (isClicked) return true;
        isPressed = visitor.StepToTable();    // again, when a popup came between the finger and the button
        return false;
    };
    StepUntil(askForTable, "something covers the menu and doesn't go");
}

std::vector<std::string> QuickGame::Play(int games, const std::function<void()>& afterFrame) {
    constexpr double frame = 1. / 30, longestGame = 3600, longestAbsence = 30;
    const auto game = Get<ActiveGameModel>();
    ScriptedPlayer player(game);
    ScriptedVisitor visitor;
    std::vector<std::string> results;
    double lastEnd = engine::clock.UnscaledTime(), lastAtTable = lastEnd;
    const auto onGameEnd = game->OnGameEnd.Subscribe([&] {
        const std::string winner = game->LastWinnerUid ? game->LastWinnerName : "nobody";
        results.push_back(engine::Format("Game {0}: {1} won, {2} chips are left", static_cast<int>(results.size()) + 1,
                                         winner, Get<UserModel>()->Chips));
        lastEnd = engine::clock.UnscaledTime();
    });
    while (static_cast<int>(results.size()) < games) {
        if (const auto table = _client->Table(); table && _client->IsConnected()) {
            visitor.StepAtTable();
            player.Step(*table);
        } else if (_options.wish == Wish::Watch) {
            visitor.Step();
        } else {
            visitor.StepToTable();
        }
        Step(frame);
        if (afterFrame) afterFrame();
        const double now = engine::clock.UnscaledTime();
        if (_client->Table() && _client->IsConnected()) lastAtTable = now;
        _logins->ThrowIfFailed();
        if (now - lastAtTable > longestAbsence)
            throw std::runtime_error(_client->IsConnected() ? "no table is to be had" : "the connection is lost");
        if (now - lastEnd > longestGame) throw std::runtime_error("the game has no end");
    }
    return results;
}

}    // namespace dev_scenarios
