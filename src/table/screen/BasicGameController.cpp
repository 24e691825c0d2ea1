#include "table/screen/BasicGameController.h"

#include "core_runtime/tasks/TaskUtil.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/events/ITimingManager.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "store/StoreScreens.h"
#include "store/models/StoreData.h"
#include "table/model/InfoBarModel.h"
#include "table/model/ServerConfigModel.h"
#include "table/screen/InGamePopupManager.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

using engine::TimeSpan;
using Util::Localized;

namespace {

constexpr float CostsLeftForOffer = 1.5f;    // chips are offered when the balance pays for no more games than this

// In seconds.
constexpr double SpectatorGreetingDelay = 1;
constexpr double TimeToReadKickReason = 8;
constexpr double TiePopupDelay = 0.1;    // the end of a game closes all popups first

}    // namespace

BasicGameController::BasicGameController(IServiceLocator& locator, IContext* context)
    : BaseGameController(locator, context)
    , _timingManager(locator.Require<ITimingManager>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _serverConfigModel(locator.Require<ServerConfigModel>())
    , _inGamePopupManager(std::make_unique<InGamePopupManager>(locator, context))
    , _tracker(locator)
    , _leaveQuestion(_basicPopupManager)
    , _notEnoughChips(locator, context) {}

engine::Task<> BasicGameController::LoadView() {
    const auto onBaseGameViewCreated = [this](const engine::Ref<IBasicGameBaseUIView>& view) {
        _baseView = view;
        view->Show();
        PrepareAndFillUiStuff();
    };
    const auto onGameViewCreated = [this](const engine::Ref<IBasicGameUiView>& view) {
        _basicGameView = view;
        view->SetListener(this);
        OnViewCreated(view);
        PrepareAndFillUiStuff();
    };
    return Vantor::Core::Tasks::TaskUtil::WhenAll(
        {TakeView(ViewGenerator->GetViewFromBottom<IBasicGameBaseUIView>(ViewName::BasicGameBase),
                  onBaseGameViewCreated),
         TakeView(ViewGenerator->GetViewFromMiddle<IBasicGameUiView>(ViewName::BasicGameView), onGameViewCreated)});
}

void BasicGameController::PrepareAndFillUiStuff() {
    if (!_baseView || !_basicGameView) return;
    SetGameData();
    if (_activeGameModel->AmISpectator())
        _spectatorJoinTimingDisposable = _timingManager->SetDelayed(
            TimeSpan::FromSeconds(SpectatorGreetingDelay),
            [this] { AddInfo("alert_joined_game", _activeGameModel->GetPlayerFromUserId(_userModel->UserId)); });
}

void BasicGameController::SetGameData() {
    _tracker.NoteGame();
    const ActiveGameModel& game = *_activeGameModel;
    if (_basicGameView) _basicGameView->SetGameData(game.GameCost, game.SafeChip, game.IsPair, game.AmISpectator());
}

void BasicGameController::OnViewLoaded() {
    BaseGameController::OnViewLoaded();
    RegisterResponsesAndSubscribeActions();
}

void BasicGameController::RegisterResponsesAndSubscribeActions() {
    const auto tell = [this](const char* key) {
        return [this, key](const TablePlayerPtr& player) { AddInfo(key, player); };
    };
    ActiveGameModel& game = *_activeGameModel;
    WhileLoaded(game.OnSitTable, [this](int errorCode) { SpectatorSitTable(errorCode); });
    WhileLoaded(game.OnSpectatorJoined, tell("alert_joined_game"));
    WhileLoaded(game.OnSpectatorLeft, tell("alert_left_game"));
    WhileLoaded(game.OnPlayerJoined, tell("alert_joined_game"));
    WhileLoaded(game.OnTrumpShowed, [this](int position) {
        AddInfo("alert_trump_tile", _activeGameModel->GetPlayerFromPosition(position));
    });
    WhileLoaded(game.OnGameStarting, [this] {
        if (_activeGameModel->KickReason == KickReason::NotEnoughChip) BaseGameController::OnReturnToRoom();
    });
    WhileLoaded(_postPurchaseData->OnPostPurchase, [this](PostPurchaseData::PurchaseCurrency currency,
                                                          std::int64_t amount) { OnPostPurchase(currency, amount); });
    WhileLoaded(_userModel->OnChipChanged,
                [this](std::int64_t amount, EventType eventType) { OnChipChanged(amount, eventType); });
}

void BasicGameController::OnViewShown() {
    BaseGameController::OnViewShown();
    _inGamePopupManager->Initialize();
}

void BasicGameController::OnViewUnloadStarted() {
    _noChipWaitTimerDisposable.Cancel();
    _inGamePopupManager->Dispose();
    _tiePopUpTimingDisposable.Cancel();
    _spectatorJoinTimingDisposable.Cancel();
    OnAnimationEndCallback = nullptr;
    if (const auto view = std::exchange(_baseView, {})) view->Dispose();
    _basicGameView = {};
}

// --- the game

void BasicGameController::OnGamePlaying() {
    ++_userModel->GameCount;
    SetGameData();
    _tiePopUpTimingDisposable.Cancel();    // on a slow line the deal arrives together with the end of the last game
    _basicPopupManager->Dispose();
}

void BasicGameController::OnGameEnd() {
    BaseGameController::OnGameEnd();
    _leaveQuestion.End();
    SetGameData();
    if (_activeGameModel->LastWinnerUid != 0 || _activeGameModel->AmISpectator()) return;
    ShowLeftNoTilePopUp();
    _tracker.TrackGameEnd("draw");
    _activeGameModel->IsRematch = true;
}

void BasicGameController::OnReturnToRoom() {
    const KickReason reason = _activeGameModel->KickReason;
    if (reason == KickReason::NotEnoughChip && !_noChipWaitTimerDisposable.IsActive()) {
        Context->Close<IInGameCampaignController>();    // its chips can't keep his seat any more
        _noChipWaitTimerDisposable = _timingManager->SetDelayed(TimeSpan::FromSeconds(TimeToReadKickReason),
                                                                [this] { BaseGameController::OnReturnToRoom(); });
        return;
    }
    BaseGameController::OnReturnToRoom();
    if (reason == KickReason::ThreeAutoPlay) _tracker.TrackGameEnd("not_active");
}

void BasicGameController::SpectatorSitTable(int errorCode) {
    if (errorCode <= Constants::Success) {
        if (auto* context = dynamic_cast<IGameContext*>(Context.Get()))
            engine::ReportIfFails(context->ReArrangeAllGameItemConnections());
    } else if (!_activeGameModel->AmISpectator()) {
        return;    // the late answer to an earlier request has seated the player
    } else if (errorCode == Constants::Error::NotEnoughChips) {
        _notEnoughChips.Show({.Reason = "sit"});
    } else {
        const bool hasText = errorCode <= Constants::Error::MaxSitError;
        const auto message = Localized(hasText ? "sit_table_error_" + std::to_string(errorCode) : "generic_error");
        const BasicPopupButton close{PopupButtonType::Check, "", ClosePopups()};
        _basicPopupManager->CreateBasicPopup(Messages::Notice(message, close).Build());
    }
}

// --- chips

void BasicGameController::OnChipChanged(std::int64_t amount, EventType eventType) {
    const auto cost = static_cast<float>(_activeGameModel->GameCost), chips = static_cast<float>(_userModel->Chips);
    if (cost * CostsLeftForOffer >= chips) Context->Open<IInGameCampaignController>();
    _tracker.OnChipChanged(amount, eventType);
}

void BasicGameController::OnPostPurchase(PostPurchaseData::PurchaseCurrency currency, std::int64_t amount) {
    if (currency != PostPurchaseData::PurchaseCurrency::Chip) return;
    if (!_activeGameModel->AmISpectator())
        return _basicGameView->StartChipPurchaseAnimation(_playerBasicViewPosition, amount);
    const auto message = Localized("spectator_purchase_alert", Util::ChipFormat(amount), Localized("chip_key"));
    _basicPopupManager->CreateBasicPopup(Messages::Notice(message).Build());
    if (OnAnimationEndCallback) OnAnimationEndCallback(amount);
    _postPurchaseData->InvokePostPurchaseEnd();
}

void BasicGameController::OnChipPurchaseAnimationCompleted(std::int64_t amount) {
    if (OnAnimationEndCallback) OnAnimationEndCallback(amount);
    _postPurchaseData->InvokePostPurchaseEnd();
}

void BasicGameController::SetBottomControllerForChipPurchase(engine::Vec3 bottomPosition,
                                                             std::function<void(std::int64_t)> animationEndCallback) {
    OnAnimationEndCallback = std::move(animationEndCallback);
    SetBottomControllerPosition(bottomPosition);
}

void BasicGameController::SetBottomControllerPosition(engine::Vec3 bottomPosition) {
    _playerBasicViewPosition = {bottomPosition.x, bottomPosition.y};
}

// --- buttons and popups

void BasicGameController::OnChatPressed() { Context->Open<IChatController>(); }

// The deal takes the bet. Shortly before it the server may deal sooner than it hears who leaves.
bool BasicGameController::MayCostBet() const {
    constexpr double margin = 1;    // seconds
    const ActiveGameModel& game = *_activeGameModel;
    if (game.AmISpectator()) return false;
    const double untilDeal = _serverConfigModel->GameStartTime - game.SecondsCountedDown();
    return game.IsGameActive || (game.IsFullTable() && untilDeal <= margin + _remoteLayer->AnswerTime());
}

void BasicGameController::OnLeaveTablePressed() {
    if (MayCostBet()) ShowDoYouWannaLeavePopup();
    else LeaveTable();
}

// The button must not own the manager, which owns the popup of the button.
std::function<void()> BasicGameController::ClosePopups() {
    return WhileHere([this] { _basicPopupManager->Dispose(); });
}

void BasicGameController::ShowDoYouWannaLeavePopup() {
    const auto stay = Messages::ClosingButton(PopupButtonType::Close, ClosePopups());
    const auto leave = Messages::ClosingButton(PopupButtonType::Check, WhileHere([this] {
                                                   LeaveTable();
                                                   _basicPopupManager->Dispose();
                                                   _tracker.TrackLeaveClick();
                                                   if (_activeGameModel->IsGameActive) _tracker.TrackGameEnd("leave");
                                                   _activeGameModel->IsLeaving = true;
                                               }));
    const std::string message = Localized("exit", _activeGameModel->GameCost);
    // The deal ends all messages but lasting ones.
    _leaveQuestion.Show(Messages::Question(message, stay, leave).WithUniqueId("leave_table").Lasting().Build(),
                        /*disposeLastPopup=*/true);
}

void BasicGameController::ShowLeftNoTilePopUp() {
    const auto leave = WhileHere([this] {
        _basicPopupManager->Dispose();
        LeaveTable();
    });
    const auto stay = WhileHere([this] {
        _activeGameModel->SetGameState(ActiveGameModel::State::Starting);
        _basicPopupManager->Dispose();
    });
    const BasicPopupButton left{PopupButtonType::RedWithText, Localized("playscreen_menu_leave_table"), leave};
    const BasicPopupButton right{PopupButtonType::GreenWithText, Localized("popup_continue"), stay};
    const std::string message = Localized("empty_library", _activeGameModel->GameCost);
    const auto popup = Messages::Question(message, left, right).ComingUnasked().Build();
    _tiePopUpTimingDisposable = _timingManager->SetDelayed(TimeSpan::FromSeconds(TiePopupDelay), [this, popup] {
        _basicPopupManager->CreateBasicPopup(popup, /*disposeLastPopup=*/true);
    });
}

}    // namespace Tessaro
