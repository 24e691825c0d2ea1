#pragma once
#include "server_link/messaging/ISocketService.h"
#include "server_link/messaging/ResponseCommandTables.h"

namespace Tessaro {

// Finds the command that reads a message. One object serves all messages of its number.
class ResponseFactory : public IResponseFactory, public IDisposable {
public:
    ResponseFactory(IServiceLocator& serviceLocator, std::shared_ptr<ISocketService> socketService,
                    const ResponseCommandMap& commands);
    ~ResponseFactory() override { Dispose(); }
    ResponseFactory(const ResponseFactory&) = delete;

    bool TryGenerateResponseCommand(const std::string& data, int& commandId,
                                    std::shared_ptr<IResponseCommand>& command) override;
    void Dispose() override;

    static int GetCommandId(std::string_view message);    // 0 when there is none

private:
    IServiceLocator& _serviceLocator;
    std::shared_ptr<ISocketService> _socketService;    // null once disposed
    const ResponseCommandMap& _commandTypeMap;
    std::map<int, std::shared_ptr<IResponseCommand>> _commandInstanceMap;
};

// The answers that every context reads, for the whole run.
struct CommonResponseFactory : ResponseFactory {
    CommonResponseFactory(IServiceLocator& serviceLocator, std::shared_ptr<ISocketService> socketService)
        : ResponseFactory(serviceLocator, std::move(socketService), AllAnswers().Common) {}
};

// The answers of one context, while it is open.
struct GameResponseFactory : ResponseFactory {
    GameResponseFactory(IServiceLocator& serviceLocator, std::shared_ptr<ISocketService> socketService)
        : ResponseFactory(serviceLocator, std::move(socketService), AllAnswers().Game) {}
};
struct MenuResponseFactory : ResponseFactory {
    MenuResponseFactory(IServiceLocator& serviceLocator, std::shared_ptr<ISocketService> socketService)
        : ResponseFactory(serviceLocator, std::move(socketService), AllAnswers().Menu) {}
};

}    // namespace Tessaro
