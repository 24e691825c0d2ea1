#pragma once

namespace Tessaro {

// The popup for inviting players to one's table: Context->Open<IInviteToTableController>().
struct IInviteToTableController {
    virtual ~IInviteToTableController() = default;
};

}    // namespace Tessaro
