#pragma once
#include <optional>
#include <string>
#include <utility>

#include "engine/base/bytes.h"

namespace Tessaro {

// What the player writes to us.
struct FeedbackModel {
    std::string Email, Message;    // only what SetEmailAndMessage accepted
    std::optional<engine::Bytes> ScreenShotBytes;
    std::string Origin;    // where the form was opened: "settings", "menu", "prelogin", "ingame", "review"

    // False when the two are not accepted; then nothing changes.
    bool SetEmailAndMessage(const std::string& email, const std::string& message);
    void SetScreenShot(engine::Bytes bytes) { ScreenShotBytes = std::move(bytes); }
    void Clear();    // but for the origin
};

}    // namespace Tessaro
