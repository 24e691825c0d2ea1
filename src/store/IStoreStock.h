#pragma once

namespace Tessaro {

// What the backend tells once in a sign-in of all that the store offers.
struct IStoreStock {
    virtual ~IStoreStock() = default;
    virtual void Fetch() = 0;           // for the player who has just signed in
    virtual void FetchMissing() = 0;    // at once, when the store can't open
};

}    // namespace Tessaro
