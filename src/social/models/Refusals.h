#pragma once
#include <cstdint>
#include <limits>
#include <map>

namespace Tessaro {

// Whose requests the player has refused. One refusal may be a mistake: only after two within a minute are that user's
// requests ignored, for the next minute.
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
