#pragma once
#include <map>
#include <string>

#include "shell/events/QueueableEvent.h"

namespace Tessaro {

// What an address that opened the application asks for.
class DeepLinkEvent : public QueueableEvent {
public:
    explicit DeepLinkEvent(const std::string& url);

protected:
    const std::map<std::string, std::string> DeepLinkParams;
};

}    // namespace Tessaro
