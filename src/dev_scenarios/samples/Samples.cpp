#include "dev_scenarios/samples/Samples.h"

#include "engine/texts/texts.h"

namespace Tessaro {

std::string InEither(const char* turkish, const char* english) {
    return engine::texts.Language() == "tr" ? turkish : english;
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
