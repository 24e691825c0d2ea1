#include "store/partners/PartnerService.h"

#include <algorithm>

#include "engine/base/text.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "web_api/events/social/PartnerTicketEvent.h"

namespace Tessaro {

bool PartnerValidation::IsValidPartnerCode(PartnerType type, const std::string& code) {
    using namespace Constants::Partner;
    const std::size_t length = engine::Utf16Length(code);
    switch (type) {
        case PartnerType::Dodov: return length == DodovCodeFirstValidLength || length == DodovCodeSecondValidLength;
        case PartnerType::Vidozove: return length <= VidozoveMaxValidLength;
    }
    return false;
}

std::optional<PartnerData> PartnerService::GetPartner(PartnerType type) const {
    const auto partner = std::ranges::find(_partners, type, &PartnerData::Type);
    return partner == _partners.end() ? std::nullopt : std::optional(*partner);
}

void PartnerService::VerifyCode(PartnerType type, const std::string& typed) {
    const std::string code(engine::Trim(typed));
    const auto partner = GetPartner(type);
    if (!partner || !PartnerValidation::IsValidPartnerCode(type, code))
        return OnPartnerCodeFailed.Raise(type,
                                         Error(ErrorType::Default, Util::Localized("partner_not_acceptable_code")));
    const auto check = std::make_shared<PartnerTicketEvent>(_locator, partner->TargetUrl, code);
    _lastCheck.Clear();
    _lastCheck.Add(check->OnSucceeded, [this, type] { OnPartnerCodeSucceed.Raise(type); });
    _lastCheck.Add(check->OnFailed, [this, type](const Error& error) { OnPartnerCodeFailed.Raise(type, error); });
    check->Execute();
}

}    // namespace Tessaro
