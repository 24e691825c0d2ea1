#pragma once
#include <memory>
#include <string>

#include "engine/ui/view_samples.h"
#include "payments/models/PurchasableItem.h"
#include "social/models/LoyaltyType.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

// The data with which `./play --view NAME` shows views that code fills.
void AddSamples(engine::ViewSamples& samples);

std::string InEither(const char* turkish, const char* english);    // what a server would send in the player's language

// A product with its price in lira, as the phone's store tells it.
std::shared_ptr<Vantor::Payments::IAP::PurchasableItem> PricedByStore(const std::string& productId,
                                                                      const engine::Decimal& lira);

TablePlayerPtr SamplePlayer(std::int64_t id, const char* name, std::int64_t chips, int level,
                            LoyaltyType loyalty = LoyaltyType::Plus, const char* reward = "");

// The parts of AddSamples, one for each file of this folder.
void AddFriendsSamples(engine::ViewSamples& samples);
void AddBoardAndClubSamples(engine::ViewSamples& samples);
void AddHomeSamples(engine::ViewSamples& samples);
void AddLobbySamples(engine::ViewSamples& samples);
void AddLoginSamples(engine::ViewSamples& samples);
void AddOfferSamples(engine::ViewSamples& samples);
void AddSeatAndChatSamples(engine::ViewSamples& samples);
void AddSettingsSamples(engine::ViewSamples& samples);
void AddShellSamples(engine::ViewSamples& samples);
void AddStoreSamples(engine::ViewSamples& samples);
void AddStoreScreenSamples(engine::ViewSamples& samples);
void AddTableSamples(engine::ViewSamples& samples);
void AddTableScreenSamples(engine::ViewSamples& samples);
void AddWheelSamples(engine::ViewSamples& samples);
void AddTournamentSamples(engine::ViewSamples& samples);

}    // namespace Tessaro
