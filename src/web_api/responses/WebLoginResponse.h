#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/json/json.h"
#include "server_link/messaging/GameServer.h"
#include "store/models/DailyBonusData.h"
#include "web_api/http/WebError.h"

namespace Tessaro {

// An answer that says whether the backend did what was asked.
struct WebResponse {
    bool Status = false;
    std::optional<std::string> Error, Message;

    std::optional<Tessaro::WebError> WebError() const;    // null unless the backend refused with both texts
    void Describe(engine::JsonFields& fields);
};

struct UserInfo {
    std::int64_t Uid = 0;
    void Describe(engine::JsonFields& fields) { fields("uid", Uid); }
};

// The player's Vantor account.
struct VantorInfo {
    std::int64_t AppId = 0, Kesh = 0;
    std::string GdprSupportUrl, GdprPortalUrl, GdprPinUrl, KeshToken;
    void Describe(engine::JsonFields& fields);
};

struct GdprInfo {
    bool CanAuth = false, IsEnabled = false;
    int Status = 0;
    std::string PopupUrl;
    void Describe(engine::JsonFields& fields);
};

using DailyBonusAdmob = DailyBonusAdData;

// The daily bonus under the keys that the login's answer has for it.
struct DailyBonusWebInfo : DailyBonusParts {
    DailyBonusGrant::ChipsByDay TotalBonusEverday;
    std::optional<std::int64_t> BonusRate, TotalBonusAdmob, AdmobMinLevel;
    std::optional<DailyBonusAdmob> Admob;
    void Describe(engine::JsonFields& fields);
};

struct WebLoginResponse : WebResponse {
    std::string HashCode;    // the secret that opens the game server's socket
    std::string WebToken;
    std::optional<GameServer> GameServers;
    std::optional<std::int64_t> WelcomeBonus;
    Tessaro::UserInfo UserInfo;
    bool IsNewUser = false;
    Tessaro::VantorInfo VantorInfo;
    Tessaro::GdprInfo GdprInfo;
    std::optional<Tessaro::DailyBonusWebInfo> DailyBonusWebInfo;
    bool IsRateUsActive = false;
    void Describe(engine::JsonFields& fields);
};

}    // namespace Tessaro
