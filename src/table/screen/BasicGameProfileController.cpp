#include "table/screen/BasicGameProfileController.h"

#include "lobby/invitations/IInviteToTableController.h"
#include "lobby/models/SettingsModel.h"
#include "lobby/settings/IVibrationService.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/audio/IAudioController.h"
#include "social/facebook/IFacebookService.h"
#include "social/gifts/GiftPlacement.h"
#include "social/gifts/IGiftAnimationController.h"
#include "social/gifts/IGiftSpriteProvider.h"
#include "social/models/LoyaltyModels.h"
#include "social/profile/IProfileService.h"
#include "social/profile/IProfileViewDataBuilder.h"
#include "store/models/PostPurchaseData.h"
#include "table/model/ChatMessageModel.h"

namespace Tessaro {

BasicGameProfileController::BasicGameProfileController(IServiceLocator& locator, IContext* context, ViewName viewName,
                                                       int playerBackendPosition)
    : BaseController(locator, context)
    , _userModel(locator.Require<UserModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _facebookService(locator.Require<IFacebookService>())
    , _audioController(locator.Require<IAudioController>())
    , _profileService(locator.Require<IProfileService>())
    , _giftAnimationController(locator.Require<IGiftAnimationController>())
    , _profileViewDataBuilder(locator.Require<IProfileViewDataBuilder>())
    , _giftSpriteProvider(locator.Require<IGiftSpriteProvider>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _vibrationService(locator.Require<IVibrationService>())
    , _requestService(locator.Require<IRequestService>())
    , _settingsModel(locator.Require<SettingsModel>())
    , _loyaltyUserModel(locator.Require<LoyaltyUserModel>())
    , _viewName(viewName)
    , _playerBackendPosition(playerBackendPosition) {}

bool BasicGameProfileController::IsOwnSeat() const { return Holds(_userModel->UserId); }

// --- the view

engine::Task<> BasicGameProfileController::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<IBasicGameProfileView>(_viewName),
                    [this](const engine::Ref<IBasicGameProfileView>& view) {
                        _profileView = view;
                        view->SetListener(this);
                        OnViewCreated(view);
                        PrepareAndFillUiStuff();
                    });
}

void BasicGameProfileController::OnViewLoaded() {
    Subscribe();
    if (const auto me = _activeGameModel->GetPlayerFromUserId(_userModel->UserId)) OnPlayerJoined(me, {});
    _giftAnimationController->AddGiftPlacement(_profileView->GiftPlacement());
}

void BasicGameProfileController::Subscribe() {
    UserModel& user = *_userModel;
    ActiveGameModel& game = *_activeGameModel;
    WhileLoaded(user.LevelUp, [this](int level, std::int64_t) {
        if (IsOwnSeat()) _profileView->OnLevelUp(level);
    });
    WhileLoaded(user.OnChipChanged,
                [this](std::int64_t, EventType) {    // a purchase shows its chips at the end of its own animation
                    if (IsOwnSeat() && _postPurchaseData->PurchaseType() == PostPurchaseData::PurchaseCurrency::None)
                        _profileView->OnUserChipUpdated(_userModel->Chips);
                });
    WhileLoaded(game.OnTurnChanged, [this](const std::string& userId) { OnTurnChanged(userId); });
    WhileLoaded(game.OnShowChatBubble,
                [this](const std::shared_ptr<ChatMessageModel>& message, const std::function<void()>& callback) {
                    if (message->SenderPosition == _playerBackendPosition && !message->IsSystemMessage)
                        _profileView->ShowChatBubble(message->Content, callback);
                });
    WhileLoaded(
        game.OnPlayerWithGiftJoined,
        [this](const TablePlayerPtr& player, const ActiveGameModel::GiftTask& gift) { OnPlayerJoined(player, gift); });
    WhileLoaded(game.OnPlayerLeft, [this](const TablePlayerPtr& player) { OnPlayerLeft(*player); });
    WhileLoaded(game.ChipUpdate, [this](std::int64_t userId, std::int64_t chips) {
        if (Holds(std::to_string(userId))) _profileView->OnUserChipUpdated(chips);
    });
    WhileLoaded(game.OnThrowTile, [this](int, std::int64_t nextUserId, bool) {
        const auto next = _activeGameModel->GetPlayerFromUserId(nextUserId);
        PrepareTimer(next ? next->Position : -1, DefaultTurnTime);
    });
    WhileLoaded(game.OnGameDraw, [this] { EndTurn(); });
    WhileLoaded(game.OnGoingDouble, [this](bool, const std::string& userId) {
        if (Holds(userId)) _profileView->GoToDouble(true);
    });
    WhileLoaded(game.GameStart, [this] { OnGameStart(); });
    WhileLoaded(game.OnGameEnd, [this] { OnGameEnd(); });
    WhileLoaded(_settingsModel->OnLoyaltySettingsChanged, [this] {
        if (IsOwnSeat())
            _profileView->SetLoyalty(_settingsModel->IsLoyaltyVisibilityActive(), _loyaltyUserModel->LoyaltyType);
    });
}

void BasicGameProfileController::SetUserType(bool isSpectator) {
    if (_profileView) _profileView->SetUserTypeForPosition(isSpectator);
}

engine::Vec3 BasicGameProfileController::GetPosition() const {
    return _profileView ? _profileView->GetPosition() : engine::Vec3(1, 1, 1);
}

// --- who sits here

void BasicGameProfileController::PrepareAndFillUiStuff() {
    if (!_profileView) return;
    if (const auto player = _activeGameModel->GetPlayerFromPosition(_playerBackendPosition)) {
        _profileView->GoToDouble(player->IsGoingDouble);
        SeatPlayer(player);
    } else PrepareViewState();
    if (!_activeGameModel->IsReconnectAndGameActive()) return;
    PrepareTimer(_activeGameModel->CurrentPlayingPosition(),
                 static_cast<float>(_activeGameModel->TimeLeftTurnForReconnect));
    if (!_player) Hide();
}

void BasicGameProfileController::SetTableBackendPosition(int position) {
    _playerBackendPosition = position;
    if (const auto player = _activeGameModel->GetPlayerFromPosition(position)) return SeatPlayer(player);
    _player = nullptr;
    if (_profileView) _profileView->OnPlayerLeft();    // else gifts for the last player would still find this seat
    PrepareViewState();
}

void BasicGameProfileController::SeatPlayer(const TablePlayerPtr& player, const ActiveGameModel::GiftTask& giftTask) {
    _player = player;
    if (!_profileView) return;
    _profileView->FillUserData(BuildTablePlayer(*player));
    if (!player->IsBot) engine::ReportIfFails(ShowGift(player, giftTask));
}

TablePlayer& BasicGameProfileController::BuildTablePlayer(TablePlayer& player) const {
    if (!player.IsBot && player.UserId > 0)
        player.GameAvatarUrl = _facebookService->GetProfilePictureUrl(std::to_string(player.UserId), 128, 128);
    player.IsDealer = _activeGameModel->DealerPosition == player.Position;
    return player;
}

engine::Task<> BasicGameProfileController::ShowGift(TablePlayerPtr player, ActiveGameModel::GiftTask giftTask) {
    if (giftTask) try {
            co_await *giftTask;
        } catch (const std::exception&) {}    // without a known gift the seat shows the current one, or none
    engine::SpritePtr sprite;
    if (const auto gift = player->CurrentGift) sprite = co_await _giftSpriteProvider->GetSprite(gift->ImageName);
    if (_player == player && _profileView) _profileView->SetGift(sprite);
}

void BasicGameProfileController::PrepareViewState() {
    if (!_profileView) return;
    if (_activeGameModel->AmISpectator()) _profileView->SwitchToSitView();
    else _profileView->SwitchToInviteView();
}

void BasicGameProfileController::OnPlayerJoined(const TablePlayerPtr& player,
                                                const ActiveGameModel::GiftTask& giftTask) {
    const bool isMe = _userModel->IsMe(player->UserId);
    if (IsHere(player) && !isMe) {
        engine::ReportIfFails(Show(nullptr));
        SeatPlayer(player, giftTask);
    } else if (!IsHere(player) && isMe && !_player) {
        PrepareViewState();    // the free seat now offers an invitation instead of a place
    }
}

void BasicGameProfileController::OnPlayerLeft(const TablePlayer& player) {
    if (player.Position != _playerBackendPosition) return;
    _player = nullptr;
    _profileView->StopTimer();
    _profileView->OnPlayerLeft();
    if (_activeGameModel->IsGameActive) return _profileView->Hide();
    _profileView->Show();
    PrepareViewState();
}

// --- the game

void BasicGameProfileController::PrepareTimer(int position, float seconds) {
    if (position != _playerBackendPosition) return _profileView->StopTimer();
    _profileView->SetTimerDuration(std::max(seconds, 1.f));
    StartTimer();
    if (seconds < 1) _profileView->SetElapsedTime(1);    // the time is up, and the server about to move
}

// The turn began when the server told of it, which may be a while before the table was built.
void BasicGameProfileController::StartTimer() {
    _profileView->StartTimer();
    _profileView->SetElapsedTime(static_cast<float>(_activeGameModel->SecondsSinceTurnWasTold()));
}

void BasicGameProfileController::OnTurnChanged(const std::string& userId) {
    if (Holds(userId)) {
        StartTimer();
        if (userId == _userModel->UserId) _vibrationService->Vibrate();
    }
    _audioController->StopSfx(AudioClipType::FiveSec);
}

void BasicGameProfileController::OnLastFiveSeconds() {
    if (_player && _userModel->IsMe(_player->UserId)) _audioController->PlaySfx(AudioClipType::FiveSec);
}

void BasicGameProfileController::OnGameStart() {
    const int dealer = _activeGameModel->CurrentPlayingPosition();
    _profileView->SetDealerActive(dealer == _playerBackendPosition);
    PrepareTimer(dealer, DefaultStartTime);
    if (!_player) Hide();
}

void BasicGameProfileController::OnGameEnd() {
    if (!_player || _player->IsBot) {
        if (_activeGameModel->GameType == ActiveGameModel::GameMode::Default) {    // the model has removed its bots
            _player = nullptr;
            _profileView->Show();    // a free seat was hidden for the game
            PrepareViewState();
        }
    } else if (const auto player = _activeGameModel->GetPlayerFromPosition(_playerBackendPosition)) {
        _profileView->OnUserChipUpdated(player->Chips);
        _profileView->OnLevelUp(player->Level);
    }
    _profileView->GoToDouble(false);
    EndTurn();
}

void BasicGameProfileController::EndTurn() {
    _profileView->StopTimer();
    _audioController->StopSfx(AudioClipType::FiveSec);
}

// --- buttons

void BasicGameProfileController::OnInviteButtonPressed() { Context->Open<IInviteToTableController>(); }

void BasicGameProfileController::OnSitButtonPressed() {
    if (_activeGameModel->BeginSeatRequest())
        _requestService->SendSitTable(_activeGameModel->CurrentTableId, _playerBackendPosition);
}

void BasicGameProfileController::OnPlayerDetailButtonPressed() { OpenProfile(ProfileDataBuildType::Classic); }

void BasicGameProfileController::OnGiftButtonPressed() { OpenProfile(ProfileDataBuildType::Gift); }

void BasicGameProfileController::OpenProfile(ProfileDataBuildType type) {
    if (!_player || _player->IsBot) return;
    const auto setType = [builder = _profileViewDataBuilder, type] {
        if (type == ProfileDataBuildType::Gift) builder->SetBuildType(type);
        return true;
    };
    engine::ReportIfFails(_profileService->OpenProfile(_player->UserId, Context, setType));
}

void BasicGameProfileController::OnCoinPurchaseAnimationCompleted(std::int64_t) {
    _requestService->SendUserRefreshChips();
}

void BasicGameProfileController::GetOnTimeBonusAnimationEnded() { _requestService->SendUserRefreshChips(); }

}    // namespace Tessaro
