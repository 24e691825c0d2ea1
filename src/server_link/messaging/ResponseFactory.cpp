#include "server_link/messaging/ResponseFactory.h"

#include "engine/base/number_text.h"
#include "engine/base/regex.h"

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

int ResponseFactory::GetCommandId(std::string_view message) {
    static const engine::Regex command(R"("command":(\d+))");
    int commandId = 0;
    if (const auto match = command.Find(message))
        engine::TryParseNumber(*match->at(1), engine::NumberStyle::Whole, commandId);
    return commandId;
}

}    // namespace Tessaro
