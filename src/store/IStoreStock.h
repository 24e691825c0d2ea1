#pragma once

namespace Tessaro {

// Asks the backend, once per login, what the store offers, and how far the player is in the loyalty club.
struct IStoreStock {
    virtual ~IStoreStock() = default;
    virtual void Fetch() = 0;           // for the player who has just signed in
    virtual void FetchMissing() = 0;    // asks at once for what the store needs to open
};

}    // namespace Tessaro
