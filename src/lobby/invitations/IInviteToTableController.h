#pragma once

namespace Tessaro {

// Invites players to the own table, as other screens open it.
struct IInviteToTableController {
    virtual ~IInviteToTableController() = default;
};

}    // namespace Tessaro
