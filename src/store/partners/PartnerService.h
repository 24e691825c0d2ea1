#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "store/partners/IPartnerService.h"

namespace Tessaro {

namespace PartnerValidation {
bool IsValidPartnerCode(PartnerType type, const std::string& code);    // by its length alone
}

// Has the game backend check the coupon codes of the campaigns that run.
class PartnerService : public IPartnerService, public IClearable {
public:
    explicit PartnerService(IServiceLocator& locator) : _locator(locator) {}

    void SetPartners(std::vector<PartnerData> partners) override { _partners = std::move(partners); }
    std::optional<PartnerData> GetPartner(PartnerType type) const override;
    void VerifyCode(PartnerType type, const std::string& typed) override;
    void Clear() override { _lastCheck.Clear(); }    // the next player must not get the answer

private:
    IServiceLocator& _locator;    // owns this service
    std::vector<PartnerData> _partners;
    engine::Subscriptions _lastCheck;
};

}    // namespace Tessaro
