#pragma once
#include <queue>
#include <string>
#include <utility>

#include "engine/base/event.h"

namespace Tessaro {

// Short texts that the info bar shows one after another.
class InfoBarModel {
public:
    engine::Event<> OnMessageShow;    // there is a new one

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
