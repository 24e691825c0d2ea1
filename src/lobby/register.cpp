#include "lobby/register.h"

#include "lobby/info_bar/InfoBarView.h"

namespace Tessaro {

void RegisterLobby(engine::ComponentCatalogue& catalogue) { catalogue.Add<InfoBarView>("InfoBarView"); }

}    // namespace Tessaro
