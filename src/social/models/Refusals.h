#pragma once
#include <cstdint>
#include <limits>
#include <map>

namespace Tessaro {

// Whom the player has said no to. Once may have been a mistake: only who hears it twice within a minute asks in vain
// for the next one.
class Refusals {
public:
    void Add(std::int64_t uid);
    bool AsksInVain(std::int64_t uid) const;
    void Clear() { _lastTwo.clear(); }

private:
    struct Times {
        double Last = -std::numeric_limits<double>::infinity(), Before = Last;
    };
    std::map<std::int64_t, Times> _lastTwo;    // by who asked, in real time
};

}    // namespace Tessaro
