#pragma once
#include "tracking/events/TelvoRecord.h"

// Events about economy, language, the player, friends and gifts.
namespace Vantor::Orvik::Services::Track {

struct TelvoGameEconomy : TelvoRecord<TelvoEconomy> {
    TELVO_EVENT(TelvoGameEconomy, "economy.game_economy", "1.0.2");
    enum class ECurrencyFlow { Paid, Free, Mixed };
    TELVO_TEXTS(ECurrencyFlow, "paid", "free", "mixed");
    TELVO_COPY(Action, Kingdom);
    TELVO_COPY(AggregatePaidEndingBalance, Amount4);
    TELVO_COPY(AggregatePaidStartingBalance, Amount3);
    TELVO_DECIMAL(AggregateTotalEndingBalance, Currency4);
    TELVO_DECIMAL(AggregateTotalStartingBalance, Currency3);
    TELVO_COPY(Amount, Amount1);
    TELVO_COPY(Currency, Currency1);
    TELVO_ENUM(CurrencyFlow, CurrencyFlow, ECurrencyFlow);
    TELVO_COPY(PaidAmountIfMixedSpend, Amount2);
    TELVO_DECIMAL(Family, Family);
    TELVO_COPY(GameCurrencyCategory, Currency2);
    TELVO_DECIMAL(Genus, Genus);
    TELVO_COPY(SourceId, Class);
    TELVO_COPY(SourceType, Phylum);
    TELVO_COPY(Subdivision, Subdivision);
};

struct TelvoGameEconomyXplay : TelvoRecord<TelvoEconomy> {
    TELVO_EVENT(TelvoGameEconomyXplay, "economy.game_economy_xplay", "1.0.0");
    using ECurrencyFlow = TelvoGameEconomy::ECurrencyFlow;
    enum class ESubdivision { Unknown, Nintendo, Mobile, Xbox, Playstation, Steam, WindowsStore };
    TELVO_TEXTS(ESubdivision, "unknown", "nintendo", "mobile", "xbox", "playstation", "steam", "windows_store");
    TELVO_COPY(Action, Kingdom);
    TELVO_COPY(Amount, Amount1);
    TELVO_COPY(Currency, Currency1);
    TELVO_ENUM(CurrencyFlow, CurrencyFlow, ECurrencyFlow);
    TELVO_COPY(PaidAmountIfMixedSpend, Amount2);
    TELVO_COPY(SubdivisionPaidEndingBalance, Amount4);
    TELVO_COPY(SubdivisionPaidStartingBalance, Amount3);
    TELVO_DECIMAL(SubdivisionTotalEndingBalance, Currency4);
    TELVO_DECIMAL(SubdivisionTotalStartingBalance, Currency3);
    TELVO_DECIMAL(Family, Family);
    TELVO_COPY(GameCurrencyCategory, Currency2);
    TELVO_DECIMAL(Genus, Genus);
    TELVO_COPY(SourceId, Class);
    TELVO_COPY(SourceType, Phylum);
    TELVO_ENUM(Subdivision, Subdivision, ESubdivision);
};

struct TelvoGameLocale : TelvoRecord<TelvoCount> {
    TELVO_EVENT(TelvoGameLocale, "count.game_locale", "1.0.0", {"counter", "locale"});
    enum class EPhylum { GameUiLang, GameboardLang };
    TELVO_TEXTS(EPhylum, "game_ui_lang", "gameboard_lang");
    TELVO_COPY(Kingdom, Kingdom);
    TELVO_ENUM(Phylum, Phylum, EPhylum);
};

struct TelvoPlayerActive : TelvoRecord<TelvoVisit> {
    TELVO_EVENT(TelvoPlayerActive, "visit.player_active", "1.0.0");
    TELVO_COPY(IsActive, IsActive);
    TELVO_COPY(SNUid, SNUid);
    TELVO_COPY(AppLoadId, AppLoadId);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
};

struct TelvoPlayerAuth : TelvoRecord<TelvoInstall> {
    TELVO_EVENT(TelvoPlayerAuth, "install.player_auth", "1.0.0");
    TELVO_COPY(Channel, Channel);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(PlayerId, PlayerId);
};

struct TelvoPlayerDemographics : TelvoRecord<TelvoDemographic> {
    TELVO_EVENT(TelvoPlayerDemographics, "demographic.player_demographics", "1.0.0");
    enum class ESourceLocation { Internal, External };
    TELVO_TEXTS(ESourceLocation, "internal", "external");
    enum class EGender { Other, Male, Female };
    TELVO_TEXTS(EGender, "other", "male", "female");
    TELVO_COPY(Age, Age);
    TELVO_COPY(City, City);
    TELVO_COPY(Country, Country);
    TELVO_COPY(Email, Email);
    TELVO_COPY(FirstName, FirstName);
    TELVO_ENUM(Gender, Gender, EGender);
    TELVO_COPY(IP, IP);
    TELVO_COPY(LastName, LastName);
    TELVO_COPY(Phone, Phone);
    TELVO_COPY(PlayerId, PlayerId);
    TELVO_COPY(State, State);
    TELVO_COPY(ZipCode, Zip);

    static constexpr EGender GenderMale = EGender::Male, GenderFemale = EGender::Female, GenderOther = EGender::Other;
    static constexpr ESourceLocation SourceLocationInternal = ESourceLocation::Internal,
                                     SourceLocationExternal = ESourceLocation::External;

    void SetBirthDate(engine::DateTime date);    // DateTime::Min() clears it

    // These three together make the channel.
    void SetSourceAppId(const Api::AnyText& appId);
    void SetSurfaceLocation(const Api::AnyText& location);
    void SetSourceLocation(ESourceLocation location);

private:
    Api::AnyText GetChannel() const;

    std::string _sourceAppId, _surfaceLocation;
    ESourceLocation _sourceLocation = ESourceLocation::Internal;
};

struct TelvoFriendList : TelvoRecord<TelvoMessage> {
    TELVO_EVENT(TelvoFriendList, "message.friend_list", "1.0.1");
    enum class EChannel { Graph, GameClient, GameBackend };
    TELVO_TEXTS(EChannel, "graph", "game_client", "game_backend");
    enum class EGroup { Invite, Bond };
    TELVO_TEXTS(EGroup, "invite", "bond");
    enum class EAction { Created, Accepted, Viewed, Deleted };
    TELVO_TEXTS(EAction, "created", "accepted", "viewed", "deleted");
    TELVO_ENUM(Action, OverrideFamily, EAction);
    TELVO_ENUM(Channel, Channel, EChannel);
    TELVO_COPY(Recipient, TargetPlayerIds);
    TELVO_COPY(Sender, FromPlayerId);
    TELVO_ENUM(Group, OverrideKingdom, EGroup);
};

struct TelvoGifts : TelvoRecord<TelvoSocial> {
    TELVO_EVENT(TelvoGifts, "social.gifts", "1.0.1", {"action", "gift"});
    enum class ERelationshipType { Friend, Guild, Ally, None };
    TELVO_TEXTS(ERelationshipType, "friend", "guild", "ally", "none");
    TELVO_COPY(Amount, Amount);
    TELVO_COPY(Gift, Phylum);
    TELVO_ENUM(RelationshipType, Kingdom, ERelationshipType);
};

}    // namespace Vantor::Orvik::Services::Track
