#pragma once

namespace Tessaro {

// Asks the backend what the store offers, and how far the player is in the loyalty club.
struct IStoreStock {
    virtual ~IStoreStock() = default;
    virtual void Fetch() = 0;           // for the player who has just signed in
    virtual void FetchMissing() = 0;    // asks at once for what the store needs to open
    virtual void FetchAnew() = 0;       // for the store that opens: packages and points may have changed since
    virtual void FetchPoints() = 0;     // for the club that opens: a new month may have begun
};

}    // namespace Tessaro
