#pragma once
#include <vector>

#include "tracking/calls/TrackEnums.h"
#include "tracking/model/TrackValue.h"

namespace Vantor::Orvik::Services::Track {

// One record of arguments for each call, to be filled by field names: LogCount({.Counter = "login", .Value = 1}).
// Without a device time a call carries the time at which it was made.

using OptionalInt = std::optional<std::int32_t>;
using OptionalLong = std::optional<std::int64_t>;
using OptionalDouble = std::optional<double>;
using OptionalBool = std::optional<bool>;
using OptionalTime = std::optional<engine::DateTime>;
using KeshList = std::optional<std::vector<Kesh>>;    // an empty list is sent, an absent one isn't
using PidList = std::optional<std::vector<Pid>>;

struct CountArgs {
    OptionalText Counter{};
    OptionalLong Value{};
    Track::Taxonomy Taxonomy{};
    OptionalText Attribute{};
    OptionalBool SampleByUser{};
    OptionalDouble SampleRate{};
    OptionalTime OverrideFromTime{};
    OptionalText OverrideAppId{};
};

struct CountDetailArgs {
    std::vector<OptionalText> StringValues{};
    std::vector<std::int32_t> NumberValues{};
    OptionalBool SampleByUser{};
    OptionalDouble SampleRate{};
    OptionalTime ClientDeviceTs{};
};

struct PerfArgs {
    PerfMetric Metric{};
    OptionalInt Value{};
    Track::Taxonomy Taxonomy{};
    OptionalBool SampleByUser{};
    OptionalDouble SampleRate{};
    OptionalTime ClientDeviceTs{};
};

struct LanguageArgs {
    OptionalText Language{};
    OptionalInt Value1{}, Value2{};
    Track::Taxonomy Taxonomy{};
    OptionalBool IsChanged{};
    OptionalTime ClientDeviceTs{};
};

struct NumFriendsArgs {
    NumFriendsMetric Metric{};
    std::int32_t NumFriends{};
    OptionalText ExperimentName{};
    OptionalTime ClientDeviceTs{};
};

struct AppFriendArgs {
    AppFriendAction Action{};
    Track::Taxonomy Taxonomy{};
    KeshList FriendKeshList{};
    OptionalInt FriendGameId{};
    OptionalTime ClientDeviceTs{};
    PidList FriendPlayerIds{};
};

struct DemographicArgs {
    std::int32_t Age{};
    OptionalText FirstName{}, LastName{}, UserName{};
    Track::Gender Gender = Track::Gender::Unknown;
    OptionalText Email{}, Locale{}, Timezone{};
    OptionalInt AgeMax{}, AgeMin{};
    OptionalTime Birthdate{};
    OptionalText City{}, State{}, Country{}, Zip{}, Ip{}, IpCountry{}, Phone{}, PictureUrl{};
    OptionalBool EmailStatus{};
    OptionalText Education{};
    OptionalTime ClientDeviceTs{};
};

struct AuthArgs {
    OptionalText AuthFlow{};
    OptionalTime AuthTime{};
    OptionalText Ip{};
    OptionalBool SsoStatus{};
    std::optional<Snuid> ConnectedSnUid{};
    std::optional<Snid> ConnectedSnid{};
    std::optional<Kesh> ConnectedKesh{};
    OptionalText SessionId{};
    OptionalTime ClientDeviceTs{};
};

struct AssociateArgs {
    OptionalText Attribute{}, Value1{};
    Track::Taxonomy Taxonomy{};
    OptionalLong Value2{}, Value3{};
    OptionalText Value4{};
    OptionalTime ClientDeviceTs{};
    std::optional<Snid> OverrideSnid{};
    std::optional<Common::Kesh> Kesh{};
};

struct EncryptAssociateArgs {
    std::vector<std::string> EncryptFields{};
    OptionalText Key{}, Value{};
    Track::Taxonomy Taxonomy{};
    OptionalLong Value3{};
    OptionalText Value4{};
    OptionalTime ClientDeviceTs{};
    std::optional<Snid> OverrideSnid{};
    std::optional<Common::Kesh> Kesh{};
};

struct VisitArgs {
    OptionalBool IsActive{};
    Track::Taxonomy Taxonomy{};
    OptionalText Channel{};
    std::optional<Kesh> FromKesh{};
    std::optional<Snid> FromSnid{};
    OptionalTime FromTs{};
    OptionalInt ExternalSendId{};
    OptionalTime ClientDeviceTs{};
    std::optional<Pid> FromPlayerId{};
};

struct VisitSendKeyArgs {
    OptionalText SendKey{};
    OptionalBool IsActive{};
    OptionalText OverrideAppId{};
    OptionalTime ClientDeviceTs{};
};

struct SessionArgs {
    engine::DateTime StartTs{}, EndTs{};
    OptionalTime ActiveTime{};
    Track::Taxonomy Taxonomy{};
    OptionalText Attribute1{};
    OptionalTime ClientDeviceTs{};
};

struct InstallArgs {
    OptionalText Channel{}, SendKey{};
    Track::Taxonomy Taxonomy{};
    OptionalInt ExternalSendId{};
    OptionalTime OverrideFromTime{};
    std::optional<Pid> FromPlayerId{};
};

struct InstallSendKeyArgs {
    OptionalText SendKey{};
    OptionalInt ExternalSendId{};
    OptionalTime ClientDeviceTs{};
};

struct PreInstallArgs {
    Track::Taxonomy Taxonomy{};
    OptionalTime ClientDeviceTs{};
    std::optional<Pid> FromPlayerId{};
};

struct PreinstallSendkeyArgs {
    OptionalText SendKey{};
    OptionalInt ExternalSendId{};
    OptionalTime ClientDeviceTs{};
};

struct UninstallArgs {
    OptionalTime ClientDeviceTs{};
};

struct SocialArgs {
    OptionalText Action{};
    KeshList TargetKeshList{};
    Track::Taxonomy Taxonomy{};
    OptionalText ActionObject{};
    OptionalInt Amount{};
    OptionalText Attribute1{};
    OptionalBool SampleByUser{};
    OptionalDouble SampleRate{};
    std::optional<ClientId> TargetClientId{};
    OptionalInt TargetGameId{};
    std::optional<Snid> TargetSnid{};
    OptionalTime ClientDeviceTs{};
    PidList TargetPlayerIds{};
};

struct SocialNetworkTransitionArgs {
    Snid PriorSnid;
    Kesh PriorKesh{};
    OptionalTime ClientDeviceTs{};
};

struct MilestoneArgs {
    OptionalText Milestone{}, Value{};
    OptionalTime ClientDeviceTs{};
};

struct LevelArgs {
    std::int32_t Level{};
    OptionalTime ClientDeviceTs{};
};

struct GoodsArgs {
    OptionalText GoodsName{};
    Track::GoodsType GoodsType{};
    Track::GoodsSubtype GoodsSubtype{};
    Track::Taxonomy Taxonomy{};
    OptionalDouble Amount1{}, TotalAmount{};
    OptionalText Currency1{}, Currency2{}, Currency3{}, Currency4{}, CurrencyFlow{};
    OptionalDouble Value1{}, Value2{}, Value3{}, Value4{};
    OptionalDouble PaidAmount{}, PaidBalance{}, FreeAmount{}, FreeBalance{}, SampleRate{};
    OptionalTime ClientDeviceTs{};
};

struct GoodsPurchaseArgs {
    GoodsArgs Goods{};
    OptionalText ItemCode{}, ImageUrl{};
};

struct GoodsUseArgs {
    GoodsArgs Goods{};
    OptionalText UseType{};
};

struct EconomyArgs {
    double Amount1{};
    OptionalText Currency1{};
    Track::Taxonomy Taxonomy{};
    OptionalText Currency2{}, Currency3{}, Currency4{}, CurrencyFlow{};
    OptionalDouble Amount2{}, Amount3{}, Amount4{}, TotalAmount{};
    OptionalTime ClientDeviceTs{};
};

struct PaymentArgs {
    std::int32_t Amount1{};
    OptionalText Currency1{};
    Track::Provider Provider{};
    OptionalText TransId{}, Status{}, Kingdom{}, Phylum{};
    OptionalInt Amount2{};
    OptionalTime ClientDeviceTs{};
};

struct UserAgentArgs {
    OptionalText UserAgent{}, Browser{}, Version{}, Os{}, Locale{};
    OptionalTime ClientDeviceTs{};
};

}    // namespace Vantor::Orvik::Services::Track
