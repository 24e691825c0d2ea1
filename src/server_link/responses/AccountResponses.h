#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "server_link/responses/AuthenticateResponse.h"

// Messages about the account and the connection.
namespace Tessaro {

struct UserInfoChangedResponse : IResponse {
    std::optional<AuthenticateResponse::UserData> User;
    void Describe(engine::JsonFields& fields);
};

struct DiamondUpdateResponse : IResponse {
    std::int64_t CurrentDiamondAmount = 0;
    std::int64_t UserId = 0;
    int Event = 0;    // an EventType
    void Describe(engine::JsonFields& fields);
};

struct BanParameters {
    std::string Reason;    // the key of a text
    std::string Till;      // as it is to be shown
    void Describe(engine::JsonFields& fields);
};

struct BanNotificationResponse : IResponse {
    int Status = 0;         // how bad it is
    std::string BanType;    // "chat_disabled", "temporary_ban", "permanent_ban"
    std::optional<Tessaro::BanParameters> BanParameters;
    void Describe(engine::JsonFields& fields);
};

// Maintenance, or a ban.
struct ServerUpdateNotificationResponse : IResponse {
    struct ServerUpdateParameters : BanParameters {
        std::string UpdateTime;
        void Describe(engine::JsonFields& fields);
    };

    std::string MessageKey;
    std::optional<ServerUpdateParameters> UpdateParameters;
    void Describe(engine::JsonFields& fields);
};

struct SecondClientResponse : IResponse {};
struct LegalResponse : IResponse {};

struct MmrButton {
    std::string Text;
    std::string Link;    // an address to open; empty for none
    void Describe(engine::JsonFields& fields);
};

struct MmrMessage {
    std::string Text;
    std::vector<MmrButton> Buttons;
    bool ForceDisconnect = false;
    void Describe(engine::JsonFields& fields);
};

// A message for the player, after which the client disconnects.
struct MobileMessageResponse : IResponse {
    std::string CommandName;
    std::optional<MmrMessage> Message;
    void Describe(engine::JsonFields& fields);
};

struct GetSettingsResponse : IResponse {
    bool FriendRequest = false, TableInvitation = false, Sound = false, Vibrate = false, Chat = false, Loyalty = false;
    std::string Language;
    int QuickPlayRoomPref = 0, QuickPlayTablePref = 0;
    bool CrownVisibility = false;
    void Describe(engine::JsonFields& fields);
};

void RegisterAccountAnswers(ResponseCommandTables& table);

}    // namespace Tessaro
