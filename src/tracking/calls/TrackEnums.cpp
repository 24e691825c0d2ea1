#include "tracking/calls/TrackEnums.h"

#include "core_runtime/results/Preconditions.h"
#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Track::TrackEnums {

namespace {

template <class Enum>
std::string_view Pick(Enum member, std::string_view what, std::initializer_list<const char*> texts) {
    const int number = static_cast<int>(member);
    const bool isDefined = number >= 0 && number < std::ssize(texts);
    if (!Core::ErrorHandling::Preconditions::True(isDefined, "{0} not defined: {1}", what, number)) return {};
    return texts.begin()[number];
}

}    // namespace

std::string_view StringValue(PerfMetric metric) {
    return Pick(metric, "perf metric",
                {"api", "fps", "bandwidth", "mem_usage", "transition", "request", "load", "error", "timing"});
}
std::string_view StringValue(NumFriendsMetric metric) {
    return Pick(metric, "num friends metric",
                {"num_neighbor", "num_sn_friends", "num_friends_with_app", "num_non_friend_neighbors"});
}
std::string_view StringValue(AppFriendAction action) { return Pick(action, "app friend action", {"add", "remove"}); }
std::string_view StringValue(Gender gender) { return Pick(gender, "gender", {"male", "female", "unknown"}); }
std::string_view StringValue(GoodsType type) { return Pick(type, "goods type", {"consumable", "durable"}); }
std::string_view StringValue(GoodsSubtype subtype) { return Pick(subtype, "goods subtype", {"perpetual", "null"}); }
std::string_view StringValue(Provider provider) {
    return Pick(provider, "provider",
                {"android", "att", "fb_credits", "game_card", "global_collect", "itunes", "offerpal", "paymentech",
                 "paypal_eco", "sprint", "tmobile"});
}

Gender StringToGender(std::string_view text) {
    for (const Gender gender : {Gender::Male, Gender::Female})
        if (engine::EqualsIgnoringCase(text, StringValue(gender))) return gender;
    return Gender::Unknown;
}

}    // namespace Vantor::Orvik::Services::Track::TrackEnums
