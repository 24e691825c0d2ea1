/*
 * Holds a snapshot of the store's state and purchase counters for logs. A new one has an empty
 * store name, false flags and zero counts, and ToString renders whatever the fields hold when it
 * is called.
 */
#pragma once
#include <string>

#include "engine/base/format.h"

namespace Vantor::Payments::IAP {

struct DiagnosticInfo {
    std::string ActiveStoreName;
    bool IsActiveStoreMobile = false, IsStoreInitialized = false;
    int PendingSave = 0;        // purchases being validated
    int PendingComplete = 0;    // purchases that the game hasn't finished

    std::string ToString() const {
        // The placeholders are filled by position, so a new field needs both a number in the text
        // and an argument in the same place.
        return engine::Format("ActiveStoreName: {0}, IsActiveStoreMobile: {1}, IsStoreInitialized: {2}, PendingSave: "
                              "{3}, PendingComplete: {4}",
                              ActiveStoreName, IsActiveStoreMobile, IsStoreInitialized, PendingSave, PendingComplete);
    }
};

}    // namespace Vantor::Payments::IAP
