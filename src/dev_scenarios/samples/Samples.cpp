#include "dev_scenarios/samples/Samples.h"

namespace Tessaro {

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
