#include "payments/models/BillingPeriod.h"

#include <cmath>

#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/errors.h"
#include "payments/models/ProductConstants.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP {

namespace PeriodKeys = SubscriptionProductConstants;

const engine::EnumNames& NamesOf(UnitOfTimeTypes) {
    using enum UnitOfTimeTypes;
    static const auto names =
        engine::MakeEnumNames<UnitOfTimeTypes>({{Day, "Day"}, {Week, "Week"}, {Month, "Month"}, {Year, "Year"}});
    return names;
}

const engine::EnumNames& NamesOf(IntroductoryPricing::IntroductoryTypes) {
    using Types = IntroductoryPricing::IntroductoryTypes;
    static const auto names = engine::MakeEnumNames<Types>({{Types::Free_Trial, "Free_Trial"}});
    return names;
}

template <class Enum> static Enum ReadMember(const engine::ValueMap& map, const std::string& key) {
    const auto value = NamesOf(Enum{}).ValueOf(Impl::Read::Text(map, key));
    for (const auto& member : NamesOf(Enum{}).Members())
        if (member.value == value) return static_cast<Enum>(member.value);
    throw engine::FormatError("a billing period has an unknown " + key);
}

std::optional<IntroductoryPricing> IntroductoryPricing::FromDictionary(const engine::ValueMap& map) {
    if (map.Empty()) return {};
    return IntroductoryPricing{.IntroductoryType = ReadMember<IntroductoryTypes>(map, PeriodKeys::IntroductoryType),
                               .UnitOfTime = ReadMember<UnitOfTimeTypes>(map, PeriodKeys::UnitOfTime),
                               .Duration = Impl::Read::Int(map, PeriodKeys::Duration),
                               .Price = Core::Util::CollectionsUtil::GetDouble(map, PeriodKeys::IntroductoryPrice, 0)};
}

engine::ValueMap IntroductoryPricing::AsDictionary() const {
    return {{PeriodKeys::UnitOfTime, engine::EnumName(UnitOfTime)},
            {PeriodKeys::Duration, Duration},
            {PeriodKeys::IntroductoryType, engine::EnumName(IntroductoryType)},
            {PeriodKeys::IntroductoryPrice, Price}};
}

bool IntroductoryPricing::operator==(const IntroductoryPricing& other) const {
    const bool isSamePrice = Price == other.Price || (std::isnan(Price) && std::isnan(other.Price));
    return isSamePrice && IntroductoryType == other.IntroductoryType && UnitOfTime == other.UnitOfTime &&
           Duration == other.Duration;
}

std::optional<BillingPeriod> BillingPeriod::FromDictionary(const engine::ValueMap& map) {
    if (map.Empty()) return {};
    return BillingPeriod{.UnitOfTime = ReadMember<UnitOfTimeTypes>(map, PeriodKeys::UnitOfTime),
                         .Duration = Impl::Read::Int(map, PeriodKeys::Duration),
                         .IntroPricing = IntroductoryPricing::FromDictionary(
                             Impl::Read::ObjectOrEmpty(map, PeriodKeys::IntroductoryPricing))};
}

engine::ValueMap BillingPeriod::AsDictionary() const {
    engine::ValueMap map{{PeriodKeys::UnitOfTime, engine::EnumName(UnitOfTime)}, {PeriodKeys::Duration, Duration}};
    if (IntroPricing) map.Set(PeriodKeys::IntroductoryPricing, IntroPricing->AsDictionary());
    return map;
}

}    // namespace Vantor::Payments::IAP
