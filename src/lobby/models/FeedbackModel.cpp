#include "lobby/models/FeedbackModel.h"

#include "engine/base/regex.h"
#include "engine/base/text.h"

namespace Tessaro {

bool FeedbackModel::SetEmailAndMessage(const std::string& email, const std::string& message) {
    static const engine::Regex address(".+@.+[.].+");
    if (!address.Matches(email) || engine::Utf16Length(message) < 4) return false;
    Email = email;
    Message = message;
    return true;
}

void FeedbackModel::Clear() {
    ScreenShotBytes.reset();
    Message.clear();
    Email.clear();
}

}    // namespace Tessaro
