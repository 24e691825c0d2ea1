#include "table/screen/InGamePopupManager.h"

#include "lobby/LobbyScreens.h"
#include "lobby/models/LevelUpModel.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "table/model/ActiveGameModel.h"
#include "table/screen/EndGamePopupController.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

InGamePopupManager::InGamePopupManager(IServiceLocator& locator, IContext* context)
    : _activeGameModel(locator.Require<ActiveGameModel>())
    , _userModel(locator.Require<UserModel>())
    , _levelUpModel(locator.Require<LevelUpModel>())
    , _context(context) {}

void InGamePopupManager::Initialize() {
    switch (_activeGameModel->GameState()) {
        case ActiveGameModel::State::Starting: OnGameStarting(); break;
        case ActiveGameModel::State::Playing: OnGamePlaying(); break;
        case ActiveGameModel::State::Ending: OnGameEnd(); break;
    }
    _onGameEnd = _activeGameModel->OnGameEnd.Subscribe([this] { OnGameEnd(); });
    _onGameStarting = _activeGameModel->OnGameStarting.Subscribe([this] { OnGameStarting(); });
    _onGamePlaying = _activeGameModel->OnGamePlaying.Subscribe([this] { OnGamePlaying(); });
    _onLevelUp = _userModel->LevelUp.Subscribe([this](int level, std::int64_t prize) { OnLevelUp(level, prize); });
}

void InGamePopupManager::Dispose() {
    for (auto* subscription : {&_onGameEnd, &_onGameStarting, &_onGamePlaying, &_onLevelUp}) subscription->Cancel();
}

void InGamePopupManager::OnGameStarting() {
    Logger::Info("InGamePopupManager OnGameStarting");
    _context->Close<EndGamePopupController>();
    _context->Open<IStartGamePopupController>();
}

void InGamePopupManager::OnGamePlaying() {
    Logger::Info("InGamePopupManager OnGamePlaying");
    _context->Close<EndGamePopupController>();
    _context->Close<IStartGamePopupController>();
}

void InGamePopupManager::OnGameEnd() {
    Logger::Info("InGamePopupManager OnGameEnd");
    _context->Close<IStartGamePopupController>();
    if (_activeGameModel->LastWinnerUid != 0) _context->Open<EndGamePopupController>();
}

void InGamePopupManager::OnLevelUp(int level, std::int64_t prize) {
    Logger::Info("InGamePopupManager OnLevelUp");
    _levelUpModel->Level = level;
    _levelUpModel->Prize = prize;
    _context->Close<ILevelUpController>();    // the last level's may still be there
    _context->Open<ILevelUpController>();
}

}    // namespace Tessaro
