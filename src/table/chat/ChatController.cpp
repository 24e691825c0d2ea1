#include "table/chat/ChatController.h"

#include "lobby/models/SettingsModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/utils/Util.h"
#include "social/profile/IProfileService.h"
#include "table/model/ActiveGameModel.h"
#include "web_api/models/UserBannedData.h"

namespace Tessaro {

ChatController::ChatController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _userBannedData(locator.Require<UserBannedData>())
    , _profileService(locator.Require<IProfileService>())
    , _settingsModel(locator.Require<SettingsModel>())
    , _gameChatMessages(locator.Require<GameChatMessages>())
    , _requestService(locator.Require<IRequestService>()) {
    ActiveGameModel& game = *_activeGameModel;
    const auto joined = [this](const TablePlayerPtr& player) { OnPlayerJoined(*player); };
    const auto left = [this](const TablePlayerPtr&) { OnPlayerLeftTable(); };
    _subscriptions.Add(_userBannedData->OnBanDataReceived,
                       [this](BanType type, const std::string& message) { OnBanDataReceived(type, message); });
    _subscriptions.Add(game.OnPlayerLeft, left);
    _subscriptions.Add(game.OnSpectatorLeft, left);
    _subscriptions.Add(game.OnPlayerJoined, joined);
    _subscriptions.Add(game.OnSpectatorJoined, joined);
    _subscriptions.Add(_gameChatMessages->OnMessageReceived,
                       [this](const GameChatMessages::Message& message) { AddMessage(message); });
    game.OnChatRequested = [this] { return GetChatLogs(); };
}

void ChatController::StopListening() {
    if (_subscriptions.IsEmpty()) return;    // a second call would clear the callback of the next table's chat
    _subscriptions.Clear();
    _activeGameModel->OnChatRequested = nullptr;
}

// --- the panel

engine::Task<> ChatController::LoadView() { return LoadInto(_chatView, ViewName::ChatView, ViewLayer::Middle, this); }

void ChatController::OnViewLoaded() {
    _chatView->OnSpectatorUpdated();
    _chatView->SetOnSpectatorSelectedAction(
        [this](std::int64_t uid) { engine::ReportIfFails(_profileService->OpenProfile(uid, Context)); });
}

void ChatController::Hide() {
    if (_chatView) _chatView->SetActive(false);
    else BaseController::Hide();
}

void ChatController::OnCloseButtonPressed() { Context->Close<IChatController>(); }

// --- messages

bool ChatController::IsChatActive() const { return _settingsModel->IsChatActive; }

void ChatController::SendChatMessage(const std::string& text) {
    if (IsChatActive()) _requestService->SendChatMessage(text);
}

void ChatController::AddMessage(const GameChatMessages::Message& message) {
    _activeGameModel->ShowChatBubble(message);
    if (_chatView) _chatView->OnMessageReceived(message);
}

GameChatMessages::Message ChatController::CreateSystemMessage(std::string text) {
    auto message = std::make_shared<ChatMessageModel>();
    message->SenderName = Util::Localized("chat_system_message");
    message->Content = std::move(text);
    message->Color = PlayerColor::LightGray;
    message->IsSystemMessage = true;
    return message;
}

void ChatController::OnBanDataReceived(BanType type, const std::string& message) {
    if (type == BanType::Chat) AddMessage(CreateSystemMessage(message));
}

std::string ChatController::GetChatLogs() const {
    std::string logs;
    for (const auto& message : GetMessageList()) logs += message->SenderName + ": " + message->Content + "\n";
    return logs;
}

// --- those who watch

const std::vector<TablePlayerPtr>& ChatController::GetSpectators() const { return _activeGameModel->GetSpectators(); }

void ChatController::OnPlayerJoined(const TablePlayer& player) {
    if (_chatView) _chatView->OnSpectatorUpdated();
    if (player.IsSpectator())
        AddMessage(
            CreateSystemMessage(Util::Localized("spectator_joined_togame", Util::NameInSentence(player.UserName))));
}

void ChatController::OnPlayerLeftTable() {
    if (_chatView) _chatView->OnSpectatorUpdated();
}

}    // namespace Tessaro
