#include "dev_scenarios/QuickGame.h"

#include <stdexcept>
#include <thread>

#include "app/contexts/GameContext.h"
#include "app/startup/MainScene.h"
#include "dev_scenarios/TableState.h"
#include "dev_scenarios/practice/PracticePurchase.h"
#include "engine/assets/deployment.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/models/UserModel.h"
#include "standin/game_services.h"
#include "table/model/ActiveGameModel.h"

namespace dev_scenarios {

using namespace Tessaro;

QuickGame::QuickGame(const QuickGameOptions& options) : _options(options) {
    engine::SetDeploymentValue("PictureUrl", "");    // only a game server is there
    if (!options.server) _ownServer.emplace(options.own);
    if (!options.stateFile.empty()) {
        _states.open(options.stateFile);
        if (!_states) throw std::runtime_error("can't write " + options.stateFile);
    }
    AskOnPracticeSheet(_store);
    Start();
}

void QuickGame::Start() {
    _login = std::make_shared<DirectLogin>(
        _ownServer ? GameServerAccess{.host = "127.0.0.1", .port = _ownServer->Port(), .secret = _options.own.secret}
                   : *_options.server);
    StartClient([this](MasterServiceLocator& masterLocator) {
        if (_options.registerFirst) _options.registerFirst(masterLocator);
        masterLocator.AddPlaceholder<ILoginFlowFactory>(_login);
        standin::RegisterGameServices(masterLocator);
        engine::Node::Make("Observer")->Add<Observer>(masterLocator);
        OpenDoorway(masterLocator, _options.wish);
    });
    _client = engine::scenes.First<Observer>();
    if (!_options.language.empty()) Get<SettingsModel>()->SetLanguageCode(_options.language);
    if (_states.is_open()) _onMessage = _client->MessageApplied.Subscribe([this](int) { WriteState(); });
}

void QuickGame::WriteState() {
    const auto table = _client->Table();
    _states << (table ? TableState::Of(*table, *Get<ActiveGameModel>()) : TableState()).ToJson() << std::endl;
}

void QuickGame::Step(double seconds) {
    if (!engine::clock.IsInHand()) {
        std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
        return engine::StepFrame(seconds);
    }
    engine::StepFrame(seconds);
    const auto listen = [this] { _client->Listen([this] { return !_ownServer || _ownServer->Lines() > 0; }); };
    listen();
    constexpr int patience = 5000;                                                // milliseconds
    for (int waits = 0; _login->IsConnecting() && waits < patience; ++waits) {    // real work, which takes real time
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        listen();
    }
}

std::vector<std::string> QuickGame::Play(int games, const std::function<void()>& afterFrame) {
    constexpr double frame = 1. / 30, longestGame = 3600, longestAbsence = 20;
    const auto game = Get<ActiveGameModel>();
    ScriptedPlayer player(game);
    std::vector<std::string> results;
    double lastEnd = engine::clock.UnscaledTime(), lastAtTable = lastEnd;
    const auto onGameEnd = game->OnGameEnd.Subscribe([&] {
        const std::string winner = game->LastWinnerUid ? game->LastWinnerName : "nobody";
        results.push_back(engine::Format("Game {0}: {1} won, {2} chips are left", static_cast<int>(results.size()) + 1,
                                         winner, Get<UserModel>()->Chips));
        lastEnd = engine::clock.UnscaledTime();
    });
    while (static_cast<int>(results.size()) < games) {
        if (const auto table = _client->Table()) player.Step(*table);
        Step(frame);
        if (afterFrame) afterFrame();
        const double now = engine::clock.UnscaledTime();
        if (_client->Table() && _client->IsConnected()) lastAtTable = now;
        if (!_login->Failure().empty()) throw std::runtime_error(_login->Failure());
        if (now - lastAtTable > longestAbsence)
            throw std::runtime_error(_client->IsConnected() ? "no table is to be had" : "the connection is lost");
        if (now - lastEnd > longestGame) throw std::runtime_error("the game has no end");
    }
    return results;
}

}    // namespace dev_scenarios
