#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/utils/PlayerColor.h"

namespace Tessaro {

struct ChatMessageModel {
    std::string SenderId, SenderName;
    int SenderPosition = 0;    // the seat; below 0 for a spectator
    std::string Content;
    bool IsSystemMessage = false;    // made by the client
    PlayerColor Color = PlayerColor::LightGray;

    bool IsSpectatorMessage() const { return SenderPosition < 0; }
};

// What was said last at the current table.
class GameChatMessages : public IContextClearable {
public:
    using Message = std::shared_ptr<ChatMessageModel>;
    static constexpr std::size_t Most = 500;            // somebody may write without end
    engine::Event<const Message&> OnMessageReceived;    // it is in the list already

    void AddMessage(Message message) {
        if (_gameChatMessages.size() == Most) _gameChatMessages.erase(_gameChatMessages.begin());
        _gameChatMessages.push_back(message);
        OnMessageReceived.Raise(message);
    }
    const std::vector<Message>& GetMessages() const { return _gameChatMessages; }
    void Clear() override { _gameChatMessages.clear(); }

private:
    std::vector<Message> _gameChatMessages;
};

}    // namespace Tessaro
