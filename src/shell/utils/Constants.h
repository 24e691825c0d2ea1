#pragma once
#include <array>
#include <cstdint>
#include <string>

// The game's fixed values, by topic. In keys of preferences, {0} stands for the player's id or the way of logging in.
namespace Tessaro::Constants {

inline constexpr int LoginTimeoutInterval = 10;
inline constexpr int Success = 0;
inline constexpr int MinBannedStatusCode = 80, MinTemporaryOrPermanentBanStatus = 80;
inline constexpr int TournamentId = -1;
inline constexpr int OneMinInSecond = 60;
inline constexpr int DoubleKillOfferShowFrequency = 45;

inline constexpr int AutoCampaignPriority = 4, ChipOfferCampaignPriority = 3, SubPackageCampaignPriority = 2,
                     CheapestCampaignPriority = 1;
inline constexpr char AutoCampaignKey[] = "AutoCampaign", ChipOfferCampaignKey[] = "ChipOfferCampaign";
inline constexpr char CheapestCampaignKey[] = "CheapestCampaign";
inline constexpr char TimeBonusTimerKey[] = "TimeBonusTimerKey";
inline constexpr char FortuneWheelDataChecksumKey[] = "FortuneWheelDataCheksumKey";    // stored with this spelling
inline constexpr char MiddleLayerName[] = "MiddleUI", TopLayerName[] = "TopUI", UILayerName[] = "UI";
inline constexpr char ScreenCaptureFileName[] = "GameScreenCapture.jpg";
inline constexpr char ChatBanKey[] = "chat_disabled", TemporaryBanKey[] = "temporary_ban",
                      PermanentBanKey[] = "permanent_ban";
inline constexpr char LocalDevPort[] = "8081";
inline constexpr char ProdOrDev[] = "Prod";

inline constexpr char PrefKeyUserId[] = "PrefKeyUserId";
inline constexpr char PrefKeyFbUserId[] = "PrefKeyFbUserId";
inline constexpr char PrefKeyFbHash[] = "PrefKeyFbHash";
inline constexpr char PrefKeyDeviceMapping[] = "PrefKeyDeviceMapping";
inline constexpr char PrefKeyBlockedUsers[] = "PrefKeyBlockedUsers";
inline constexpr char PrefKeyLastLoginType[] = "PrefKeyLastLoginType";
inline constexpr char PrefKeyIsFirstInstall[] = "PrefKeyIsFirstInstall";
inline constexpr char PrefKeyRateUsLastSeen[] = "PrefKeyRateUsLastSeen";
inline constexpr char PrefKeyIsUserRated[] = "PrefKeyIsUserRated";
inline constexpr char PrefKeyLeaderboardBadgeSeen[] = "PrefKeyLeaderboardBadgeSeen";
inline constexpr char PrefKeyCachedDeviceId[] = "PrefKeyCachedDeviceId";
inline constexpr char PrefKeyIdfaId[] = "PrefKeyIdfaId";
inline constexpr char PrefKeyNotificationConsent[] = "PrefKeyNotificationConsent";
inline constexpr char PrefKeyNotificationConsentFirstOpen[] = "PrefKeyNotificationConsentFirstOpen";

// Each deployment sets these for itself, under the same names: see engine/assets/deployment.h.
std::string EncryptionKey();    // of the messages to the game server
std::string BugsnagAPIKey();
std::string GooglePublicKey();
std::string DevWebServerBaseUrl();
std::string ProdWebServerBaseUrl();
std::string RemoteCdnUrl();
std::string CustomerServiceUrl();
std::string CorvanePpUrl();
std::string CorvaneTosUrl();
std::string AndroidStoreUrl();
std::string IosStoreUrl();
std::string DevVantorAppId();
std::string ProdVantorAppId();
std::string OneSignalAppId();
std::string GcmSenderId();

// Pages of the privacy site (its address, our application's id, the player's id) and of the game's web server.
inline constexpr char DataReqUrl[] = "{0}app/{1}/player/{2}/request/data";
inline constexpr char SuspendedUrl[] = "{0}app/{1}/player/{2}/suspended";
inline constexpr char ToBeDeletedUrl[] = "{0}app/{1}/player/{2}";
inline constexpr char TosppNewUserUrl[] = "/legal_redirect.php?type={0}&lang=tr";

namespace Parser {
inline constexpr char EncoderDelimiter = 0;
inline constexpr std::uint8_t DecoderDelimiter = 0;
inline constexpr int BufferSizeMultiplier = 2;
}    // namespace Parser

// Popups that open by themselves: the lowest number goes first.
namespace AutoViewPriority {
inline constexpr int LegalPopup = 0, TournamentOffer = 0, FortuneWheel = 1, Welcome = 2, WelcomeToNewVersion = 3,
                     LoyaltyWelcome = 4, Store = 5, RepublicDay = 6;
inline constexpr int SubPackage = 10, ChipOffer = 11, AutoCampaign = 12, CheapestCampaign = 13;
inline constexpr int DailyBonus = 20, NotificationConsent = 21, RateUs = 22, PreviousLeaderboard = 23,
                     WatchAdPopup = 24, OfferWall = 25;
inline constexpr int Invite = 26, FullPotPopup = 27, OfferWallPromo = 28, LoyaltyMain = 29;
inline constexpr int EndGame = 100, LevelUp = 101, StartGame = 102;
}    // namespace AutoViewPriority

namespace Announcement {
inline constexpr char WelcomeToNewVersion[] = "WELCOME_TO_NEW_VERSION", UpdateAvailable[] = "UPDATE_AVAILABLE",
                      RepublicDay[] = "OCTOBER_29";
}

namespace View {
inline constexpr float TablePlayerBackgroundSize = 195;
}

namespace Game {
inline constexpr int InGameCampaignDurationInSecond = 120;
inline constexpr char InGameCampaignTimerKey[] = "InGameCampaign";
}    // namespace Game

namespace Room {
inline constexpr float TableFilterMinChipRatio = 0.001f, TableFilterMaxChipRatio = 0.66f,
                       TableMinTotalChipRatio = 1.5151515f;
}

// Names of experiments.
namespace Optimization {
inline constexpr char PlayNowParameterExperiment[] = "quick_play_parameters";
inline constexpr char AlmostFreeExperiment[] = "almost_free_experiment";
inline constexpr char WatchAdPopupExperiment[] = "watch_ad_popup_experiment";
inline constexpr char TableFillExperiment[] = "table_fill_experiment";
inline constexpr char InvitePopUpExperiment[] = "invite_popup_experiment";
inline constexpr char FortuneWheelExperiment[] = "fortune_wheel_experiment";
inline constexpr char CrossPromoExperiment[] = "cross_promo_experiment";
inline constexpr char AgeGateExperiment[] = "regional_age_gate";
inline constexpr char CampaignPopupExperiment[] = "campaign_popup_experiment";
inline constexpr char MainMenuLogoReplacementExperiment[] = "main_menu_logo_replacement_experiment";
inline constexpr char CcpaExperiment[] = "ccpa_all_games";
inline constexpr char CorvanePrivacyPolicyUpdate[] = "privacy_policy_update_tsr";
inline constexpr char ThemeExperiment[] = "theme_experiment_tsr";
inline constexpr char TapjoyPromoExperiment[] = "tapjoy_promo_multipliers_kovela";
}    // namespace Optimization

namespace Facebook {
inline constexpr int Pp84Px = 84, Pp72Px = 72;    // profile pictures
}

namespace Error {
inline constexpr int MaxSitError = 6, NotEnoughChips = 3;
}

namespace Audio {
inline constexpr char DataKey[] = "AudioClipsData", SfxGroup[] = "Sfx";
}

namespace Friend {
inline constexpr int ReplySuccess = 1;
}

namespace Profile {
inline constexpr char AchievementsInfoTr[] = "achievements_tr", GiftsInfoTr[] = "gifts_tr";
inline constexpr char AchievementAtlasIpad[] = "Achievements_Ipad", GiftAtlasInGame[] = "Gifts_ipad";
inline constexpr float EmojiFadeDuration = 1, EmojiAnimationDuration = 3, GiftAnimationDuration = 2;
inline constexpr char GiftKey[] = "GiftPoolableItem";
inline constexpr int StatisticTab = 0, GiftTab = 2;
inline constexpr int InvalidGift = 0, BlockedValue = 1;
inline constexpr char BlockedMeDelimiter[] = "@";
}    // namespace Profile

namespace TablePlayer {
inline constexpr int SpectatorPosition = -1;
}

namespace Leaderboard {
inline constexpr int CacheExpiryDuration = 20;
}

namespace Settings {
inline constexpr std::array Languages{"tr", "en"};    // the first one holds at every start
}

namespace TableInvitation {
inline constexpr float InvitableUsersInterval = 10, InviteFromTableHideDuration = 5;
inline constexpr double TimeForFriends = 30;    // in which a player's own choice comes before strangers
inline constexpr int InvitableUserCoefficient = 1000, InviteHigherCoefficient = 1000;
inline constexpr int InviteAutoLowerCoefficient = 3, InviteAutoHigherCoefficient = 100;
inline constexpr int MaxInvitableUsers = 20, AutoInviteChipLimit = 25000;
}    // namespace TableInvitation

namespace Tournament {
inline constexpr char TimerKey[] = "TournamentTimerKey", OfferTimerKey[] = "TournamentOfferTimerKey";
inline constexpr char LobbyIsActiveKey[] = "TournamentLobbyIsActiveKey";
inline constexpr int MaxInfoRules = 7, OfferTimer = 60;
}    // namespace Tournament

namespace Loyalty {
inline constexpr int VipTableBetThreshold = 5'000'000;
inline constexpr char LoyaltyWelcomeKey[] = "LoyaltyWelcomeKey";
inline constexpr float LoyaltyEarnBonusDuration = 3;
}    // namespace Loyalty

// Sizes in units of the world.
namespace Tile {
inline constexpr float Width = 0.5216997f, Height = 0.7047361f, PoolTileWidth = 0.6599501f, PoolTileHeight = 0.8914912f;
inline constexpr float StackWidth = 0.6782096f, StackHeight = 0.9161569f, WidthMultiplier = 0.7353f,
                       HeightMultiplier = 0.5443254f;
inline constexpr int ColumnTileCount = 14;
}    // namespace Tile

namespace Tester {
inline constexpr char LastEnvironmentKey[] = "LastEnvironmentKey";
}

namespace BillingService {
inline constexpr double RetryInitialDelay = 2, MaxRetryDelay = 15, RetryIntervalMultiplier = 1.2,
                        FacebookVerificationDelay = 3;
}

namespace DeepLink {
inline constexpr char DeepLinkUrlSchemeKeshKey[] = "kesh", DeepLinkUrlSchemeBuyChipsKey[] = "buychips";
inline constexpr char DeepLinkUrlSchemePromoKey[] = "gift_by_link", DeepLinkUrlSchemeDodovKey[] = "dodov";
inline constexpr char DeepLinkUrlSchemeNotificationKey[] = "notificationKey";
}    // namespace DeepLink

namespace Partner {
inline constexpr int DodovCodeFirstValidLength = 8, DodovCodeSecondValidLength = 10, VidozoveMaxValidLength = 10;
}

namespace AssetLoadingLabels {
inline constexpr std::array<const char*, 0> EssentialRemoteLabels{};
inline constexpr std::array OptionalRemoteLabels{"Ramazan", "WinterTheme"};
}    // namespace AssetLoadingLabels

namespace PickRequest {
inline constexpr int FromStack = 1, FromPool = 0;
}

namespace Background {
inline constexpr float TimeoutInSeconds = 150;
}

namespace UserSpecificPrefKey {
inline constexpr char PreviousWeekLeaderboardShownKey[] = "{0}_PreviousWeekLeaderboardShownKey";
inline constexpr char WatchAdPopupClickKey[] = "{0}_WatchAdPopupClickKey";
inline constexpr char WatchAdPopupLastShownKey[] = "{0}_WatchAdPopupLastShownKey";
inline constexpr char WatchAdPopupMainMenuShowCount[] = "{0}_WatchAdPopupMainMenuShowCount";
inline constexpr char WatchAdPopupAfterGameShowCount[] = "{0}_WatchAdPopupAfterGameShowCount";
inline constexpr char WatchAdPopupNotEnoughChipShowCount[] = "{0}_WatchAdPopupNotEnoughChipShowCount";
inline constexpr char InvitePopupClickKey[] = "{0}_ InvitePopupClickKey";    // invite keys are stored with the blank
inline constexpr char InvitePopupLastShownKey[] = "{0}_ InvitePopupLastShownKey";
inline constexpr char InvitePopupMainMenuShowCount[] = "{0}_ InvitePopupMainMenuShowCount";
inline constexpr char InvitePopupAfterGameShowCount[] = "{0}_ InvitePopupAfterGameShowCount";
inline constexpr char InvitePopupNotEnoughChipShowCount[] = "{0}_ InvitePopupNotEnoughChipShowCount";
inline constexpr char FortuneWheelFunnelKey[] = "{0}_FortuneWheelFunnelKey";
inline constexpr char CorvanePrivacyPolicyShownUnixTime[] = "{0}_Feb2024PrivacyPolicyShown";
}    // namespace UserSpecificPrefKey

namespace LoginTypeSpecificPrefKey {
inline constexpr char KeshTokenPrefKey[] = "{0}_KeshTokenPrefKey", KeshPrefKey[] = "{0}_KeshPrefKey";
}

namespace Marketing {
std::string AppInviteOneLinkID();    // the deployment's
inline constexpr char DeepLinkParamKeyReferrerId[] = "deep_link_sub1",
                      DeepLinkParamKeyReferrerIdForReport[] = "af_sub1";
inline constexpr char DeepLinkParamKeyChannel[] = "Channel", DeepLinkParamKeyCampaign[] = "Campaign";
}    // namespace Marketing

namespace AgeGate {
inline constexpr char AgeGateCooldownPrefsKey[] = "{0}_AgeGateCooldownPrefsKey";
inline constexpr char AgeGateSelectedAgePrefsKey[] = "{0}_AgeGateSelectedAgePrefsKey";
inline constexpr char AttributesLastCollectedTimestampPrefsKey[] = "{0}_AttributesLastCollectedTimestampPrefsKey";
inline constexpr char AttributesMinDobPrefsKey[] = "{0}_AttributesMinDOBPrefsKey";
inline constexpr char AttributesMaxDobPrefsKey[] = "{0}_AttributesMaxDOBPrefsKey";
inline constexpr char AgeGateTosPpPrefsKey[] = "{0}_AgeGateTosPpPrefsKey";
}    // namespace AgeGate

namespace TapJoy {
inline constexpr char TapJoyChipOfferProductId[] = "TAPJOY_CHIP_OFFER",
                      TapJoyDiamondOfferProductId[] = "TAPJOY_DIAMOND_OFFER";
}

// Our sister games: their ids, links that tell who sent the player, and two pages of the web. The deployment's.
namespace CrossPromo {
std::string DorvanAppId();
std::string DorvanUrl();
std::string DorvanWebUrl();
std::string PallaroAppId();
std::string PallaroUrl();
std::string PallaroWebUrl();
std::string SellamarAppId();
std::string SellamarUrl();
std::string QuorinAppId();
std::string QuorinUrl();
}    // namespace CrossPromo

}    // namespace Tessaro::Constants
