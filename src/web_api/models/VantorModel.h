#pragma once
#include <cstdint>
#include <string>

#include "sdk_services/common/Identifiers.h"

namespace Tessaro {

// The player's account with the maker, as the last web login told it.
struct VantorModel {
    std::int64_t AppId = 0;
    Vantor::Orvik::Services::Common::Kesh Kesh = {};
    std::string KeshToken = {};    // a secret
    std::string CsSiteUrl = {};    // customer support
    std::string PrivacySiteUrl = {}, PinGenerateUrl = {};

    void Fill(VantorModel answer) { *this = std::move(answer); }    // by field names
};

}    // namespace Tessaro
