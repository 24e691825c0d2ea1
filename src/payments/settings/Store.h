#pragma once
#include <string>

#include "payments/models/AndroidStore.h"

namespace Vantor::Payments::IAP {

enum class Environment { Production, Staging, Smoke, Smoke2, Smoke3, Smoke4, Local, Dev };
enum class Store {
    Apple,
    AppleMac,
    GooglePlay,
    Amazon,
    Facebook,
    Microsoft,
    Simulator,
    DirectPay,
    Stripe = DirectPay,
    Steam,
    MicrosoftUWP
};
enum class StandaloneStore { Steam, MicrosoftUWP };
enum class WebStore { Facebook, DirectPay };
enum class OS { IOS, Mac, Android, Web, Windows, Unknown };
enum class FormFactor { Phone, Tablet, Universal, Unknown };

namespace DirectPayVendor {
inline constexpr const char *Braintree = "BRAINTREE", *Stripe = "STRIPE", *ApplePayStripe = "APPLE_PAY_STRIPE",
                            *GoogleWalletStripe = "GOOGLE_WALLET_STRIPE", *Free = "FREE";
}

// The name in addresses, file names and analytics. Throws std::out_of_range for a value that is no store.
std::string StoreName(Store store);

}    // namespace Vantor::Payments::IAP
