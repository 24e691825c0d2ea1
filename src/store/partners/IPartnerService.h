#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "shell/events/Error.h"
#include "store/models/StoreData.h"

namespace Tessaro {

// The partners whose coupon codes give chips.
struct IPartnerService {
    virtual ~IPartnerService() = default;
    engine::Event<PartnerType> OnPartnerCodeSucceed;
    engine::Event<PartnerType, const Error&> OnPartnerCodeFailed;
    virtual void SetPartners(std::vector<PartnerData> partners) = 0;
    virtual std::optional<PartnerData> GetPartner(PartnerType type) const = 0;    // while its campaign runs
    virtual void VerifyCode(PartnerType type, const std::string& code) = 0;
};

}    // namespace Tessaro
