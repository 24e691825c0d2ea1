#pragma once
#include <functional>
#include <string>
#include <vector>

#include "shell/screens/IListenedView.h"
#include "table/model/ChatMessageModel.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

struct IChatListener {
    virtual ~IChatListener() = default;
    virtual const std::vector<GameChatMessages::Message>& GetMessageList() const = 0;
    virtual const std::vector<TablePlayerPtr>& GetSpectators() const = 0;
    virtual bool IsChatActive() const = 0;    // else messages are neither sent nor shown
    virtual void SendChatMessage(const std::string& text) = 0;
    virtual void OnCloseButtonPressed() = 0;
};

struct IChatView : IListenedView<IChatListener> {
    virtual void OnMessageReceived(const GameChatMessages::Message& message) = 0;
    virtual void OnSpectatorUpdated() = 0;
    virtual void SetOnSpectatorSelectedAction(std::function<void(std::int64_t userId)> action) = 0;
    virtual void SetActive(bool isActive) = 0;    // slides it in or out
};

}    // namespace Tessaro
