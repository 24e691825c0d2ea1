#pragma once
#include "lobby/rooms/ILobbyView.h"
#include "lobby/rooms/views/RoomListItem.h"
#include "lobby/rooms/views/TableViewEntry.h"
#include "shell/screens/BackgroundView.h"
#include "shell/ui/BadgeView.h"
#include "shell/ui/RadialScrollView.h"

namespace Tessaro {

// A room: a carousel of rooms, another of its tables, and the bar of buttons. Three cards serve any number of tables.
class LobbyView : public ScreenListener<BaseView, ISafeAreaListener>, public ILobbyView {
public:
    static constexpr std::size_t MaxTableViewCount = 3;

    void SetListener(engine::Ref<ILobbyListener> listener) override;
    void SetLobbyParameters(const std::string& playerCount, const std::string& roomName,
                            const std::string& userName) override;
    void SetTablesStatus(const ITableFilter::Tables& tables) override;
    void GiveTimeToLook() override;
    void UpdateFriendBadge(int count) override { friendBadge->UpdateBadge(count); }
    void UpdateTosPpBadge(bool updated) override { tosPpBadge->UpdateBadge(updated); }
    void SetVisibleNotEligibleView(bool isEligible, bool hasNoTables) override;
    void SetLoyaltyType(LoyaltyType type) override { loyaltyElementView->SetLoyaltyType(type); }
    void GenerateRoomListScroller(const RoomModelList::Rooms& rooms, int currentRoomId) override;

    void Show() override;
    void OnSafeAreaChanged(const engine::Rect& safeArea) override;
    void Describe(engine::Fields& fields) override;

private:
    void OnScrollIndexChanged(int index);
    void OnRoomListScrollerIndexChanged(int index);

    void MakeCards();
    void TurnAlong(const ITableFilter::Tables& tables);
    void FillCards();
    void TurnToFirstTable();
    void SpaceOutRooms();

    engine::Ref<TableViewEntry> tableTemplate;
    engine::Ref<RoomListItem> roomTemplate;
    engine::Ref<RadialScrollView> tableScroller, roomScroller;
    float roomSpacing = 0;    // from the front plate to its neighbours
    engine::Ref<engine::Text> playerCountText, notEligibleText;
    engine::Ref<engine::Node> notEligibleArea, bottomParent;
    engine::Ref<BackgroundView> backgroundView;
    engine::Ref<BadgeView> friendBadge, tosPpBadge;
    engine::Ref<LoyaltyElementView> loyaltyElementView;

    ILobbyListener::Cards _tableViews;
    ITableFilter::Tables _tables;    // as they stand in the carousel
    std::vector<engine::Ref<RoomListItem>> _scrollerRoomList;
    int _scrollIndex = 0, _roomIndex = 0;
    std::string _userName;
    engine::Subscriptions _onCardPressed;
};

}    // namespace Tessaro
