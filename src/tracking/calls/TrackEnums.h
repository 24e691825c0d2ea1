#pragma once
#include <string_view>

namespace Vantor::Orvik::Services::Track {

enum class PerfMetric { Api, Fps, Bandwidth, MemUsage, Transition, Request, Load, Error, Timing };
enum class NumFriendsMetric { NumNeighbor, NumSnFriends, NumFriendsWithApp, NumNonFriendNeighbors };
enum class AppFriendAction { Add, Remove };
enum class Gender { Male, Female, Unknown };
enum class GoodsType { Consumable, Durable };
enum class GoodsSubtype { Perpetual, Null };
enum class Provider {
    Android,
    Att,
    FbCredits,
    GameCard,
    GlobalCollect,
    Itunes,
    Offerpal,
    Paymentech,
    PaypalEco,
    Sprint,
    Tmobile
};

namespace TrackEnums {

// The wire text. A number that is no member is reported, and gives the empty text.
std::string_view StringValue(PerfMetric metric);
std::string_view StringValue(NumFriendsMetric metric);
std::string_view StringValue(AppFriendAction action);
std::string_view StringValue(Gender gender);
std::string_view StringValue(GoodsType type);
std::string_view StringValue(GoodsSubtype subtype);
std::string_view StringValue(Provider provider);

Gender StringToGender(std::string_view text);    // in any letter case

}    // namespace TrackEnums

}    // namespace Vantor::Orvik::Services::Track
