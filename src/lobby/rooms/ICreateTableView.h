#pragma once
#include <cstdint>

#include "lobby/rooms/RoomContent.h"
#include "lobby/rooms/TableRules.h"
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct ICreateTableListener {
    virtual ~ICreateTableListener() = default;
    virtual void OnCreateRequested() = 0;
    virtual void OnCloseRequested() = 0;
    virtual void OnBetOptionChanged(std::int64_t gameCost) = 0;
    virtual void OnTableTypeChanged(bool isPairs) = 0;
};

struct ICreateTableView : IListenedView<ICreateTableListener> {
    virtual void SetBetParameters(BetLimits limits) = 0;    // selects the highest bet, and reports it
    virtual void SetRoomContent(const RoomContent& room, BetLimits limits) = 0;
};

}    // namespace Tessaro
