#pragma once
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/console.h"

namespace tests {

// The failed preconditions and the console's errors, from any thread.
class KitReports {
public:
    KitReports() {
        Vantor::Core::ErrorHandling::Preconditions::EnablePreconditionFailCallback(
            [this](const std::string& text) { Add(text); });
    }
    ~KitReports() { Vantor::Core::ErrorHandling::Preconditions::DisablePreconditionFailCallback(); }

    std::vector<std::string> Take() {
        std::lock_guard lock(_mutex);
        return std::exchange(_texts, {});
    }

private:
    void Add(const std::string& text) {
        std::lock_guard lock(_mutex);
        _texts.push_back(text);
    }

    std::mutex _mutex;
    std::vector<std::string> _texts;
    engine::Subscription _onLine = engine::console.Written.Subscribe([this](const engine::ConsoleLine& line) {
        if (line.kind != engine::ConsoleKind::Plain) Add(line.text);
    });
};

}    // namespace tests
