#pragma once
#include "dev_scenarios/Observer.h"

namespace dev_scenarios {

// When the menu first opens, makes the player a spectator at the fullest table of the first room.
class TableWatcher {
public:
    explicit TableWatcher(Observer& client);

private:
    void JoinRoom();
    void JoinTable();

    const engine::Ref<Observer> _client;
    engine::Subscription _onNextStep;
};

}    // namespace dev_scenarios
