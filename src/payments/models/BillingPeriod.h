#pragma once
#include <optional>

#include "engine/base/enum_names.h"
#include "engine/base/value.h"

namespace Vantor::Payments::IAP {

enum class UnitOfTimeTypes { Day, Week, Month, Year };
const engine::EnumNames& NamesOf(UnitOfTimeTypes);

// A subscription's introductory offer.
struct IntroductoryPricing {
    enum class IntroductoryTypes { Free_Trial };

    IntroductoryTypes IntroductoryType = IntroductoryTypes::Free_Trial;
    UnitOfTimeTypes UnitOfTime = UnitOfTimeTypes::Day;
    int Duration = 0;
    double Price = 0;

    // None for an empty map. Throws engine::FormatError for an unknown unit or type.
    static std::optional<IntroductoryPricing> FromDictionary(const engine::ValueMap& map);
    engine::ValueMap AsDictionary() const;
    bool operator==(const IntroductoryPricing& other) const;
};
const engine::EnumNames& NamesOf(IntroductoryPricing::IntroductoryTypes);

// How often a subscription renews.
struct BillingPeriod {
    using UnitOfTimeTypes = IAP::UnitOfTimeTypes;

    UnitOfTimeTypes UnitOfTime = UnitOfTimeTypes::Day;
    int Duration = 0;
    std::optional<IntroductoryPricing> IntroPricing = {};

    // None for an empty map. Throws engine::FormatError for an unknown unit.
    static std::optional<BillingPeriod> FromDictionary(const engine::ValueMap& map);
    engine::ValueMap AsDictionary() const;
    friend bool operator==(const BillingPeriod&, const BillingPeriod&) = default;
};

}    // namespace Vantor::Payments::IAP
