#pragma once

namespace Tessaro {

// Asks the game server for the balance until the chips of a purchase were seen, across restarts too.
struct IPostChipPurchaseInformer {
    virtual ~IPostChipPurchaseInformer() = default;
    virtual void SendChipPurchaseSuccess() = 0;
};

}    // namespace Tessaro
