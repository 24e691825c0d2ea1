#pragma once
#include <string>

#include "engine/base/event.h"

namespace Tessaro {

enum class BanType { Chat = 0, Temporary = 1, Permanent = 2 };

// The last ban that the server announced.
class UserBannedData {
public:
    engine::Event<BanType, const std::string&> OnBanDataReceived;    // with a text for the player
    bool IsMinTemporaryOrPermanentBan = false;

    void SetBanStatus(int status);
    // With an unknown type the last type stays.
    void SetData(const std::string& type, const std::string& reason, const std::string& tillDate);
    void Announce() const;    // again, for listeners that came after SetData
    std::string GetBanMessage() const;
    BanType Type() const { return _type; }

private:
    BanType _type = BanType::Chat;
    std::string _reason, _tillDate;
};

}    // namespace Tessaro
