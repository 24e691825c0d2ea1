#pragma once
#include <optional>
#include <string>

#include "engine/base/random.h"

namespace Vantor::Core::Sorvel {

// Decides which lines are worth sending: a share of all, or all lines of a share of the users. Not thread-safe.
class LogSampler {
public:
    LogSampler(double sampleRate, bool sampleByUser) : _sampleRate(sampleRate), _sampleByUser(sampleByUser) {}

    bool IsSampled(const std::optional<std::string>& userId) {
        if (!_sampleByUser) return Draw();
        if (userId && userId != _userId) {
            _userId = userId;
            _random.Seed(std::hash<std::string>()(*userId));    // the same user, the same decision
            _isUserSampled = Draw();
        }
        return _isUserSampled;
    }

private:
    bool Draw() { return _random.Next() <= _sampleRate; }

    const double _sampleRate;
    const bool _sampleByUser;
    engine::Random _random;
    bool _isUserSampled = false;
    std::optional<std::string> _userId;
};

}    // namespace Vantor::Core::Sorvel
