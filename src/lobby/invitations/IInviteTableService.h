#pragma once
#include <vector>

#include "lobby/models/InviteTablePlayer.h"

namespace Tessaro {

struct IInviteTableService {
    virtual ~IInviteTableService() = default;
    virtual void SetInviteRoomPlayers(const std::vector<InviteTablePlayer>& players) = 0;    // who is in the room
};

}    // namespace Tessaro
