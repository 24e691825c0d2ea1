#pragma once
#include <optional>
#include <string>
#include <utility>

#include "engine/base/bytes.h"
#include "engine/base/event.h"

namespace Tessaro {

// What the player writes to us.
struct Feedback {
    std::string Email, Message;    // only what SetEmailAndMessage accepted
    std::optional<engine::Bytes> ScreenShotBytes;
    std::string Origin;    // where the form was opened: "settings", "menu", "prelogin", "ingame", "review"
};

struct FeedbackModel : Feedback {
    engine::Event<> OnFormClosed;

    // False when the two are not accepted; then nothing changes.
    bool SetEmailAndMessage(const std::string& email, const std::string& message);
    void SetScreenShot(engine::Bytes bytes) { ScreenShotBytes = std::move(bytes); }
    void Clear();    // but for the origin
};

}    // namespace Tessaro
