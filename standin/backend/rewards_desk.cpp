/*
 * Gives chips for gift links, partner codes and invitations, and lists the richest players. Each
 * claim is marked as taken before `Office::Credit` pays it, so a repeat gets nothing. The marks
 * differ: a gift is noted on the account, a code in the book, and an invitation by a flag on the
 * invitee and an entry in the inviter's list. `Announcements` hands out the event ids and tokens
 * that `CollectGift` expects back.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/text.h"
#include "standin/backend/office.h"

namespace standin {
namespace {

// Sent to the client as plain numbers in `won`, so the values must stay.
enum GiftOutcome { GiftWon = 1, GiftTakenBefore = 2, GiftOver = 3 };

// Collecting and announcing must build the same key, or a gift already taken would be announced
// again.
std::string GiftKey(const std::string& event) { return "gift " + event; }

WebAnswer CollectGift(Office& office, const WebRequest& request, Account& account) {
    const std::string event = request.Value("eventId");
    // Here the salt comes first, unlike at the club and login desks.
    if (!Office::IsSigned(request, office.Salt("GiftByLinkSalt") + request.Value("uid") + event))
        return Office::WrongSignature();
    const auto link = office.options.giftLinks.find(event);
    const bool isKnown = link != office.options.giftLinks.end() && link->second.token == request.Value("token");
    // Also the answer for an unknown event or a wrong token.
    GiftOutcome outcome = GiftOver;
    // The insertion tests and marks in one step: it succeeds only the first time for this account.
    if (isKnown && !link->second.isOver)
        outcome = account.taken.insert(GiftKey(event)).second ? GiftWon : GiftTakenBefore;
    if (outcome == GiftWon) office.Credit(account, Currency::Chips, link->second.chips, "gift-link");
    // Counted after the insertion, so a player who has just won is included.
    const auto hasTaken = [&](const auto& entry) { return entry.second.taken.contains(GiftKey(event)); };
    return WebAnswer::Of({{"status", outcome == GiftWon ? 1 : 0},
                          {"prize", isKnown ? link->second.chips : 0},
                          {"won", outcome},
                          {"userCount", std::ranges::count_if(office.book.Accounts(), hasTaken)},
                          {"message", ""}});
}

WebAnswer Announcements(Office& office, const WebRequest&, Account& account) {
    const BackendOptions& options = office.options;
    Json announcements = Json::array();
    // Leaves out a gift that isn't in the options or that this player has already taken.
    const auto announceGift = [&](const char* type, const std::string& event, const Json& messages) {
        const auto link = options.giftLinks.find(event);
        if (link == options.giftLinks.end() || account.taken.contains(GiftKey(event))) return;
        announcements.push_back({{"type", type},
                                 {"messages", messages},
                                 {"eventId", event},
                                 {"token", link->second.token},
                                 {"rewardAmount", link->second.chips}});
    };
    if (options.announcesUpdate)
        announcements.push_back({{"type", "UPDATE_AVAILABLE"},
                                 {"messages", {{"tr", "Yeni sürüm hazır."}, {"en", "A new version is ready."}}},
                                 {"newVersion", "99.0.0"}});
    if (options.announcesWelcome)
        announceGift("WELCOME_TO_NEW_VERSION", BackendOptions::WelcomeEvent,
                     {{"tr", "Yeni sürüme hoş geldin! Bu çipler bizden."},
                      {"en", "Welcome to the new version! These chips are on us."}});
    if (options.announcesRepublicDay)
        announceGift("OCTOBER_29", BackendOptions::RepublicDayEvent,
                     {{"tr", "Cumhuriyet Bayramı kutlu olsun!"}, {"en", "Happy Republic Day!"}});
    return WebAnswer::Of({{"announcements", announcements}});
}

WebAnswer Partners(Office& office, const WebRequest&, Account&) {
    Json partners = Json::array();
    // The target is the path that `RedeemPartnerCode` serves, which reads the partner's name back
    // from its last segment.
    for (const auto& [partner, codes] : office.options.partnerCodes)
        if (!codes.empty()) partners.push_back({{"partner", partner}, {"target_url", "partner/" + partner}});
    return WebAnswer::Of({{"partners", partners}});
}

// The client shows `message` as it is.
WebAnswer RedeemPartnerCode(Office& office, const WebRequest& request, Account& account) {
    const auto answer = [&](bool isAccepted, const std::string& turkish, const std::string& english) {
        return WebAnswer::Of(
            {{"status", isAccepted ? 1 : 0}, {"message", account.language == "tr" ? turkish : english}});
    };
    // The ticket is put in capitals, so "okey2026" finds OKEY2026. A code written with small
    // letters in the options would match no ticket.
    const std::string partner = request.Segments().back(), code = engine::ToUpper(request.Value("ticket"));
    const auto codes = office.options.partnerCodes.find(partner);
    if (codes == office.options.partnerCodes.end() || !codes->second.contains(code))
        return answer(/*isAccepted=*/false, "Bu kod geçerli değil.", "This code isn't valid.");
    // The key, such as "code Dodov OKEY2026", names no player, so a code works once for everybody
    // together. It is spent only after it has proved valid, so a mistyped one leaves no mark.
    if (!office.book.Spend("code " + partner + " " + code))
        return answer(/*isAccepted=*/false, "Bu kod daha önce kullanılmış.", "This code has been used before.");
    const std::int64_t chips = codes->second.at(code);
    office.Credit(account, Currency::Chips, chips, "partner-code");
    return answer(/*isAccepted=*/true, "Tebrikler! " + std::to_string(chips) + " çip kazandın.",
                  "Congratulations! You won " + std::to_string(chips) + " chips.");
}

WebAnswer InvitationRewards(Office&, const WebRequest&, Account& account) {
    Json rewards = Json::array();
    for (const Invitee& invitee : account.invitees)
        rewards.push_back({{"uid", std::to_string(invitee.id)},
                           {"name", invitee.name},
                           {"level", invitee.level},
                           {"chip", invitee.reward}});
    return WebAnswer::Of({{"unclaimed_rewards", rewards}});
}

WebAnswer NoAward(const char* error) { return WebAnswer::Of({{"award", 0}, {"error", error}}); }

WebAnswer AcceptInvitation(Office& office, const WebRequest& request, Account& account) {
    // The invitee is paid at once, while the inviter only gets an entry to claim later through
    // `ClaimInvitationReward`.
    Account* const inviter = office.book.FindByKesh(request.Number("inviter_kesh").value_or(0));
    // Checked before the flag is set, so a wrong number or the player's own doesn't use up the
    // single chance.
    if (!inviter || inviter == &account) return NoAward("unknown_inviter");
    if (std::exchange(account.wasInvited, true)) return NoAward("already_claimed");
    // The reward is written into the entry, so a later change of the options doesn't alter what
    // this inviter is owed.
    inviter->invitees.push_back({account.id, account.name, account.level, office.options.inviterReward});
    office.Credit(account, Currency::Chips, office.options.inviteeReward, "invitation");
    return WebAnswer::Of({{"award", office.options.inviteeReward}, {"error", ""}});
}

WebAnswer ClaimInvitationReward(Office& office, const WebRequest& request, Account& account) {
    const auto invitee = std::ranges::find(account.invitees, request.Number("invitee_uid").value_or(0), &Invitee::id);
    // Claimed entries are erased without a trace, so an invitee who was never there gets the same
    // error.
    if (invitee == account.invitees.end()) return NoAward("already_claimed");
    // Copied first, because erasing the entry invalidates the iterator.
    const std::int64_t reward = invitee->reward;
    account.invitees.erase(invitee);
    office.Credit(account, Currency::Chips, reward, "invitation");
    return WebAnswer::Of({{"award", reward}});
}

// A request with a room is for the day's board; the week's winnings stand in for the day's.
WebAnswer Top25(Office& office, const WebRequest& request, Account&) {
    constexpr std::size_t places = 25;
    const bool isDaily = !request.Value("room").empty();
    std::vector<std::pair<std::int64_t, const Account*>> scores;
    for (const auto& [id, account] : office.book.Accounts())
        scores.emplace_back(isDaily ? account.ScoresOf(Week()).chips : account.chips, &account);
    // Compares the chips alone, so players with equal scores keep the book's order.
    std::ranges::stable_sort(scores, std::greater(), [](const auto& score) { return score.first; });
    // Without the minimum, a book of fewer than 25 accounts would be padded with null accounts,
    // which the loop below dereferences.
    scores.resize(std::min(scores.size(), places));
    Json rows = Json::array();
    // The rank is the number of rows so far plus one, so equal scores still get different ranks.
    for (const auto& [chips, account] : scores)
        rows.push_back({{"userName", account->name},
                        {"rank", rows.size() + 1},
                        {"userId", account->id},
                        {"chips", chips},
                        {"level", account->level},
                        {"visibility", account->showsTier},
                        {"status", account->club.tier}});
    // The day's board is an object around the list, the general one the bare list.
    return WebAnswer::Of(isDaily ? Json{{"userList", rows}, {"time", 0.0}} : rows);
}

}    // namespace

// All of these handlers take an account, so each request needs a web token. The GET ones change
// nothing, so they need no save.
void OpenRewardsDesk(Office& office) {
    office.Route("POST", "gift/chip/collect", CollectGift);
    office.Route("GET", "announcement", Announcements);
    office.Route("GET", "get_partner_event_data.php", Partners);
    office.Route("POST", "partner/*", RedeemPartnerCode);
    office.Route("GET", "invitation", InvitationRewards);
    office.Route("POST", "invitation", AcceptInvitation);
    office.Route("POST", "invitation/claim", ClaimInvitationReward);
    office.Route("GET", "top25Chips.php", Top25);
}

}    // namespace standin
