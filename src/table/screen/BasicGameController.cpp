#include "table/screen/BasicGameController.h"

#include "analytics/game/ITrackService.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "lobby/models/RoomModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimingManager.h"
#include "shell/screens/BasicPopupModel.h"
#include "shell/utils/Util.h"
#include "store/StoreScreens.h"
#include "store/models/StoreData.h"
#include "table/model/InfoBarModel.h"
#include "table/screen/InGamePopupManager.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

using engine::TimeSpan;

BasicGameController::BasicGameController(IServiceLocator& locator, IContext* context)
    : BaseGameController(locator, context)
    , _timingManager(locator.Require<ITimingManager>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _currentRoomModel(locator.Require<CurrentRoomModel>())
    , _inGamePopupManager(std::make_unique<InGamePopupManager>(locator, context)) {}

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
        _spectatorJoinTimingDisposable = _timingManager->SetDelayed(TimeSpan::FromSeconds(1), [this] {
            AddInfo("alert_joined_game", _activeGameModel->GetPlayerFromUserId(_userModel->UserId));
        });
}

void BasicGameController::SetGameData() {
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
    _subscriptions.clear();
    _subscriptions.push_back(game.OnSitTable.Subscribe([this](int errorCode) { SpectatorSitTable(errorCode); }));
    _subscriptions.push_back(game.OnSpectatorJoined.Subscribe(tell("alert_joined_game")));
    _subscriptions.push_back(game.OnSpectatorLeft.Subscribe(tell("alert_left_game")));
    _subscriptions.push_back(game.OnPlayerJoined.Subscribe(tell("alert_joined_game")));
    _subscriptions.push_back(game.OnTrumpShowed.Subscribe(
        [this](int position) { AddInfo("alert_trump_tile", _activeGameModel->GetPlayerFromPosition(position)); }));
    _subscriptions.push_back(game.OnGameStarting.Subscribe([this] {
        if (_activeGameModel->KickReason == KickReason::NotEnoughChip) BaseGameController::OnReturnToRoom();
    }));
    _subscriptions.push_back(
        _postPurchaseData->OnPostPurchase.Subscribe([this](PostPurchaseData::PurchaseCurrency currency,
                                                           std::int64_t amount) { OnPostPurchase(currency, amount); }));
    _subscriptions.push_back(_userModel->OnChipChanged.Subscribe(
        [this](std::int64_t amount, EventType eventType) { OnChipChanged(amount, eventType); }));
}

void BasicGameController::OnViewShown() {
    BaseGameController::OnViewShown();
    _inGamePopupManager->Initialize();
}

void BasicGameController::OnViewUnloadStarted() {
    _noChipWaitTimerDisposable.Cancel();
    _inGamePopupManager->Dispose();
    BaseGameController::OnViewUnloadStarted();
    _subscriptions.clear();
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
    _tiePopUpTimingDisposable.Cancel();    // on a slow line the deal comes together with the end before it
    _basicPopupManager->Dispose();
}

void BasicGameController::OnGameEnd() {
    BaseGameController::OnGameEnd();
    SetGameData();
    if (_activeGameModel->LastWinnerUid != 0 || _activeGameModel->AmISpectator()) return;
    ShowLeftNoTilePopUp();
    TrackGameEnd("draw");
    _activeGameModel->IsRematch = true;
}

void BasicGameController::OnReturnToRoom() {
    const KickReason reason = _activeGameModel->KickReason;
    if (reason == KickReason::NotEnoughChip && !_noChipWaitTimerDisposable.IsActive()) {    // time to read why
        _noChipWaitTimerDisposable =
            _timingManager->SetDelayed(TimeSpan::FromSeconds(8), [this] { BaseGameController::OnReturnToRoom(); });
        return;
    }
    BaseGameController::OnReturnToRoom();
    if (reason == KickReason::ThreeAutoPlay) TrackGameEnd("not_active");
}

void BasicGameController::SpectatorSitTable(int errorCode) {
    if (errorCode <= 0) {
        if (auto* context = dynamic_cast<IGameContext*>(Context.Get()))
            static_cast<void>(context->ReArrangeAllGameItemConnections());
    } else if (errorCode == 3) {
        ShowNotEnoughChipsPopup("sit");
    } else {
        const std::string key = errorCode < 7 ? engine::Format("sit_table_error_{0}", errorCode) : "generic_error";
        ShowMessage(Util::Localized(key), {PopupButtonType::Check, "", ClosePopups()});
    }
}

// --- chips

void BasicGameController::OnChipChanged(std::int64_t amount, EventType eventType) {
    const auto cost = static_cast<float>(_activeGameModel->GameCost), chips = static_cast<float>(_userModel->Chips);
    if (cost * 1.5f >= chips) Context->Open<IInGameCampaignController>();
    if (eventType == EventType::Dealer) {
        _isDealerCutHappened = true;
        CountGameStartLater([this, amount] { TrackGameStart(std::abs(amount)); });
    } else if (eventType == EventType::JoinGameBet) {
        CountGameStartLater([this] {
            if (!std::exchange(_isDealerCutHappened, false)) TrackGameStart(0);
        });
    }
}

void BasicGameController::OnPostPurchase(PostPurchaseData::PurchaseCurrency currency, std::int64_t amount) {
    if (currency != PostPurchaseData::PurchaseCurrency::Chip) return;
    if (!_activeGameModel->AmISpectator())
        return _basicGameView->StartChipPurchaseAnimation(_playerBasicViewPosition, amount);
    ShowMessage(Util::Localized("spectator_purchase_alert", Util::ChipFormat(amount), Util::Localized("chip_key")),
                {PopupButtonType::Check, "", nullptr, true});
    if (OnAnimationEndCallback) OnAnimationEndCallback(amount);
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

void BasicGameController::OnLeaveTablePressed() {
    if (_activeGameModel->IsGameActive && !_activeGameModel->AmISpectator()) ShowDoYouWannaLeavePopup();
    else RequestService->SendReturnToRoom();
}

// The manager owns its popups: a button must not own the manager.
std::function<void()> BasicGameController::ClosePopups() {
    return WhileHere([this] { _basicPopupManager->Dispose(); });
}

void BasicGameController::ShowDoYouWannaLeavePopup() {
    BasicPopupModel::Builder popup;
    popup.SetMessage(Util::Localized("exit", _activeGameModel->GameCost)).WithBackground();
    popup.SetLeftButton({PopupButtonType::Close, "", ClosePopups()});
    popup.SetRightButton({PopupButtonType::Check, "", WhileHere([this] {
                              RequestService->SendReturnToRoom();
                              _basicPopupManager->Dispose();
                              const ActiveGameModel& game = *_activeGameModel;
                              const char* moment = game.IsGameActive ? "during_game" : "before_game";
                              _trackService->Track({.Counter = "click",
                                                    .Kingdom = game.Source(),
                                                    .Phylum = "leave",
                                                    .Class = moment,
                                                    .Genus = _userModel->Genus()});
                              TrackGameEnd("leave");
                          })});
    _basicPopupManager->CreateBasicPopup(popup.Build(), true);
}

void BasicGameController::ShowLeftNoTilePopUp() {
    BasicPopupModel::Builder popup;
    popup.SetMessage(Util::Localized("empty_library", _activeGameModel->GameCost));
    popup.SetLeftButton(
        {PopupButtonType::RedWithText, Util::Localized("playscreen_menu_leave_table"), WhileHere([this] {
             _basicPopupManager->Dispose();
             RequestService->SendReturnToRoom();
         })});
    popup.SetRightButton({PopupButtonType::GreenWithText, Util::Localized("popup_continue"), WhileHere([this] {
                              _activeGameModel->SetGameState(ActiveGameModel::State::Starting);
                              _basicPopupManager->Dispose();
                          })});
    // A moment later, as the end of a game closes all popups.
    const auto show = [popups = _basicPopupManager, model = popup.Build()] { popups->CreateBasicPopup(model, true); };
    _tiePopUpTimingDisposable = _timingManager->SetDelayed(TimeSpan::FromSeconds(0.1), show);
}

void BasicGameController::ShowNotEnoughChipsPopup(const std::string& reason) {
    BasicPopupModel::Builder popup;
    popup.SetTitle(Util::Localized("lobby_not_enough_chips")).SetMessage(Util::Localized("chip_ticket_exchange_error"));
    popup.SetLeftButton({PopupButtonType::Close, "", nullptr, true});
    popup.SetRightButton({PopupButtonType::GreenWithText, Util::Localized("buy_now"), WhileHere([this, reason] {
                              StoreData->Source = "not_enough";
                              StoreData->NotEnoughReason = reason;
                              Context->Open<IStoreController>();
                          })});
    _basicPopupManager->CreateBasicPopup(popup.Build(), false);
}

void BasicGameController::ShowMessage(std::string message, BasicPopupButton rightButton) {
    BasicPopupModel::Builder popup;
    popup.SetMessage(std::move(message)).SetRightButton(std::move(rightButton));
    _basicPopupManager->CreateBasicPopup(popup.Build(), false);
}

// --- analytics

void BasicGameController::CountGameStartLater(std::function<void()> count) {
    std::erase_if(_gameStartCounts, [](const engine::DelayedCall& call) { return !call.IsActive(); });
    _gameStartCounts.push_back(_timingManager->SetDelayed(TimeSpan::FromSeconds(1.5), std::move(count)));
}

void BasicGameController::TrackGameStart(std::int64_t amount) {
    const ActiveGameModel& game = *_activeGameModel;
    const auto& tables = _currentRoomModel->Tables;
    const int isFirstTable = !tables.empty() && tables.front()->Id == game.CurrentTableId;
    _trackService->Track({.Counter = "game_start",
                          .Kingdom = "classic",
                          .Phylum = engine::Format("{0}:{1}:{2}", game.Source(), amount, isFirstTable),
                          .Class = game.AmISpectator() ? "spectator"
                                   : game.IsRematch    ? "rematch"
                                                       : game.SourceValue(),
                          .Family = game.IsPair ? "esli" : "tek",
                          .Genus = _userModel->Genus(),
                          .Value = game.GameCost,
                          .Attribute = std::to_string(game.GameId)});
}

void BasicGameController::TrackGameEnd(const char* reason) {
    const ActiveGameModel& game = *_activeGameModel;
    _trackService->Track({.Counter = "game_end",
                          .Kingdom = "classic",
                          .Phylum = game.Source() + ":0",
                          .Class = reason,
                          .Family = game.IsPair ? "esli" : "tek",
                          .Genus = _userModel->Genus(),
                          .Attribute = std::to_string(game.GameId)});
}

}    // namespace Tessaro
