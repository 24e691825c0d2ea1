#pragma once
#include <cstdint>
#include <string>

#include "sdk_services/common/Identifiers.h"

namespace Tessaro {

// The player's Vantor account, as the last web login returned it.
struct VantorModel {
    std::int64_t AppId = 0;
    Vantor::Orvik::Services::Common::Kesh Kesh = {};
    std::string KeshToken = {};    // a secret
    std::string CsSiteUrl = {};    // customer support
    std::string PrivacySiteUrl = {}, PinGenerateUrl = {};

    void Fill(VantorModel answer) { *this = std::move(answer); }    // lets callers name the fields
};

}    // namespace Tessaro
