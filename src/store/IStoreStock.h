#pragma once

namespace Tessaro {

// What the backend tells once in a sign-in: all that the store offers, and the club that its packages lead to.
struct IStoreStock {
    virtual ~IStoreStock() = default;
    virtual void Fetch() = 0;           // for the player who has just signed in
    virtual void FetchMissing() = 0;    // at once, when the store can't open
};

}    // namespace Tessaro
