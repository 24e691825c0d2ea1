/*
 * Registers no services, so the list of placeholders is empty.
 */
#include "standin/game_services.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator&) {}

}    // namespace standin
