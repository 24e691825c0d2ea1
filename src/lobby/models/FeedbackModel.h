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

// What a player was writing when the form made way for a game.
struct FeedbackDraft {
    std::string UserId, Email, Message;
};

struct FeedbackModel : Feedback {
    FeedbackDraft Interrupted;
    engine::Event<> OnFormClosed;

    // False when the two are not accepted; then nothing changes.
    bool SetEmailAndMessage(const std::string& email, const std::string& message);
    void SetScreenShot(engine::Bytes bytes) { ScreenShotBytes = std::move(bytes); }
    void Clear();    // but for the origin and what was interrupted
};

}    // namespace Tessaro
