#pragma once
#include <optional>
#include <string>

namespace Tessaro {

enum class CrossPromoType { None = 0, Dorvan = 1, Pallaro = 2, Sellamar = 3, Quorin = 4 };

// The sister game that the home screen advertises, if any.
struct ICrossPromoService {
    virtual ~ICrossPromoService() = default;
    virtual CrossPromoType CrossPromo() const = 0;
    virtual bool IsCrossPromoAvailable() const = 0;

    // For the analytics of the advertisement; null until an active experiment was read.
    virtual std::optional<std::string> TrackFamily() const = 0;
    virtual std::optional<std::string> TrackPhylum() const = 0;

    virtual void ProcessAssignment() = 0;    // reads the experiment; an inactive one changes nothing
    virtual std::string GetUrl() const = 0;
};

}    // namespace Tessaro
