/*
 * Reads the gift and achievement catalogues from JSON and answers lookups in them. Each list is a
 * function-local static, so it is parsed once, at the first call, and stays in memory until the
 * program ends. A missing key or a wrong type throws out of that first call, and the next call
 * tries again.
 */
#include "standin/game_server/catalogues.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/storage/files.h"
#include "standin/wire/json.h"

namespace standin {
namespace {

Json ReadCatalogue(const std::string& name) {
    return Json::parse(engine::files::ReadText("assets/data/" + name + ".json"));
}

std::vector<Gift> ReadGifts() {
    constexpr int lasting = 6, emotions = 7;
    std::vector<Gift> gifts;
    for (const char* name : {"gifts_tr", "Ramazan_gifts", "WinterTheme_gifts"})
        for (const Json& gift : ReadCatalogue(name))
            gifts.push_back({.id = gift.at("id"),
                             .price = gift.at("price"),
                             .isEmotion = gift.at("category") == emotions,
                             .isLasting = gift.at("category") == lasting});
    return gifts;
}

std::vector<Achievement> ReadAchievements() {
    std::vector<Achievement> achievements;
    for (const Json& entry : ReadCatalogue("achievements_tr"))
        achievements.push_back({.id = entry.at("id"), .limit = entry.at("limit"), .reward = entry.at("reward")});
    return achievements;
}

}    // namespace

// The pointer stays valid, since the list is never changed after it is read. An unknown id gives
// null.
const Gift* FindGift(int id) {
    static const std::vector<Gift> gifts = ReadGifts();
    const auto gift = std::ranges::find(gifts, id, &Gift::id);
    return gift == gifts.end() ? nullptr : &*gift;
}

// An id is 100 times the tier, plus the number of the deed.
int Achievement::ProgressOf(const Account& account) const {
    const Statistics& done = account.statistics;
    // The position in this array is the deed's number, so the order must match the ids in the
    // catalogue.
    const int byDeed[] = {0,
                          done.games,
                          done.wins,
                          done.pots,
                          done.okeyFinishes,
                          done.pairFinishes,
                          done.silverCrowns + done.goldCrowns,
                          done.giftsSent,
                          static_cast<int>(account.friends.size())};
    // Id 305 is tier 3 of deed 5, which is pairFinishes. The tiers of a deed share one count and
    // differ only in their limits.
    const std::size_t deed = id % 100;
    // A deed beyond the array counts as 0 rather than reading past its end.
    return deed < std::size(byDeed) ? byDeed[deed] : 0;
}

const std::vector<Achievement>& AllAchievements() {
    static const std::vector<Achievement> achievements = ReadAchievements();
    return achievements;
}

}    // namespace standin
