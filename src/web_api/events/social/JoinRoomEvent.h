#pragma once
#include <memory>

#include "server_link/requests/IRequestService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Goes to the game server; the result comes with CurrentRoomModel::JoinRoomResulted.
class JoinRoomEvent {
public:
    explicit JoinRoomEvent(IServiceLocator& locator) : _requestService(locator.Require<IRequestService>()) {}
    void Execute(int roomId) { _requestService->SendJoinRoom(roomId); }

private:
    const std::shared_ptr<IRequestService> _requestService;
};

}    // namespace Tessaro
