#include "table/chat/ChatMessageAdapter.h"

#include "engine/render/rich_text.h"
#include "engine/ui/text.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void ChatMessageAdapter::OnCreated() {
    _list = GetNode().Get<engine::ListView>();
    _list->SetCalls([this](engine::Node& row, int item) {
        row.Find("Text")->Get<engine::Text>()->SetText(TextOf(*Data.at(item)));
    });
}

void ChatMessageAdapter::SetMessages(const std::vector<Message>& messages) {
    if (!_list) return;
    Data = messages;
    _list->SetItems(static_cast<int>(Data.size()));
    ScrollToBottom();
}

void ChatMessageAdapter::NewMessageArrived(const Message& message) {
    if (!_list) return;
    if (Data.size() == GameChatMessages::Most) {
        Data.erase(Data.begin());
        _list->Change(0, 1, 0);
    }
    Data.push_back(message);
    _list->Append();
    ScrollToBottom();
}

void ChatMessageAdapter::ScrollToBottom() {
    if (_list && _list->IsActive() && !Data.empty())
        _list->ScrollTo(static_cast<int>(Data.size()) - 1, {.seconds = 0.2f, .rowPoint = 0.5f, .windowPoint = 0.5f});
}

std::string ChatMessageAdapter::TextOf(const ChatMessageModel& model) {
    const PlayerColor color =
        model.IsSystemMessage ? model.Color : PlayerColorUtils::ColorForPosition(model.SenderPosition);
    std::string name = engine::Literal(Util::NameFormat(model.SenderName));
    if (model.IsSpectatorMessage()) name += " " + Util::Localized("spectator");
    return std::string("<color=") + PlayerColorUtils::HexColor(color) + ">" + name + ":</color> " +
           engine::Literal(model.Content);
}

}    // namespace Tessaro
