#pragma once
#include "tracking/events/TelvoRecord.h"

// The event of a purchase in an app store.
namespace Vantor::Orvik::Services::Track {

struct TelvoPaymentIap : TelvoRecord<TelvoPayment> {
    TELVO_EVENT(TelvoPaymentIap, "payment.payment_iap", "1.0.4");
    enum class EPaymentProvider {
        AMAZON,
        Amazon,
        ANDROID,
        Android,
        APPLE,
        APPLEITUNES,
        AppleItunes,
        AppleItunesSandbox,
        APPLEMAC,
        CODASHOP,
        DIRECTPAY,
        FACEBOOK,
        Facebook,
        FBCREDITS,
        FbCredits,
        GAMECARD,
        GoogleIab,
        GOOGLEIAB,
        GOOGLEPLAY,
        GooglePlay,
        Ios,
        Ipad,
        Iphone,
        ITUNES,
        Itunes,
        KINDLE,
        Kindle,
        MICROSOFT,
        MICROSOFTSTORE,
        NINTENDO,
        NINTENDOESHOP,
        PAYMENTECH,
        PAYMENTECHINTL,
        PAYPALEXO,
        SIMULATOR,
        Stripe,
        STRIPE,
        WebGL,
        VANTORSTORE,
        APPLEPAYSTRIPE
    };
    TELVO_TEXTS(EPaymentProvider, "AMAZON", "amazon", "ANDROID", "android", "APPLE", "APPLE_ITUNES", "apple_itunes",
                "apple_itunes_sandbox", "APPLE_MAC", "CODASHOP", "DIRECT_PAY", "FACEBOOK", "facebook", "FB_CREDITS",
                "fb_credits", "GAME_CARD", "google_iab", "GOOGLE_IAB", "GOOGLE_PLAY", "google_play", "ios", "ipad",
                "iphone", "ITUNES", "itunes", "KINDLE", "kindle", "MICROSOFT", "MICROSOFT_STORE", "NINTENDO",
                "NINTENDO_ESHOP", "PAYMENTECH", "PAYMENTECH_INTL", "PAYPAL_EXO", "SIMULATOR", "stripe", "STRIPE",
                "WebGL", "VANTOR_STORE", "APPLE_PAY_STRIPE");
    enum class ECurrencyPurchased {
        Chips,
        Diamonds,
        Coins,
        Gems,
        Gold,
        Hearts,
        Energy,
        Tickets,
        Tokens,
        WheelSpins,
        ChipBundle,
        StarterBundle,
        SeasonPass
    };
    TELVO_TEXTS(ECurrencyPurchased, "chips", "diamonds", "coins", "gems", "gold", "hearts", "energy", "tickets",
                "tokens", "wheel_spins", "chip_bundle", "starter_bundle", "season_pass");
    TELVO_COPY(ActualUsdAmount, Amount2);
    TELVO_COPY(AmountPurchased, Amount1);
    TELVO_ENUM(CurrencyPurchased, Currency1, ECurrencyPurchased);
    TELVO_COPY(IapName, Kingdom);
    TELVO_COPY(PackagePrice, Phylum);
    TELVO_ENUM(PaymentProvider, Provider, EPaymentProvider);
    TELVO_COPY(PaymentsReceiptId, ReceiptId);
    TELVO_COPY(ProviderTransactionId, TransId);
    TELVO_COPY(ServiceTs, ServiceTs);
    TELVO_COPY(SnId, OverrideSnid);
    TELVO_COPY(Status, Status);
    TELVO_COPY(ClientId, ClientId);
    TELVO_COPY(LocalCurrency, LocalCurrencyCode);
    TELVO_COPY(PaymentAmountLocal, LocalAmount);
    TELVO_COPY(PlayerId, PlayerId);
    TELVO_COPY(TransactionType, TransactionType);
};

}    // namespace Vantor::Orvik::Services::Track
