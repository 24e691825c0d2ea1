#include "server_link/messaging/ResponseFactory.h"

#include <charconv>

namespace Tessaro {

ResponseFactory::ResponseFactory(IServiceLocator& serviceLocator, std::shared_ptr<ISocketService> socketService,
                                 const ResponseCommandMap& commands)
    : _serviceLocator(serviceLocator), _socketService(std::move(socketService)), _commandTypeMap(commands) {
    _socketService->AddResponseFactory(*this);
}

void ResponseFactory::Dispose() {
    if (const auto service = std::exchange(_socketService, nullptr)) service->RemoveResponseFactory(*this);
}

bool ResponseFactory::TryGenerateResponseCommand(const std::string& data, int& commandId,
                                                 std::shared_ptr<IResponseCommand>& command) {
    commandId = GetCommandId(data);
    const auto maker = _commandTypeMap.find(commandId);
    if (maker == _commandTypeMap.end()) return false;
    auto& instance = _commandInstanceMap[commandId];
    if (!instance) instance = maker->second(_serviceLocator);
    command = instance;
    return true;
}

// Finds the number also in a message that breaks off, so that whoever waits for it can be told.
int ResponseFactory::GetCommandId(std::string_view message) {
    constexpr std::string_view blanks = " \t\r\n";
    int depth = 0, commandId = 0;
    for (std::size_t at = 0; at < message.size(); ++at) {
        const char character = message[at];
        if (character == '{' || character == '[') ++depth;
        if (character == '}' || character == ']') --depth;
        if (character != '"') continue;
        const std::size_t start = at + 1;
        for (++at; at < message.size() && message[at] != '"'; ++at)
            if (message[at] == '\\') ++at;
        if (depth != 1 || at >= message.size() || message.substr(start, at - start) != "command") continue;
        const std::size_t colon = message.find_first_not_of(blanks, at + 1);
        if (colon == message.npos || message[colon] != ':') continue;    // "command" is a value here
        const std::size_t number = message.find_first_not_of(blanks, colon + 1);
        if (number != message.npos)
            std::from_chars(message.data() + number, message.data() + message.size(), commandId);
        break;
    }
    return std::max(commandId, 0);
}

}    // namespace Tessaro
