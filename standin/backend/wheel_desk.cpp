#include <fmt/chrono.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/clock.h"
#include "standin/backend/office.h"
#include "standin/wire/digests.h"

namespace standin {
namespace {

enum PriceType { ByVideo = 0, ByDiamonds = 1, ByMoney = 2 };

struct Segment {
    std::int64_t fromChips, toChips;    // -1: no end
    std::int64_t freeUnit, superUnit;
    int diamonds;    // that a super spin costs
};
constexpr Segment Segments[] = {
    {0, 499'999, 500, 10'000, 15}, {500'000, 4'999'999, 2000, 40'000, 50}, {5'000'000, -1, 10'000, 120'000, 120}};
constexpr int SegmentCount = std::size(Segments);

constexpr int UnitsBySlot[] = {50, 2, 8, 20, 3, 6, 15, 1, 10, 25, 4, 7, 12, 2, 5};
constexpr int SlotCount = std::size(UnitsBySlot);
constexpr int DiamondSlots[] = {4, 11};    // slots of free wheels that pay a diamond for each unit

struct Prize {
    Currency currency;
    std::int64_t amount;
};

Prize PrizeOf(const Wheels& wheels, bool isSuper, int segment, int slot) {
    const int units = UnitsBySlot[slot] * wheels.prizeFactor;
    if (!isSuper && std::ranges::count(DiamondSlots, slot)) return {Currency::Diamonds, units};
    return {Currency::Chips, units * (isSuper ? Segments[segment].superUnit : Segments[segment].freeUnit)};
}

Json WheelRecord(const BackendOptions& options, bool isSuper, int segment) {
    const auto price = [](PriceType type, double amount) {
        return Json{{"price_type", type}, {"price_amount", amount}};
    };
    Json wheel{{"segment", segment},
               {"min_user_chips", Segments[segment].fromChips},
               {"max_user_chips", Segments[segment].toChips},
               {"price", Json::array({isSuper ? price(ByDiamonds, Segments[segment].diamonds) : price(ByVideo, 1)})},
               {"product_id", ""}};
    for (int slot = 0; slot < SlotCount; ++slot) {
        const Prize prize = PrizeOf(options.wheels, isSuper, segment, slot);
        wheel["slots"].push_back({{"index", slot}, {"prize_amount", prize.amount}, {"prize_type", prize.currency}});
    }
    for (const Product& product : options.products) {
        if (!isSuper || product.shelf != Shelf::Wheels || product.amount != segment) continue;
        wheel["product_id"] = product.id;
        wheel["price"].insert(wheel["price"].begin(), price(ByMoney, static_cast<double>(product.priceMicros) / 1e6));
    }
    return wheel;
}

Json AllWheels(const BackendOptions& options) {
    Json wheels;
    for (int segment = 0; segment < SegmentCount; ++segment) {
        wheels["free_wheels"].push_back(WheelRecord(options, /*isSuper=*/false, segment));
        wheels["super_wheels"].push_back(WheelRecord(options, /*isSuper=*/true, segment));
    }
    const std::string checksum = Md5Hex(wheels.dump());
    wheels["checksum"] = checksum;
    return wheels;
}

struct Window {
    std::int64_t opens, closes;    // Unix seconds
    bool IsOpen() const { return opens <= engine::clock.UnixSeconds(); }
};

// The window that is open, or else the next one. If it named one that is over, clients would keep asking.
Window SuperWheelWindow(const Office& office) {
    constexpr std::int64_t farOff = 20 * 86'400;
    const Wheels& wheels = office.options.wheels;
    const std::int64_t now = engine::clock.UnixSeconds(),
                       round = std::max<std::int64_t>(1, wheels.staysOpen + wheels.pause);
    std::int64_t opens = wheels.hasSuperWheels ? office.openedAt + wheels.opensAfter : now + farOff;
    if (const std::int64_t over = now - (opens + wheels.staysOpen); over >= 0) opens += (over / round + 1) * round;
    return {opens, opens + wheels.staysOpen};
}

std::string TurkishTime(std::int64_t unixSeconds) {
    constexpr std::int64_t aheadOfUtc = 3 * 3600;
    return fmt::format("{:%Y-%m-%dT%H:%M:%S}", fmt::gmtime(static_cast<std::time_t>(unixSeconds + aheadOfUtc)));
}

bool HasFreeSpin(const Office& office, const Account& account) {
    return account.freeSpins.UsedToday() < office.options.wheels.freeSpinsPerDay;
}

WebAnswer WheelRefusal(const char* error) { return WebAnswer::Of({{"error", error}}); }

WebAnswer WheelDefinitions(Office& office, const WebRequest&, Account&) {
    return WebAnswer::Of(AllWheels(office.options));
}

WebAnswer WheelState(Office& office, const WebRequest&, Account& account) {
    const Window window = SuperWheelWindow(office);
    const std::int64_t now = engine::clock.UnixSeconds();
    Json state{{"super_wheel_start_date", TurkishTime(window.opens)},
               {"super_wheel_end_date", TurkishTime(window.closes)},
               {"checksum", AllWheels(office.options)["checksum"]},
               {"wheel_purchase_count", account.spinsBought},
               {"campaign_join_count", account.superSpinsBought},
               {"unclaimed_wheels", Json::array()},
               {"active_segments", Json::array()},
               {"is_double", office.options.wheels.isDouble},
               {"error", ""}};
    for (int segment = 0; segment < SegmentCount; ++segment) state["active_segments"].push_back(segment);
    for (const Spin& spin : account.spins)
        state["unclaimed_wheels"].push_back({{"id", spin.id},
                                             {"segment", spin.segment},
                                             {"winning_index", spin.slot},
                                             {"type", spin.isSuper ? 1 : 0},
                                             {"is_double", spin.isDouble}});
    if (HasFreeSpin(office, account))
        state["ad_data"] = {{"token", office.Grant(account, "wheel", account.freeSpins.usedEver, now)},
                            {"timestamp", now}};
    return WebAnswer::Of(state);
}

// Both payments return the reason when they are refused, else null.
const char* PayWithVideo(Office& office, const WebRequest& request, Account& account) {
    const std::int64_t time = request.Number("ad_timestamp").value_or(0);
    if (request.Value("ad_token") != office.Grant(account, "wheel", account.freeSpins.usedEver, time))
        return "invalid_token";
    if (!HasFreeSpin(office, account)) return "no_more_today";
    account.freeSpins.Use();
    return nullptr;
}

const char* PayWithDiamonds(Office& office, Account& account, int price) {
    if (!SuperWheelWindow(office).IsOpen()) return "not_available";
    if (account.diamonds < price) return "not_enough_diamonds";
    office.Credit(account, Currency::Diamonds, -price, "wheel");
    return nullptr;
}

WebAnswer BuySpin(Office& office, const WebRequest& request, Account& account) {
    const std::string kind = request.Value("wheel_type") + " " + request.Value("payment_type");
    const std::int64_t segment = request.Number("segment").value_or(-1);
    const bool isSuper = kind == "SUPER GEM";
    if ((!isSuper && kind != "FREE AD") || segment < 0 || segment >= SegmentCount) return WheelRefusal("invalid_wheel");
    if (const char* const refusal = isSuper ? PayWithDiamonds(office, account, Segments[segment].diamonds)
                                            : PayWithVideo(office, request, account))
        return WheelRefusal(refusal);
    AddSpin(office, account, isSuper, static_cast<int>(segment));
    return WebAnswer::Of({{"wheel_type", isSuper ? 1 : 0}, {"segment", segment}, {"error", ""}});
}

// Whether the prize is doubled was settled when the spin was bought.
WebAnswer ClaimSpin(Office& office, const WebRequest& request, Account& account) {
    const std::int64_t id = request.Number("claim_id").value_or(0);
    const auto spin = std::ranges::find(account.spins, id, &Spin::id);
    if (spin == account.spins.end())
        return WheelRefusal(id > 0 && id <= account.spinsBought ? "already_claimed" : "unknown_spin");
    Prize prize = PrizeOf(office.options.wheels, spin->isSuper, std::clamp(spin->segment, 0, SegmentCount - 1),
                          std::clamp(spin->slot, 0, SlotCount - 1));
    if (spin->isDouble) prize.amount *= 2;
    account.spins.erase(spin);
    office.Credit(account, prize.currency, prize.amount, "wheel");
    return WebAnswer::Of({{"prize_amount", prize.amount}, {"prize_type", prize.currency}, {"error", ""}});
}

}    // namespace

void AddSpin(Office& office, Account& account, bool isSuper, int segment) {
    account.superSpinsBought += isSuper;
    account.spins.push_back({.id = ++account.spinsBought,
                             .isSuper = isSuper,
                             .segment = segment,
                             .slot = static_cast<int>(office.random() % SlotCount),
                             .isDouble = office.options.wheels.isDouble});
}

void OpenWheelDesk(Office& office) {
    office.Route("GET", "wheel", WheelDefinitions);
    office.Route("GET", "wheel/user", WheelState);
    office.Route("POST", "wheel/purchase", BuySpin);
    office.Route("POST", "wheel/claim", ClaimSpin);
}

}    // namespace standin
