#include "web_api/models/UserBannedData.h"

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/texts/texts.h"

namespace Tessaro {

void UserBannedData::SetData(const std::string& type, const std::string& reason, const std::string& tillDate) {
    if (type == "chat_disabled") _type = BanType::Chat;
    else if (type == "temporary_ban") _type = BanType::Temporary;
    else if (type == "permanent_ban") _type = BanType::Permanent;
    _reason = reason;
    _tillDate = tillDate;
    OnBanDataReceived.Raise(_type, GetBanMessage());
}

std::string UserBannedData::GetBanMessage() const {
    const std::string reason = engine::texts.TextOrEmpty(_reason.empty() ? "other" : _reason);
    if (_type == BanType::Permanent)
        return engine::Trim(reason).empty() ? engine::texts.Text("permanent_ban_text")
                                       : engine::FormatOrRaw(engine::texts.Text("permanent_ban_message"), reason);
    const std::string message = engine::texts.Text(_type == BanType::Chat ? "chat_disabled_message" : "temporary_ban_message");
    return engine::FormatOrRaw(message, reason, _tillDate);
}

}  // namespace Tessaro
