#pragma once
#include <string>

#include "engine/async/task.h"
#include "engine/base/event.h"

namespace Tessaro {

enum class GdprState { None = 0, Suspended = 1, Deleted = 2 };
enum class CcpaState { None = 0, InCaNoStatus = 1, OptedIn = 2, OptedOut = 3 };

// What the web login says about the player's data.
struct LegalData {
    std::string PopupUrl = {}, PrivacySiteUrl = {}, CsSiteUrl = {};
    int Status = 0;
};

// The account's data-protection state, and the player's pages on the privacy portal.
struct ILegalDataProvider {
    virtual ~ILegalDataProvider() = default;
    engine::Event<> OnGdprDataInitialized;

    virtual Tessaro::GdprState GdprState() const = 0;
    virtual void InitializeLegalData(const LegalData& data) = 0;
    virtual std::string GetGdprToBeDeletedUrl() const = 0;
    virtual std::string GetDataRequestUrl() const = 0;    // asks for the player's id and PIN
    virtual CcpaState GetCcpaState() const = 0;
    // Addresses that hold the player's PIN: never log them. Empty when no PIN can be had.
    virtual engine::Task<std::string> GetAccountDeleteUrl() = 0;
    virtual engine::Task<std::string> GetCcpaUrl() = 0;
};

}    // namespace Tessaro
