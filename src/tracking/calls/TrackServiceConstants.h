#pragma once
#include <array>
#include <cstdint>
#include <string_view>

namespace Vantor::Orvik::Services::Track::TrackServiceConstants {

// The names of the JSON members of the tracking API.
using Name = std::string_view;

constexpr Name Action = "action", ActionObject = "actionObject", ActiveTime = "activeTime", FriendActionAdd = "add";
constexpr Name Age = "age", AgeMax = "ageMax", AgeMin = "ageMin", Amount = "amount", Amount1 = "amount1";
constexpr Name Amount2 = "amount2", Amount3 = "amount3", EconomyAmount3 = "amount3", Amount4 = "amount4";
constexpr Name EconomyAmount4 = "amount4", AnalyticsFlow = "analyticsFlow", AppId = "appId", AppLoadId = "appLoadId";
constexpr Name Attribute = "attribute", Attribute1 = "attribute1", AuthFlow = "authFlow", AuthTime = "authTime";
constexpr Name BirthDate = "birthdate", Browser = "browser", Channel = "channel", City = "city", Class = "class";
constexpr Name ClickType1 = "clickType1", ClickType2 = "clickType2", ClickType3 = "clickType3";
constexpr Name ClientDeviceTs = "clientDeviceTs", ClientId = "clientId", ConnectedKesh = "connectedKesh";
constexpr Name ConnectedSnUid = "connectedSnUid", ConnectedSnid = "connectedSnid", Counter = "counter";
constexpr Name Country = "country", Currency1 = "currency1", Currency2 = "currency2", Currency3 = "currency3";
constexpr Name Currency4 = "currency4", CurrencyFlow = "currencyFlow", Data = "data", Education = "education";
constexpr Name Email = "email", EmailStatus = "emailStatus", EncryptFields = "encryptFields", EndTs = "endTs";
constexpr Name ExperimentName = "experimentName", ExternalSendId = "externalSendId", Family = "family";
constexpr Name FirstName = "firstName", FreeAmount = "freeAmount", FreeBalance = "freeBalance";
constexpr Name FriendGameId = "friendGameId", FriendKeshList = "friendKeshList", FriendPlayerIds = "friendPlayerIds";
constexpr Name FromClientID = "fromClientId", FromKesh = "fromKesh", FromPlayerId = "fromPlayerId";
constexpr Name FromPrimaryKesh = "fromPrimaryKesh", FromPrimarySn = "fromPrimarySn", FromSnid = "fromSnid";
constexpr Name FromTs = "fromTs", SourceUID = "fromUid", Gender = "gender", Genus = "genus", GoodsName = "goodsName";
constexpr Name GoodsSubtype = "goodsSubType", GoodsType = "goodsType", ImageUrl = "image_url", Index = "index";
constexpr Name IP = "ip", IPCountry = "ipCountry", IsActive = "isActive", IsChanged = "isChanged";
constexpr Name IsSandbox = "isSandbox", ItemCode = "itemCode", Kesh = "kesh", Key = "key", Kingdom = "kingdom";
constexpr Name Language = "language", LastName = "lastName", Level = "level", Locale = "locale", Logs = "logs";
constexpr Name Metric = "metric", Milestone = "milestone", NumFriends = "numFriends", Os = "os";
constexpr Name OverrideAppId = "overrideAppId", OverrideChannel = "overrideChannel", OverrideClass = "overrideClass";
constexpr Name OverrideExternalSendId = "overrideExternalSendId", OverrideFamily = "overrideFamily";
constexpr Name OverrideFromClientId = "overrideFromClientId", OverrideFromKesh = "overrideFromKesh";
constexpr Name OverrideFromPlayerId = "overrideFromPlayerId", OverrideFromSnid = "overrideFromSnid";
constexpr Name OverrideFromTime = "overrideFromTime", OverrideGenus = "overrideGenus", OverrideKey1 = "overrideKey1";
constexpr Name OverrideKey2 = "overrideKey2", OverrideKey3 = "overrideKey3", OverrideKey4 = "overrideKey4";
constexpr Name OverrideKey5 = "overrideKey5", OverrideKingdom = "overrideKingdom", OverridePhylum = "overridePhylum";
constexpr Name OverrideSendPlayerId = "overrideSendPlayerId", OverrideSnid = "overrideSnid";
constexpr Name OverrideTargetPlayerId = "overrideTargetPlayerId", OverrideToClientId = "overrideToClientId";
constexpr Name OverrideToGameId = "overrideToGameId", OverrideToKesh = "overrideToKesh";
constexpr Name OverrideToSnid = "overrideToSnid", PaidAmount = "paidAmount", PaidBalance = "paidBalance";
constexpr Name Phone = "phone", Phylum = "phylum", PictureUrl = "pictureUrl", PlayerId = "playerId";
constexpr Name Provider = "provider", FriendActionRemove = "remove", SampleByUser = "sampleByUser";
constexpr Name SampleRate = "sampleRate", SendKey = "sendKey", SendKeyOld = "sendKeyOld";
constexpr Name OverrideSendKey = "sendKeyOld", SendPlayerId = "sendPlayerId", SendPrimaryKesh = "sendPrimaryKesh";
constexpr Name SendPrimarySn = "sendPrimarySn", SessionId = "sessionId", SetNewSendTime = "setNewSendTime";
constexpr Name SsoStatus = "ssoStatus", StartTs = "startTs", State = "state", Status = "status";
constexpr Name TargetClientId = "targetClientId", TargetGameId = "targetGameId", TargetKeshList = "targetKeshList";
constexpr Name TargetPlayerId = "targetPlayerId", TargetPlayerIds = "targetPlayerIds";
constexpr Name TargetPrimaryKesh = "targetPrimaryKesh", TargetPrimarySn = "targetPrimarySn", TargetSnid = "targetSnid";
constexpr Name TelvoEvent = "telvoEvent", Timezone = "timezone", ToClientId = "toClientId", ToGameId = "toGameId";
constexpr Name ToKesh = "toKesh", ToKeshList = "toKeshList", ToSnid = "toSnid", TotalAmount = "totalAmount";
constexpr Name TransId = "transId", UID = "uid", UseType = "useType", UserAgent = "userAgent", UserName = "userName";
constexpr Name Value = "value", Value1 = "value1", Value2 = "value2", Value3 = "value3", Value4 = "value4";
constexpr Name Version = "version", Zip = "zip";

constexpr std::array<Name, 8> StringNames{"string1", "string2", "string3", "string4",
                                          "string5", "string6", "string7", "string8"};
constexpr std::array<Name, 8> NumberNames{"number1", "number2", "number3", "number4",
                                          "number5", "number6", "number7", "number8"};
constexpr std::array<Name, 6> EncryptAssociateAllowedEncryptFields{Value, Kingdom, Class, Family, Genus, Value4};

constexpr std::int32_t TrackHeartbeatDefaultIntervalSecs = 60;

}    // namespace Vantor::Orvik::Services::Track::TrackServiceConstants
