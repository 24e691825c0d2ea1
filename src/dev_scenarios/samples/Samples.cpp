#include "dev_scenarios/samples/Samples.h"

#include "engine/base/format.h"
#include "engine/texts/texts.h"

namespace Tessaro {

std::string InEither(const char* turkish, const char* english) {
    return engine::texts.Language() == "tr" ? turkish : english;
}

std::shared_ptr<Vantor::Payments::IAP::PurchasableItem> PricedByStore(const std::string& productId,
                                                                      const engine::Decimal& lira) {
    const auto item = std::make_shared<Vantor::Payments::IAP::PurchasableItem>(productId);
    item->PriceAmount = lira;
    item->DisplayPrice = engine::Format(engine::Culture::Current(), "₺{0:N2}", lira);
    item->Currency = "TRY";
    return item;
}

TablePlayerPtr SamplePlayer(std::int64_t id, const char* name, std::int64_t chips, int level, LoyaltyType loyalty,
                            const char* reward) {
    auto player = std::make_shared<TablePlayer>();
    player->UserId = id;
    player->UserName = name;
    player->Chips = chips;
    player->Level = level;
    player->Loyalty = static_cast<int>(loyalty);
    player->LoyaltyVisibility = true;
    player->LeaderboardReward = reward;
    return player;
}

void AddSamples(engine::ViewSamples& samples) {
    AddFriendsSamples(samples);
    AddBoardAndClubSamples(samples);
    AddHomeSamples(samples);
    AddLobbySamples(samples);
    AddLoginSamples(samples);
    AddOfferSamples(samples);
    AddSeatAndChatSamples(samples);
    AddSettingsSamples(samples);
    AddShellSamples(samples);
    AddStoreSamples(samples);
    AddStoreScreenSamples(samples);
    AddTableSamples(samples);
    AddTableScreenSamples(samples);
    AddWheelSamples(samples);
    AddTournamentSamples(samples);
}

}    // namespace Tessaro
