#pragma once
#include "lobby/settings/INativeDialogService.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

// Only logs the message; no button is ever pressed.
struct EditorNativeDialogService : INativeDialogService {
    void ShowDialog(const std::string&, const std::string& message, const Buttons&, const std::string&) override {
        Logger::Info("Alert shown for editor.{0}", message);
    }
};

}    // namespace Tessaro
