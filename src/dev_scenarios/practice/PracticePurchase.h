#pragma once
#include "standin/store/google_play.h"

namespace dev_scenarios {

// From now on a person decides each purchase of the stand-in store, on a sheet above everything else.
void AskOnPracticeSheet(standin::GooglePlay& store);

}    // namespace dev_scenarios
