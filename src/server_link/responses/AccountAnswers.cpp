#include "engine/base/saturating.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ResponseCommandTables.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/responses/AccountResponses.h"
#include "server_link/responses/ResponseCommandFor.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/screens/Messages.h"
#include "shell/utils/UrlUtils.h"
#include "store/models/PostPurchaseData.h"
#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"

namespace Tessaro {
namespace {

class UserInfoChangedResponseCommand : public ResponseCommandFor<UserInfoChangedResponse, UserModel, PostPurchaseData> {
    void ExecuteCommand(const UserInfoChangedResponse& response) override {
        if (!response.User) return;
        const auto& data = *response.User;
        auto& user = Get<UserModel>();
        data.CopyProfileTo(user);
        Credit(user, data.Chips);
        data.CopyStandingTo(user);
        if (user.TournamentStats && data.UserStats) data.UserStats->CopyTo(*user.TournamentStats);
        user.UserInfoChanged();
    }

    // An awaited credit is first shown as a reward, and counts with the next answer. A lower balance counts at once.
    void Credit(UserModel& user, std::int64_t chips) {
        auto& purchase = Get<PostPurchaseData>();
        using enum PostPurchaseData::PurchaseCurrency;
        const auto awaited = purchase.PurchaseType();
        const std::int64_t amount = engine::SaturatingSubtract(chips, user.Chips);
        if (awaited == Diamond) purchase.CompletePostPurchase(0);
        if (awaited == Chip) {
            Logger::Info("Current Chip: {0}, Chip Purchase amount: {1}", user.Chips, amount);
            if (amount >= 1) return purchase.CompletePostPurchase(amount);
            purchase.Clear();
            Logger::Error("Post Purchase Error ! Amount is zero!");
        }
        if (awaited != None && amount >= 0) return;
        user.Chips = chips;
        user.UpdateChip(0, EventType::Unknown);
    }
};

struct DiamondUpdateResponseCommand : ResponseCommandFor<DiamondUpdateResponse, UserModel> {
    void ExecuteCommand(const DiamondUpdateResponse& response) override {
        auto& user = Get<UserModel>();
        if (response.ErrorCode == Success && user.IsMe(response.UserId))
            user.UpdateDiamond(response.CurrentDiamondAmount, static_cast<EventType>(response.Event));
    }
};

struct BanNotificationResponseCommand : ResponseCommandFor<BanNotificationResponse, UserBannedData> {
    void ExecuteCommand(const BanNotificationResponse& response) override {
        auto& ban = Get<UserBannedData>();
        ban.SetBanStatus(response.Status);
        const BanParameters about = response.BanParameters.value_or(BanParameters());    // it may come without a reason
        ban.SetData(response.BanType, about.Reason, about.Till);
    }
};

struct ServerUpdateNotificationResponseCommand : ResponseCommandFor<ServerUpdateNotificationResponse, UserBannedData> {
    void ExecuteCommand(const ServerUpdateNotificationResponse& response) override {
        const auto& about = response.UpdateParameters;
        if (about && response.MessageKey.find("ban") != std::string::npos)
            Get<UserBannedData>().SetData(response.MessageKey, about->Reason, about->Till);
    }
};

struct SecondClientResponseCommand : ResponseCommandFor<SecondClientResponse, UserModel> {
    void ExecuteCommand(const SecondClientResponse&) override { Get<UserModel>().SecondClient(); }
};

struct LegalResponseCommand : ResponseCommandFor<LegalResponse, TosPpModel> {
    void ProcessError() override { Get<TosPpModel>().LegalResponse(false); }
    void ExecuteCommand(const LegalResponse& response) override {
        Get<TosPpModel>().LegalResponse(response.ErrorCode == Success);
    }
};

struct MobileMessageResponseCommand
    : ResponseCommandFor<MobileMessageResponse, IRemoteLayer, IBasicPopupManager, UserModel, ITransitionManager> {
    bool IsValid(const MobileMessageResponse& response) const override { return response.ErrorCode == Success; }
    void ExecuteCommand(const MobileMessageResponse& response) override {
        const auto& message = response.Message;
        if (!message || !message->ForceDisconnect || message->Buttons.empty()) return;
        const auto& [text, link] = message->Buttons.front();
        const auto goOn = [link = link, user = Find<UserModel>(), transitions = Find<ITransitionManager>()] {
            if (!link.empty()) UrlUtils::OpenUrl(link);
            if (user->CurrentContext != ContextType::Login) transitions->Switch(ContextInitializerType::Login);
        };
        // The screen below goes on sending requests. Without a connection each one opens a popup that offers to
        // reconnect: it must not cover this one.
        const auto popup =
            Messages::Notice(message->Text, Messages::ClosingButton(PopupButtonType::GreenWithText, goOn, text))
                .WithUniqueId(BasicPopupModel::LineLostId)
                .ComingUnasked()
                .Lasting()
                .FollowingPlayer()
                .Build();
        Get<IBasicPopupManager>().EndBasicPopup(BasicPopupModel::LineLostId);
        Get<IBasicPopupManager>().CreateBasicPopup(popup);
        Get<IRemoteLayer>().Disconnect(true);    // as a logout: nobody asks to connect again
    }
};

struct GetSettingsResponseCommand : ResponseCommandFor<GetSettingsResponse, SettingsModel, UserModel> {
    void ExecuteCommand(const GetSettingsResponse& response) override {
        if (response.ErrorCode != Success) return;
        auto& settings = Get<SettingsModel>();
        settings.SetIsSoundActive(response.Sound);
        settings.CrownVisibility = response.CrownVisibility;
        settings.IsChatActive = response.Chat;
        settings.IsInvitationActive = response.TableInvitation;
        settings.IsVibrationActive.SetValue(response.Vibrate);
        settings.IsFriendRequestActive = response.FriendRequest;
        settings.SetIsLoyaltyVisibilityActive(response.Loyalty);
        settings.QuickPlayTableTypePref = response.QuickPlayTablePref;
        settings.QuickPlayRoomPref = response.QuickPlayRoomPref;
        settings.ReceivedForUserId = Get<UserModel>().UserId;
        settings.OnReceived.Raise();
    }
};

}    // namespace

void RegisterAccountAnswers(ResponseCommandTables& table) {
    table.Common[ServerCommands::UserInfoChanged] = MakeResponseCommand<UserInfoChangedResponseCommand>;
    table.Common[ServerCommands::DiamondUpdate] = MakeResponseCommand<DiamondUpdateResponseCommand>;
    table.Common[ServerCommands::BanNotification] = MakeResponseCommand<BanNotificationResponseCommand>;
    table.Common[ServerCommands::ServerUpdate] = MakeResponseCommand<ServerUpdateNotificationResponseCommand>;
    table.Common[ServerCommands::SecondClient] = MakeResponseCommand<SecondClientResponseCommand>;
    table.Common[ServerCommands::Legal] = MakeResponseCommand<LegalResponseCommand>;
    table.Common[ServerCommands::MobileMessage] = MakeResponseCommand<MobileMessageResponseCommand>;
    table.Common[ServerCommands::GetSettings] = MakeResponseCommand<GetSettingsResponseCommand>;
}

}    // namespace Tessaro
