#include <gmock/gmock.h>

#include "engine/base/web_text.h"
#include "engine/storage/files.h"
#include "standin/store/purchase_token.h"
#include "standin/switches.h"
#include "tests/standin/web/web_call.h"
#include "tests/standin/world/world_fixture.h"

namespace tests {
namespace {

using standin::Account;
using standin::Currency;
using standin::LedgerEntry;
using standin::World;
using testing::ElementsAre;
using testing::IsEmpty;

struct StandinBackend : WorldTest {
    Json Buy(const Player& player, const standin::PaidOrder& order, const std::string& token) {
        const Json receipt{{"orderId", order.orderId},
                           {"packageName", order.packageName},
                           {"productId", order.productId},
                           {"purchaseToken", token}};
        return Post(player, "npe/mobile_callback.php", {{"json", receipt.dump()}})["status"];
    }
    Json Buy(const Player& player, const standin::PaidOrder& order) { return Buy(player, order, PurchaseToken(order)); }

    Json ClubOf(const Player& player) {
        const std::string uid = std::to_string(player.id);
        return Get(player, "loyalty/service.php",
                   {{"uid", uid}, {"time", "5"}, {"hash", Signed(uid + "5", "LoyaltySalt")}})["user_info"];
    }
    static void SkipDays(int days) {
        engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(days));
    }
};

TEST_F(StandinBackend, OnlyTheLastWebLoginOpensTheSocket) {
    Open();
    const Player older = LogIn(), player = LogIn(), other = LogIn("tablet");
    EXPECT_EQ(player.id, World::FirstGuest);
    EXPECT_EQ(older.id, player.id);
    EXPECT_NE(other.id, player.id);
    EXPECT_EQ(Get(older, "wheel"), 401);

    Person person(world->Game().Port(), player.id);
    EXPECT_EQ(person.SignIn(older.hash, "phone")["error_code"], 1);
    EXPECT_EQ(person.SignIn(other.hash, "tablet")["error_code"], 1);
    EXPECT_EQ(person.SignIn(player.hash, "tablet")["error_code"], 1);
    EXPECT_EQ(person.SignIn("", "phone")["error_code"], 1);
    EXPECT_EQ(person.SignIn(player.hash, "phone")["user"]["chips"], 100'000);
    EXPECT_THAT(world->Secrets(), testing::IsSupersetOf({older.hash, player.token}));

    ThrowSwitch(*world, "suspended");
    const Player suspended = LogIn();
    EXPECT_EQ(suspended.login["gdpr"]["current_status"], 2);
    EXPECT_EQ(person.SignIn(suspended.hash, "phone")["error_code"], 1);
}

TEST_F(StandinBackend, ChecksEverySignatureAndWhoseTokenItIs) {
    Open();
    const Player player = LogIn(), other = LogIn("tablet");
    const std::string uid = std::to_string(player.id);
    const struct {
        const char* path;
        bool isPost;
        std::string hash;
    } cases[] = {
        {"fraud_check.php", true, Signed(uid + "5", "FraudCheckSalt")},
        {"payment_info.php", false, Signed(uid, "PaymentInfoSalt", "5")},
        {"loyalty/service.php", false, Signed(uid + "5", "LoyaltySalt")},
        {"feedback", true, Signed(uid + "5", "FeedbackSalt")},
        {"profileReport.php", true, Signed(uid, "ReportSalt", "5")},
        {"gift/chip/collect", true, Signed("", "GiftByLinkSalt", uid + "e")},
    };
    for (const auto& each : cases) {
        const auto ask = [&](const Player& asker, const std::string& hash) {
            const Form form{{"uid", uid}, {"myUserId", uid}, {"time", "5"},
                            {"t", "5"},   {"eventId", "e"},  {"hash", hash}};
            return each.isPost ? Post(asker, each.path, form) : Get(asker, each.path, form);
        };
        EXPECT_THAT(ask(player, each.hash), testing::AllOf(testing::Ne(401), testing::Ne(403))) << each.path;
        EXPECT_EQ(ask(player, Signed(uid, "LoginSalt")), 403) << each.path;
        EXPECT_EQ(ask(other, each.hash), 403) << each.path;
        EXPECT_EQ(ask({}, each.hash), 401) << each.path;
    }
    EXPECT_EQ(Post({}, "mobile_login.php", {{"device_id", "d"}, {"hash", "x"}, {"login_type", "guest"}})["error"],
              "invalid_hash");
}

TEST_F(StandinBackend, EveryClaimPaysOnceAndIsPushed) {
    Open({});
    const Player player = LogIn(), inviter = LogIn("tablet");
    ThrowSwitch(*world, "invitee");
    const auto person = Connect(player);
    const std::string uid = std::to_string(player.id);
    const Json daily = Get(player, "dailybonus"), video = Get(player, "admob_ads.php");
    const struct {
        const char* path;
        Form form;
        std::int64_t chips;
    } cases[] = {
        {"dailybonus",
         {{"token", daily["token"]}, {"timestamp", daily["timestamp"].dump()}, {"total_bonus", "9999999"}},
         daily["total_bonus"]},
        {"admob_ads.php", {{"token", video["token"]}, {"timestamp", video["timestamp"].dump()}}, video["prize"]},
        {"partner/Dodov", {{"ticket", "Okey2026"}}, 20'000},
        {"invitation", {{"inviter_kesh", inviter.login["vantor"]["kesh"].dump()}}, 10'000},
        {"invitation/claim", {{"invitee_uid", "-1"}}, 25'000},
        {"gift/chip/collect",
         {{"uid", uid},
          {"eventId", "practice"},
          {"token", "practice-token"},
          {"hash", Signed("", "GiftByLinkSalt", uid + "practice")}},
         10'000},
    };
    std::int64_t chips = 100'000;
    for (const auto& each : cases) {
        Form forged = each.form;
        for (auto& [name, value] : forged)
            if (name != "uid") value += "0";
        Post(player, each.path, forged);
        EXPECT_EQ(world->AccountOf(player.id).chips, chips) << each.path;
        Post(player, each.path, each.form);
        Post(player, each.path, each.form);
        chips += each.chips;
        EXPECT_EQ(person->Await(1020, 1)["user"]["chips"], chips) << each.path;
    }
    EXPECT_EQ(world->Ledger().size(), std::size(cases));
    EXPECT_EQ(Get(inviter, "invitation")["unclaimed_rewards"].back()["uid"], uid);
}

TEST_F(StandinBackend, ACodeIsRefusedInThePlayersLanguage) {
    Open({});
    const Player player = LogIn();
    const auto person = Connect(player);
    const auto refusal = [&] { return Post(player, "partner/Dodov", {{"ticket", "no"}})["message"]; };
    EXPECT_EQ(refusal(), "Bu kod geçerli değil.");
    person->Say({{"command", 1042}, {"language", "en"}});
    person->Listen();
    EXPECT_EQ(refusal(), "This code isn't valid.");
}

TEST_F(StandinBackend, TheDailyBonusRunsOnFromDayToDayAndAVideoDoublesIt) {
    Open({});
    const Player player = LogIn();
    for (const auto& [daysLater, sequence] : {std::pair(0, 1), {1, 2}, {2, 1}}) {
        SkipDays(daysLater);
        const Json bonus = Get(player, "dailybonus");
        EXPECT_EQ(bonus["sequence"], sequence);
        Form claim{{"token", bonus["token"]}, {"timestamp", bonus["timestamp"].dump()}, {"is_ad_watched", "true"}};
        EXPECT_EQ(Post(player, "dailybonus", claim)["error"], "invalid_ad_token");
        claim.insert({{"ad_token", bonus["ad"]["token"]}, {"ad_timestamp", bonus["ad"]["timestamp"].dump()}});
        world->ChangeAccount(player.id, [](Account& account) {
            account.friends.insert(-1 - std::ssize(account.friends));    // who would raise a new offer
        });
        EXPECT_EQ(Post(player, "dailybonus", claim)["total_prize"], bonus["total_bonus_ad"]);
        EXPECT_EQ(Get(player, "dailybonus")["error"], "already_claimed");
    }
}

TEST_F(StandinBackend, DeliversWhatIsPaidOnceAlsoAfterARestart) {
    standin::WorldOptions options{.bookFile = folder / "accounts.json"};
    Open(options);
    Player player = LogIn();
    const standin::PaidOrder order{"1", "okey", "auto_campaign"};
    EXPECT_TRUE(Get(player, "npe/mobile_products.php").contains("AUTO_CAMPAIGN"));
    EXPECT_EQ(Buy(player, {"1", "okey", "chips_9"}, PurchaseToken(order)), 0);
    EXPECT_EQ(Buy(player, order), 1);
    EXPECT_THAT(world->Ledger(), ElementsAre(LedgerEntry{player.id, Currency::Money, -79'990'000, "purchase"},
                                             LedgerEntry{player.id, Currency::Chips, 450'000, "purchase"}));

    Open(options);
    EXPECT_EQ(Buy(LogIn("tablet"), order), 2);
    player = LogIn();
    EXPECT_EQ(world->AccountOf(player.id).chips, 550'000);
    EXPECT_FALSE(Get(player, "npe/mobile_products.php").contains("AUTO_CAMPAIGN"));
    EXPECT_THAT(world->Ledger(), IsEmpty());

    world.reset();
    const std::string emptied = folder / "emptied.json";    // by a power cut
    engine::files::Move(options.bookFile, emptied + ".flushed");
    engine::files::WriteText(emptied, "");
    Open({.bookFile = emptied});
    EXPECT_EQ(world->AccountOf(player.id).chips, 550'000);
    const std::string begun = folder / "begun.json";    // when the power was cut
    engine::files::WriteText(begun, "");
    EXPECT_NO_THROW(Open({.bookFile = begun}));

    world.reset();
    engine::files::WriteText(options.bookFile, "{\"accounts\":");
    EXPECT_THROW(Open(options), std::runtime_error);
    EXPECT_EQ(engine::files::ReadText(options.bookFile), "{\"accounts\":");
}

TEST_F(StandinBackend, TheClubTellsItsNewsOnceAndPaysAtTheEndOfTheMonth) {
    Open();
    const Player player = LogIn();
    Buy(player, {"1", "okey", "chips_7"});
    Json club = ClubOf(player);
    EXPECT_EQ(club["earn_bonus_info"], Json({{"chips", 4'500'000}, {"bonus", 1000}}));
    EXPECT_EQ(club["type_change_info"], Json({{"new_type", 13}, {"old_type", 0}}));
    EXPECT_EQ(ClubOf(player)["earn_bonus_info"], "");

    SkipDays(365);    // a year later he hears of the month in which he earned them
    club = ClubOf(player);
    EXPECT_EQ(club["last_month_prize_info"]["date"], Json({{"start", "01.01.2026"}, {"finish", "31.01.2026"}}));
    EXPECT_EQ(club["bonus"], 0);
    EXPECT_EQ(ClubOf(player)["last_month_prize_info"], "");
    EXPECT_THAT(world->Ledger("club"), ElementsAre(LedgerEntry{player.id, Currency::Chips, 250'000, "club"}));

    ThrowSwitch(*world, "end-of-month");
    EXPECT_EQ(ClubOf(player)["last_month_prize_info"]["date"],
              Json({{"start", "01.12.2026"}, {"finish", "31.12.2026"}}));
}

TEST_F(StandinBackend, ASpinIsPaidForAndWinsWhatItsSlotShows) {
    Open();
    const Player player = LogIn();
    const Json wheels = Get(player, "wheel"), state = Get(player, "wheel/user");
    EXPECT_EQ(state["checksum"], wheels["checksum"]);
    const auto buySuper = [&](const char* segment) {
        return Post(player, "wheel/purchase", {{"wheel_type", "SUPER"}, {"payment_type", "GEM"}, {"segment", segment}});
    };
    const Form free{{"wheel_type", "FREE"},
                    {"payment_type", "AD"},
                    {"segment", "0"},
                    {"ad_token", state["ad_data"]["token"]},
                    {"ad_timestamp", state["ad_data"]["timestamp"].dump()}};
    EXPECT_EQ(Post(player, "wheel/purchase", free)["error"], "");
    EXPECT_NE(Post(player, "wheel/purchase", free)["error"], "");
    EXPECT_EQ(buySuper("2")["error"], "not_enough_diamonds");
    EXPECT_EQ(buySuper("3")["error"], "invalid_wheel");
    ThrowSwitch(*world, "double-wheels");
    EXPECT_EQ(buySuper("0")["error"], "");
    EXPECT_EQ(world->AccountOf(player.id).diamonds, 50 - 15);
    Buy(player, {"1", "okey", wheels["super_wheels"][1]["product_id"]});

    const Json spins = Get(player, "wheel/user")["unclaimed_wheels"];
    ASSERT_EQ(spins.size(), 3u);
    for (const Json& spin : spins) {
        const Json& wheel = wheels[spin["type"] == 1 ? "super_wheels" : "free_wheels"][spin["segment"].get<int>()];
        const std::int64_t shown = wheel["slots"][spin["winning_index"].get<int>()]["prize_amount"];
        const Form claim{{"claim_id", spin["id"].dump()}, {"is_double", "true"}};
        EXPECT_EQ(Post(player, "wheel/claim", claim)["error"], "");
        EXPECT_EQ(Post(player, "wheel/claim", claim)["error"], "already_claimed");
        EXPECT_EQ(world->Ledger("wheel").back().amount, shown * (spin["type"] == 1 ? 2 : 1));
    }

    SkipDays(2);
    EXPECT_EQ(buySuper("0")["error"], "not_available");
    EXPECT_THAT(Get(player, "wheel/user")["super_wheel_start_date"].get<std::string>(),
                testing::StartsWith("2026-01-0"));
    EXPECT_GT(Get(player, "wheel/user")["super_wheel_start_date"], state["super_wheel_end_date"]);
}

TEST_F(StandinBackend, TheDeploymentLeadsToPicturesAndToTheExperimentsFile) {
    Open({});
    const Player player = LogIn();
    auto deployment = world->Deployment();
    const auto picture = [&](const std::string& id) {
        const std::string query =
            engine::EncodeForm({{"width", "128"}, {"access_token", deployment["FacebookAppToken"]}});
        return WebCall{"GET", deployment["PictureUrl"] + "/" + id + "/picture?" + query}.Finish();
    };
    EXPECT_THAT(picture("100002").Text(), testing::HasSubstr("PNG"));
    EXPECT_EQ(picture("-1001").Status(), 404);

    const Json& kit = player.login["vantor"];
    const Json query{{"kesh", kit["kesh"].dump()}, {"assignments", {{{"experiment", "fortune_wheel_experiment"}}}}};
    const WebCall call{"POST",
                       deployment["ServicesBaseUrl"] + "optimize/v3/assignments",
                       query.dump(),
                       {{"Content-Type", "application/json"},
                        {"app-id", deployment["ProdVantorAppId"]},
                        {"client-id", "3"},
                        {"network-id", "48"},
                        {"Authorization", "token " + kit["keshtoken"].get<std::string>()}}};
    EXPECT_THAT(call.Finish().Text(), testing::HasSubstr(R"("IsActive":"true")"));
}

}    // namespace
}    // namespace tests
