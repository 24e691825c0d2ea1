#include <malloc.h>

#include "tests/benchmarks/menu_screens.h"

namespace benchmarks {
namespace {

void GoRound(MenuClient& client) {
    client.Press("HudView/SafeArea/Store");
    client.Pass(2);
    client.Press("StoreView/Bar/Back");
    client.Pass(2);
    client.Press("ClassicCard/Join");
    client.Pass(2);
    client.Press("LobbyView/SafeArea/Back");
    client.Pass(2);
    client.Game().PlayNow();
    client.Pass(15);    // the tiles are dealt, and some are played
    client.Press("MenuButton");
    client.Pass(1);
    client.Press("Menu/Leave");
    client.Pass(1);
    client.Press("BasicPopupView/Popup/Buttons/Right");
    client.Pass(3);
    client.Game().ClosePopups();
}

// As the allocator counts them, so that neither its reserves nor gaps between them matter.
double BytesInUseAtRest(MenuClient& client) {
    client.Pass(10);    // what waits to be sent has gone
    client.Game().World().ForgetPast();
    const struct mallinfo2 memory = ::mallinfo2();
    return static_cast<double>(memory.uordblks + memory.hblkhd);
}

double GrowthByRounds() {
    const int few = isOnlyTried ? 1 : 20, many = isOnlyTried ? 2 : 200;
    MenuClient client;
    client.Game().World().ChangeAccount(standin::World::FirstGuest, [](standin::Account& guest) {
        guest.chips = 1'000'000'000;    // who leaves a game loses his stake
    });
    FromHome::Approach(client);
    int rounds = 0;
    while (rounds++ < few) GoRound(client);
    const double bytesAfterFew = BytesInUseAtRest(client);
    while (rounds++ <= many) GoRound(client);
    return BytesInUseAtRest(client) / bytesAfterFew;
}

const Figure memory("memory-after-200-rounds", 1.05, GrowthByRounds);

}    // namespace
}    // namespace benchmarks
