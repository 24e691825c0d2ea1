#include "dev_scenarios/samples/Samples.h"

namespace Tessaro {

void AddSamples(engine::ViewSamples& samples) {
    AddSeatAndChatSamples(samples);
    AddSettingsSamples(samples);
    AddShellSamples(samples);
    AddStoreSamples(samples);
    AddTableSamples(samples);
    AddTableScreenSamples(samples);
}

}    // namespace Tessaro
