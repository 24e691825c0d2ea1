#pragma once
#include "engine/ui/list_view.h"
#include "table/model/ChatMessageModel.h"

namespace Tessaro {

// Shows chat lines in its node's list.
class ChatMessageAdapter : public engine::Component {
public:
    using Message = GameChatMessages::Message;
    void SetMessages(const std::vector<Message>& messages);
    void NewMessageArrived(const Message& message);
    void ScrollToBottom();

    void OnCreated() override;

private:
    static std::string TextOf(const ChatMessageModel& model);    // with markup; what players wrote is escaped

    engine::Ref<engine::ListView> _list;
    std::vector<Message> Data;
};

}    // namespace Tessaro
