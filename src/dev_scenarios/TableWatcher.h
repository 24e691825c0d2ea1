#pragma once
#include "dev_scenarios/Observer.h"

namespace dev_scenarios {

// When the menu opens for the first time, it asks for a place to watch from: at the fullest table of the first room,
// where a game runs.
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
