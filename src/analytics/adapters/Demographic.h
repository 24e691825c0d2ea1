#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/date_time.h"

namespace Vantor::Metrics::Analytics::Adapters {

// What the game knows of the player. Reported after a sign-in, at most once a week.
struct Demographic {
    using OptionalText = std::optional<std::string>;

    Demographic();    // with the locale of the device
    explicit Demographic(std::string locale) : Locale(std::move(locale)) {}

    std::int32_t Age = 0;
    OptionalText FirstName, LastName, UserName, Gender, Email, Locale, Timezone;
    std::optional<std::int32_t> AgeMax, AgeMin;
    std::optional<engine::DateTime> Birthdate;
    OptionalText City, State, Country, Zipcode, Ip, IpCountry, Phone, PictureURL;
    std::optional<bool> EmailStatus;
    OptionalText Education;
};

}    // namespace Vantor::Metrics::Analytics::Adapters
