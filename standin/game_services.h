#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro { class TimeBonusModel; }

namespace standin {

std::shared_ptr<Tessaro::TimeBonusModel> MakeTimeBonus();    // with all its stages

// Stands in for the services that the start and the contexts call and that aren't built yet. Call it before the others
// are registered. Whoever builds one takes its line out.
void RegisterGameServices(Tessaro::MasterServiceLocator& masterLocator);

}  // namespace standin
