#pragma once
#include <string>
#include <vector>

#include "lobby/models/TableFilter.h"
#include "lobby/rooms/RoomContent.h"
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct ITableFilterListener {
    virtual ~ITableFilterListener() = default;
    virtual void OnFilterSelected() = 0;
    virtual void OnCloseRequested() = 0;
    virtual void OnBetOptionChanged(int index) = 0;
    virtual void OnTableTypeFilterChanged(TableTypeFilter type) = 0;
};

struct ITableFilterView : IListenedView<ITableFilterListener> {
    virtual void SetBetParameters(int index, std::vector<std::string> options) = 0;
    virtual void SetRoomContent(const RoomContent& room, const std::string& minBet) = 0;
    virtual void SetTablePairFilter(TableTypeFilter type) = 0;
};

}    // namespace Tessaro
