#pragma once
#include <string>
#include <vector>

#include "lobby/models/RoomModel.h"
#include "lobby/models/TableFilter.h"
#include "shell/screens/IListenedView.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

class TableViewEntry;

struct ILobbyListener {
    using Tables = ITableFilter::Tables;
    using Cards = std::vector<engine::Ref<TableViewEntry>>;

    virtual ~ILobbyListener() = default;
    virtual void OnProfileRequested(const std::string& userId) = 0;
    virtual void OnSitRequested(int seatIndex, const TableModel& table) = 0;
    virtual void OnPlayNowButtonPressed() = 0;
    virtual void OnCreateTableButtonPressed() = 0;
    virtual void OnFilterTableButtonPressed() = 0;
    virtual void OnFriendButtonPressed() = 0;
    virtual void OnFeedbackButtonPressed() = 0;
    virtual void OnBackButtonPressed() = 0;
    virtual void OnSettingsButtonPressed() = 0;
    virtual void OnLeaderboardButtonPressed() = 0;
    virtual void OnScrollIndexChanged(int latestIndex, int newIndex, const Cards& views, const Tables& tables) = 0;
    virtual void OnRoomIndexChanged(int roomIndex) = 0;
    virtual void OnLoyaltyButtonPressed() = 0;
};

struct ILobbyView : IListenedView<ILobbyListener> {
    virtual void SetLobbyParameters(const std::string& playerCount, const std::string& roomName,
                                    const std::string& userName) = 0;
    virtual void SetTablesStatus(const ITableFilter::Tables& tables) = 0;
    virtual void GiveTimeToLook() = 0;    // at the tables
    virtual void UpdateFriendBadge(int count) = 0;
    virtual void UpdateTosPpBadge(bool updated) = 0;
    virtual void SetVisibleNotEligibleView(bool isEligible, bool hasNoTables) = 0;
    virtual void SetLoyaltyType(LoyaltyType type) = 0;
    virtual void GenerateRoomListScroller(const RoomModelList::Rooms& rooms, int currentRoomId) = 0;
};

}    // namespace Tessaro
