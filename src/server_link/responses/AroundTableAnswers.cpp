#include <set>

#include "lobby/invitations/IInviteTableService.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/AroundTableResponses.h"
#include "server_link/responses/KnownGift.h"
#include "server_link/responses/PlayerPicture.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/achievements/IAchievementInfoProvider.h"
#include "social/gifts/IGiftInfoProvider.h"
#include "social/models/CatalogueTexts.h"
#include "social/models/IFriendsManager.h"
#include "store/models/TimeBonusModel.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ChatMessageModel.h"
#include "table/model/InfoBarModel.h"
#include "table/model/ServerConfigModel.h"

namespace Tessaro {
namespace {

struct ChatMessageResponseCommand
    : ResponseCommandFor<ChatMessageResponse, GameChatMessages, SettingsModel, IFriendsManager, ActiveGameModel> {
    void ExecuteCommand(const ChatMessageResponse& response) override {
        const auto& sender = response.TablePlayer;
        if (response.ErrorCode != Success || !sender || !Get<SettingsModel>().IsChatActive) return;
        const auto message = std::make_shared<ChatMessageModel>();
        message->SenderId = std::to_string(sender->UserId);
        if (Get<IFriendsManager>().IsBlockedUser(message->SenderId)) return;
        message->SenderName = sender->UserName;
        message->Content = response.Message;
        const auto player = Get<ActiveGameModel>().GetPlayerFromUserId(sender->UserId);
        message->SenderPosition = player ? player->Position : Constants::TablePlayer::SpectatorPosition;
        message->Color = PlayerColorUtils::ColorForPosition(message->SenderPosition);
        Get<GameChatMessages>().AddMessage(message);
    }
};

class SendGiftResponseCommand
    : public ResponseCommandFor<SendGiftResponse, ActiveGameModel, IGiftInfoProvider, IFriendsManager, UserModel>,
      public engine::TaskOwner {
    void ExecuteCommand(const SendGiftResponse& response) override {
        auto& game = Get<ActiveGameModel>();
        if (response.ErrorCode != Success) return game.SendGiftError();
        const auto sender = game.GetPlayerFromUserId(response.SenderUid);
        std::set<TablePlayerPtr> served;    // a changed client may name somebody thousands of times
        for (const std::string& uid : response.ReceiversUid) {
            const auto receiver = game.GetPlayerFromUserId(uid);
            if (!receiver || !served.insert(receiver).second) continue;
            if (uid == Get<UserModel>().UserId && Get<IFriendsManager>().IsBlockedUser(response.SenderUid))
                return Logger::Info("I did not receive gift, because user is blocked!");
            engine::ReportIfFails(Deliver(sender, receiver, Get<IGiftInfoProvider>().GetGift(response.GiftId)));
        }
    }

    engine::Task<> Deliver(TablePlayerPtr sender, TablePlayerPtr receiver, engine::Task<Gift> request) {
        const auto gift = co_await KnownGift(std::move(request));
        if (!gift) co_return;
        const bool isEmotion = gift->Category == GiftCategory::Emotions;    // shown once, and never kept
        if (!isEmotion) receiver->CurrentGift = gift;
        Get<ActiveGameModel>().SendGift(sender, receiver, isEmotion ? gift->ImageName : "");
    }
};

struct InviteGetUsersResponseCommand
    : ResponseCommandFor<InviteGetUsersResponse, IFacebookService, IInviteTableService, UserModel> {
    void ExecuteCommand(const InviteGetUsersResponse& response) override {
        const auto& service = Find<IInviteTableService>();    // tournament tables have none
        if (response.ErrorCode != Success || Get<UserModel>().CurrentContext != ContextType::Game || !service) return;
        if (!response.Users) return;
        std::vector<InviteTablePlayer> players;
        for (const auto& user : *response.Users)
            players.push_back({.Uid = user.Uid,
                               .Name = user.Name,
                               .Chips = user.Chips,
                               .Level = user.Level,
                               .Image = PlayerPicture(Get<IFacebookService>(), user.Uid),
                               .LoyaltyType = static_cast<LoyaltyType>(user.Status),
                               .IsLoyaltyVisible = user.StatusVisibility});
        service->SetInviteRoomPlayers(players);
    }
};

struct WinAchievementResponseCommand
    : ResponseCommandFor<WinAchievementResponse, InfoBarModel, IAchievementInfoProvider> {
    void ExecuteCommand(const WinAchievementResponse& response) override {
        if (!Find<InfoBarModel>()) return;    // the table is not built, or is gone
        for (const auto& won : response.WinAchievements)
            if (const auto* achievement = Get<IAchievementInfoProvider>().GetAchievement(won.Id))
                Get<InfoBarModel>().AddMessage(Util::Localized("achievement_alert_text", TitleOf(*achievement)));
    }
};

struct TimeBonusClaimResponseCommand : ResponseCommandFor<TimeBonusClaimResponse, TimeBonusModel> {
    void ExecuteCommand(const TimeBonusClaimResponse& response) override {
        auto& bonus = Get<TimeBonusModel>();
        if (response.Result != TimeBonusClaimResponse::Success || bonus.IsCompleted) return;    // no stage is left
        bonus.CanClaim = false;
        bonus.PassedTime = 0;
        bonus.IsCompleted = ++bonus.CurrentStage == static_cast<int>(bonus.TimeList().size());
        bonus.InvokeOnClaimed(response.Chips);
    }
};

struct ServerConfigResponseCommand : ResponseCommandFor<ServerConfigResponse, ServerConfigModel> {
    void ExecuteCommand(const ServerConfigResponse& response) override {
        if (response.ErrorCode == Success)
            Get<ServerConfigModel>().Fill(response.NoEmptySafeData, static_cast<float>(response.GameStartTime));
    }
};

}    // namespace

void RegisterAroundTableAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::SendGift] = MakeResponseCommand<SendGiftResponseCommand>;
    table.Common[ServerCommands::ServerConfig] = MakeResponseCommand<ServerConfigResponseCommand>;
    table.Game[ServerCommands::ChatMessage] = MakeResponseCommand<ChatMessageResponseCommand>;
    table.Game[ServerCommands::InviteGetUsers] = MakeResponseCommand<InviteGetUsersResponseCommand>;
    table.Game[ServerCommands::WinAchievement] = MakeResponseCommand<WinAchievementResponseCommand>;
    table.Game[ServerCommands::TimeBonusClaim] = MakeResponseCommand<TimeBonusClaimResponseCommand>;
}

}    // namespace Tessaro
