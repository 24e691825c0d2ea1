#pragma once
#include <functional>
#include <string>

#include "engine/base/event.h"

namespace dev_scenarios {

// Passes on what the client reports while this lives, from any thread: errors on the console and failed preconditions.
class ErrorWatch {
public:
    explicit ErrorWatch(std::function<void(const std::string& text)> note);
    ~ErrorWatch();

private:
    const std::function<void(const std::string&)> _note;
    engine::Subscription _onConsoleLine;
};

}    // namespace dev_scenarios
