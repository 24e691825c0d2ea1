/*
 * Answers the backend's requests about rewarded videos, interstitial rules and the offer wall. A
 * video is paid in two steps: VideoGrant hands out a token, and PayForVideo accepts it for the
 * serial that is then current. Offer wall rewards also take two: RewardOffer adds them to amounts
 * waiting in the account, and OfferWallStatus posts those to the balance when the client asks.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/clock.h"
#include "standin/backend/office.h"

namespace standin {
namespace {

// The token is bound to the count of videos used and to the timestamp, which the client must send
// back with it. With the last video at 1000, a cooldown of 60 and now at 1030, waiting_time is 30;
// from 1060 on it is 0.
WebAnswer VideoGrant(Office& office, const WebRequest&, Account& account) {
    const Videos& videos = office.options.videos;
    const VideoAllowance& allowance = account.homeVideos;
    const std::int64_t now = engine::clock.UnixSeconds();
    return WebAnswer::Of({{"id", std::to_string(allowance.usedEver + 1)},
                          {"remaining", std::max(0, videos.perDay - allowance.UsedToday())},
                          {"token", office.Grant(account, "video", allowance.usedEver, now)},
                          {"timestamp", now},
                          {"prize", videos.prize},
                          {"waiting_time", std::max<std::int64_t>(0, allowance.lastAt + videos.cooldown - now)}});
}

WebAnswer PayForVideo(Office& office, const WebRequest& request, Account& account) {
    const auto refusal = [](const char* error) { return WebAnswer::Of({{"STATUS", 0}, {"ERROR", error}}); };
    const auto isGrant = [&](int serial) {
        return request.Value("token") ==
               office.Grant(account, "video", serial, request.Number("timestamp").value_or(0));
    };
    const Videos& videos = office.options.videos;
    VideoAllowance& allowance = account.homeVideos;
    // The previous serial is tried first, so that a repeated claim is told apart from a token that
    // never fitted.
    if (isGrant(allowance.usedEver - 1)) return refusal("already_claimed");
    if (!isGrant(allowance.usedEver)) return refusal("invalid_token");
    if (allowance.UsedToday() >= videos.perDay) return refusal("no_more_today");
    allowance.Use();
    office.Credit(account, Currency::Chips, videos.prize, "video");
    return WebAnswer::Of({{"STATUS", 1}, {"CHIPS", videos.prize}, {"ERROR", ""}});
}

WebAnswer InterstitialRules(Office& office, const WebRequest&, Account&) {
    Json ads = Json::array();
    // Without rules the list of ads stays empty, and the answer is still well formed.
    if (const auto& rules = office.options.interstitials) {
        const Json level{{"value", rules->fromLevel}, {"field", "level"}, {"relation", ">="}};
        ads.push_back(
            {{"type", "interstitial_lobby"},
             {"config", {{"max_view_count", rules->mostViews}, {"view_frequency_by_game", rules->everyGames}}},
             {"rules", Json::array({level})}});
    }
    return WebAnswer::Of({{"ads", ads}});
}

// Called by the offer wall's own server, which knows the player by his id in the kit.
WebAnswer RewardOffer(Office& office, const WebRequest& request) {
    const std::string user = request.Value("user"), chips = request.Value("chips"),
                      diamonds = request.Value("diamonds");
    // The signature is checked over the texts as received, before they are read as numbers.
    if (!Office::IsSigned(request, user + "/" + chips + "/" + diamonds + "/" + office.Salt("TapJoySdkKey")))
        return Office::WrongSignature();
    // A user that isn't a whole number is looked up as 0.
    Account* const account = office.book.FindByKesh(WholeNumber(user).value_or(0));
    if (!account) return WebAnswer::Text(404, "No such player");
    account->offerWallChips += WholeNumber(chips).value_or(0);
    account->offerWallDiamonds += WholeNumber(diamonds).value_or(0);
    return {};
}

// Nothing is pushed: a client asks for its balance when the player has read the popup.
WebAnswer OfferWallStatus(Office& office, const WebRequest&, Account& account) {
    // Posts a waiting amount and resets it, so it is paid once: with 5000 waiting, the first
    // request posts and returns 5000, the next posts nothing and returns 0.
    const auto pay = [&](Currency currency, std::int64_t& earned) {
        if (earned) office.book.Post(account, currency, earned, "offer-wall");
        return std::exchange(earned, 0);
    };
    const std::int64_t chips = pay(Currency::Chips, account.offerWallChips);
    const std::int64_t diamonds = pay(Currency::Diamonds, account.offerWallDiamonds);
    // Diamonds are called "ticket" in this answer.
    return WebAnswer::Of({{"status", {{"chip", office.options.hasChipWall}, {"ticket", office.options.hasDiamondWall}}},
                          {"reward", {{"chip", chips}, {"ticket", diamonds}}}});
}

}    // namespace

void OpenAdsDesk(Office& office) {
    office.Route("GET", "admob_ads.php", VideoGrant);
    office.Route("POST", "admob_ads.php", PayForVideo);
    office.Route("GET", "ad/interstitial", InterstitialRules);
    // This handler takes no account, since the caller is a server and names the player in the
    // form.
    office.Route("POST", "tapjoy/reward", RewardOffer);
    office.Route("GET", "tapjoy/status", OfferWallStatus);
}

}    // namespace standin
