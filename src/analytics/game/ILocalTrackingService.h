#pragma once
#include <memory>
#include <optional>
#include <string>

namespace Tessaro {

// A screen with a name in the analytics.
struct ITrackable {
    virtual ~ITrackable() = default;
    virtual std::string TrackingName() const = 0;
};

// Knows which named screens are open, one above the other.
struct ILocalTrackingService {
    virtual ~ILocalTrackingService() = default;
    virtual void PageOpened(const std::shared_ptr<ITrackable>& page) = 0;
    virtual void PageClosed(const ITrackable& page) = 0;             // does nothing unless it is on top
    virtual std::string GetActivePath(int maxDepth) const = 0;       // "lobby/room"; with 1 the top one alone
    virtual std::optional<std::string> GetParentPath() const = 0;    // the one below the top
};

}    // namespace Tessaro
