#include "table/screen/BaseGameController.h"

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/IThirdPartyTrackService.h"
#include "analytics/game/ITrackService.h"
#include "lobby/LobbyScreens.h"
#include "lobby/models/FeedbackModel.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Util.h"
#include "store/StoreScreens.h"
#include "store/billing/IBillingService.h"
#include "store/models/StoreData.h"
#include "table/model/InfoBarModel.h"

namespace Tessaro {

BaseGameController::BaseGameController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _feedbackModel(locator.Require<FeedbackModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _infoBarModel(locator.Require<InfoBarModel>())
    , _transitionManager(locator.Require<ITransitionManager>())
    , _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>())
    , _thirdPartyTrackService(locator.Require<IThirdPartyTrackService>())
    , StoreData(locator.Require<Tessaro::StoreData>())
    , RequestService(locator.Require<IRequestService>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _hasStore(locator.Require<IBillingService>()->IsSupported()) {}

void BaseGameController::OnViewLoaded() {
    if (!_hasStore) Menu()->HideBuyButton();
    ActiveGameModel& game = *_activeGameModel;
    WhileLoaded(game.OnPlayerLeft, [this](const TablePlayerPtr& player) { AddInfo("alert_left_game", player); });
    WhileLoaded(game.OnGoingDouble, [this](bool isMe, const std::string& userId) {
        if (!isMe) AddInfo("alert_going_double", _activeGameModel->GetPlayerFromUserId(userId));
    });
    WhileLoaded(game.OnGameEnd, [this] { OnGameEnd(); });
    WhileLoaded(game.OnLeavePressed, [this] { LeaveTable(); });
    WhileLoaded(game.OnReturnToRoom, [this] {
        _unansweredLeave.Cancel();
        OnReturnToRoom();
    });
    WhileLoaded(_remoteLayer->RequestsLost, [this] { _unansweredLeave.Cancel(); });    // the next line stays
    WhileLoaded(game.OnGamePlaying, [this] { OnGamePlaying(); });
    WhileLoaded(game.OnForcedReconnect, [this](const std::string& reason) { OnForcedReconnect(reason); });
    // Racks and stacks that were built after the event haven't heard of it.
    if (game.AmIGoingDouble) game.OnGoingDouble.Raise(true, _userModel->UserId);
}

void BaseGameController::OnGameEnd() { _thirdPartyTrackService->TrackOnGameEnd(); }

// Only the server's answer leads away from the table. Without it the notice of a lost line does.
void BaseGameController::LeaveTable() {
    constexpr double longest = 10;
    if (!_unansweredLeave.IsActive())
        _unansweredLeave = engine::DelayedCall(longest, [this] { OnForcedReconnect("ReturnToRoom isn't answered"); });
    RequestService->SendReturnToRoom();
}

void BaseGameController::OnReturnToRoom() { _transitionManager->Switch(ContextInitializerType::Menu); }

void BaseGameController::OnForcedReconnect(const std::string& reason) {
    Logger::Error("The table is out of step with the game server, so the client cuts the line: {0}", reason);
    _remoteLayer->Disconnect(false);
}

void BaseGameController::AddInfo(const char* key, const TablePlayerPtr& player) {
    if (player) _infoBarModel->AddMessage(Util::Localized(key, Util::NameInSentence(player->UserName)));
}

void BaseGameController::OnFeedbackPressed(engine::Bytes screenshotBytes) {
    _feedbackModel->Origin = "ingame";
    _feedbackModel->SetScreenShot(std::move(screenshotBytes));
    Context->Open<IFeedbackController>();
}

void BaseGameController::OnSettingsPressed() {
    const auto* page = dynamic_cast<const ITrackable*>(this);
    _trackService->Track(
        {"click", page ? page->TrackingName() : "unknown", "settings", "", "", _userModel->Genus(), 0, ""});
    Context->Open<ISettingsController>();
}

bool BaseGameController::ClosePanel() {
    const auto menu = Menu();
    return menu && menu->CloseMenu();
}

void BaseGameController::OnBuyPressed() {
    if (Context->IsOpen<IStoreController>()) return;    // the open store doesn't cover the button
    StoreData->Source = "shop";
    Context->Open<IStoreController>();
}

}    // namespace Tessaro
