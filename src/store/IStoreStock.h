#pragma once

namespace Tessaro {

// Asks the backend at each login what the store offers, and how far the player is in the loyalty club. After a purchase
// it asks the club again.
struct IStoreStock {
    virtual ~IStoreStock() = default;
    virtual void Fetch() = 0;           // for the player who has just signed in
    virtual void FetchMissing() = 0;    // asks at once for what the store needs to open
};

}    // namespace Tessaro
