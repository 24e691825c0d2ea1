#pragma once
#include <queue>
#include <string>
#include <utility>

#include "engine/base/event.h"

namespace Tessaro {

// Short texts for the info bar, which shows each at once in place of the last one.
class InfoBarModel {
public:
    engine::Event<> OnMessageShow;

    void AddMessage(std::string text) {
        _messages.push(std::move(text));
        OnMessageShow.Raise();
    }
    std::string GetCurrentMessage() {    // takes the oldest; empty when there is none
        if (_messages.empty()) return {};
        std::string message = std::move(_messages.front());
        _messages.pop();
        return message;
    }
    void Flush() { _messages = {}; }

private:
    std::queue<std::string> _messages;
};

}    // namespace Tessaro
