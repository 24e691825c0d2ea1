/*
 * Stores the latest ban and turns it into a localized text, which is raised together with the ban
 * type. The text is built anew from the stored fields for each announcement.
 */
#include "web_api/models/UserBannedData.h"

#include "engine/base/text.h"
#include "engine/texts/texts.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void UserBannedData::SetBanStatus(int status) {
    // The comparison is strict: a status equal to the constant doesn't count.
    IsMinTemporaryOrPermanentBan = status > Constants::MinTemporaryOrPermanentBanStatus;
}

void UserBannedData::SetData(const std::string& type, const std::string& reason, const std::string& tillDate) {
    if (type == Constants::ChatBanKey) _type = BanType::Chat;
    else if (type == Constants::TemporaryBanKey) _type = BanType::Temporary;
    else if (type == Constants::PermanentBanKey) _type = BanType::Permanent;
    _reason = reason;
    _tillDate = tillDate;
    // Must come after the fields are set, because the message is built from them.
    Announce();
}

void UserBannedData::Announce() const { OnBanDataReceived.Raise(_type, GetBanMessage()); }

std::string UserBannedData::GetBanMessage() const {
    // The stored reason is a text key, not the wording itself; an empty one falls back to the key
    // "other".
    const std::string reason = engine::texts.TextOrEmpty(_reason.empty() ? "other" : _reason);
    // A permanent ban ignores the end date. If the reason's text is blank, a message without a
    // reason is used.
    if (_type == BanType::Permanent)
        return engine::Trim(reason).empty() ? Util::Localized("permanent_ban_text")
                                            : Util::Localized("permanent_ban_message", reason);
    // Only chat and temporary bans get this far, so one comparison is enough to pick the text.
    if (_tillDate.empty())
        return Util::Localized(_type == BanType::Chat ? "chat_disabled_text" : "temporary_ban_text", reason);
    return Util::Localized(_type == BanType::Chat ? "chat_disabled_message" : "temporary_ban_message", reason,
                           _tillDate);
}

}    // namespace Tessaro
