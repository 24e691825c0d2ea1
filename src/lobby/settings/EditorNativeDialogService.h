#pragma once
#include "lobby/settings/INativeDialogService.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

// Shows nothing and presses nothing: the message goes to the log.
struct EditorNativeDialogService : INativeDialogService {
    void ShowDialog(const std::string&, const std::string& message, const Buttons&, const std::string&) override {
        Logger::Info("Alert shown for editor.{0}", message);
    }
};

}    // namespace Tessaro
