#pragma once
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Whether the player is in the tournament lobby.
class TournamentLobbyModel : public IClearable {
public:
    engine::Event<> OnEnterLobby, OnLeaveLobby;    // before the change: handlers read the old value
    bool IsJoinedClicked = false;                  // from the press on an entry to the answer

    bool IsActive() const { return _isActive; }
    void SetIsActive(bool value) {
        if (value != _isActive) (value ? OnEnterLobby : OnLeaveLobby).Raise();
        _isActive = value;
    }
    void Clear() override { _isActive = false; }

private:
    bool _isActive = false;
};

}    // namespace Tessaro
