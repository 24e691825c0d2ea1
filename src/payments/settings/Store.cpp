/*
 * Turns a store value into its fixed lower-case name.
 */
#include "payments/settings/Store.h"

#include <array>

namespace Vantor::Payments::IAP {

std::string StoreName(Store store) {
    // The enum value is the index, so the order must match; Stripe shares DirectPay's entry.
    static constexpr std::array names{"apple",     "apple_mac", "google_play", "amazon", "facebook",
                                      "microsoft", "simulator", "direct_pay",  "steam",  "microsoft_store"};
    return names.at(static_cast<std::size_t>(store));
}

}    // namespace Vantor::Payments::IAP
