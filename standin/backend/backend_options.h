#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "standin/backend/products.h"

namespace standin {

struct GameServerAddress {
    std::string host = "127.0.0.1";
    int port = 0;
    std::string secret = {};    // handed out in place of each login's own hash, unless empty
};

struct Campaigns {
    static constexpr int FreshUsers = 3;    // the client shows this group another title

    // Each of these offers ends for the player who buys from it, but for `subPackage`.
    bool autoCampaign = true, chipOffer = false;
    bool almostFree = true;     // only for a client whose experiment asks for it
    bool subPackage = false;    // every package of chips holds twice as many
    int group = FreshUsers;
    std::int64_t countdown = 3600;    // seconds
};

struct Videos {
    int perDay = 5;    // for the home screen's button
    int prize = 2500;
    int cooldown = 120;    // seconds
};

struct Interstitials {
    int mostViews = 3, everyGames = 2, fromLevel = 1;
};

struct Wheels {
    int freeSpinsPerDay = 3;
    bool hasSuperWheels = true, isDouble = false;
    // The super wheels' window, in seconds from the backend's start. After each pause it opens again.
    std::int64_t opensAfter = 0, staysOpen = 2 * 86'400, pause = 86'400;
    int prizeFactor = 1;    // another factor gives other prizes, and so another checksum
};

struct GiftLink {
    std::string token;
    std::int64_t chips = 0;
    bool isOver = false;
};

// What the backend offers. All of it can be changed while it runs.
struct BackendOptions {
    static constexpr auto WelcomeEvent = "welcome", RepublicDayEvent = "october29";    // keys of `giftLinks`

    GameServerAddress gameServer = {};
    bool requiresUpdate = false, asksForRating = true;

    bool hasDailyBonus = true, hasDailyBonusVideo = true;
    Wheels wheels = {};
    Videos videos = {};
    std::optional<Interstitials> interstitials = {};
    bool hasChipWall = true, hasDiamondWall = true;

    std::vector<Product> products = AllProducts();
    Campaigns campaigns = {};
    std::string fraudAnswer = "1";    // "0": a warning; 60 and more: seconds to wait

    bool announcesUpdate = false, announcesWelcome = false, announcesRepublicDay = false;
    std::map<std::string, GiftLink> giftLinks = {    // by event id
        {WelcomeEvent, {"welcome-token", 15'000}},
        {RepublicDayEvent, {"october29-token", 29'000}},
        {"practice", {"practice-token", 10'000}}};
    // By partner, each code with its chips. A partner without codes has no campaign.
    std::map<std::string, std::map<std::string, std::int64_t>> partnerCodes = {{"Dodov", {{"OKEY2026", 20'000}}},
                                                                               {"Vidozove", {{"KEYIF", 10'000}}}};
    std::int64_t inviteeReward = 10'000, inviterReward = 25'000;
};

}    // namespace standin
