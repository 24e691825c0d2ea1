#include "lobby/rooms/views/LobbyView.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/motion/tween.h"
#include "engine/scene/fields.h"
#include "lobby/rooms/TableRules.h"
#include "shell/logging/Logger.h"
#include "shell/ui/ButtonBase.h"

namespace Tessaro {
namespace {

template <class Item> Item& AddToCarousel(const Item& prototype, RadialScrollView& carousel) {
    const engine::Ref<engine::Node> node = prototype.GetNode().Copy(&carousel.GetNode());
    node->SetActive(true);
    Item& item = *node->Get<Item>();
    item.Initialize();
    carousel.AddView(item);
    return item;
}

}    // namespace

void LobbyView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("tableTemplate", tableTemplate);
    fields.Link("roomTemplate", roomTemplate);
    fields.Link("tableScroller", tableScroller);
    fields.Link("roomScroller", roomScroller);
    fields.Value("roomSpacing", roomSpacing);
    fields.Link("playerCountText", playerCountText);
    fields.Link("notEligibleText", notEligibleText);
    fields.Link("notEligibleArea", notEligibleArea);
    fields.Link("bottomParent", bottomParent);
    fields.Link("backgroundView", backgroundView);
    fields.Link("friendBadge", friendBadge);
    fields.Link("tosPpBadge", tosPpBadge);
    fields.Link("loyaltyElementView", loyaltyElementView);

    using Listener = ILobbyListener;
    fields.Operation("OnScrollIndexChanged", this, &LobbyView::OnScrollIndexChanged);
    fields.Operation("OnRoomListScrollerIndexChanged", this, &LobbyView::OnRoomListScrollerIndexChanged);
    fields.Operation("OnFriends", _listener, &Listener::OnFriendButtonPressed);
    fields.Operation("OnFeedback", _listener, &Listener::OnFeedbackButtonPressed);
    fields.Operation("OnPlayNow", _listener, &Listener::OnPlayNowButtonPressed);
    fields.Operation("OnCreateTable", _listener, &Listener::OnCreateTableButtonPressed);
    fields.Operation("OnFilter", _listener, &Listener::OnFilterTableButtonPressed);
    fields.Operation("OnSettings", _listener, &Listener::OnSettingsButtonPressed);
    fields.Operation("OnLeaderboard", _listener, &Listener::OnLeaderboardButtonPressed);
    fields.Operation("OnBack", _listener, &Listener::OnBackButtonPressed);
    fields.Operation("OnLoyalty", _listener, &Listener::OnLoyaltyButtonPressed);
}

void LobbyView::SetListener(engine::Ref<ILobbyListener> listener) {
    constexpr float rotateMultiplier = 3650, velocityMultiplier = 3.5f;
    _listener = listener;
    tableScroller->SetRotateMultiplier(rotateMultiplier);
    tableScroller->SetVelocityMultiplier(velocityMultiplier);
}

void LobbyView::Show() {
    BaseView::Show();
    TurnToFirstTable();
}

// The bar keeps about the same height on every shape of screen.
void LobbyView::OnSafeAreaChanged(const engine::Rect& safeArea) {
    constexpr float referenceAspect = 1.7777778f, referenceShare = 0.12f, seconds = 0.5f;
    if (safeArea.height <= 0) return;
    const float narrower = referenceAspect - safeArea.width / safeArea.height;
    engine::KillTweens(*bottomParent);
    engine::MoveAnchorMax(*bottomParent, {1, (1 - narrower / 2) * referenceShare}, seconds).Start();
}

void LobbyView::SetLobbyParameters(const std::string& playerCount, const std::string&, const std::string& userName) {
    playerCountText->SetText(playerCount);
    _userName = userName;
    backgroundView->HideSpecialView();
}

void LobbyView::SetVisibleNotEligibleView(bool isEligible, bool hasNoTables) {
    const bool showsTables = isEligible && !hasNoTables;
    tableScroller->GetNode().SetActive(showsTables);
    notEligibleArea->SetActive(!showsTables);
    notEligibleText->SetKey(hasNoTables ? "table_filter_there_is_no_proper_table" : "table_filter_not_eligible");
    if (!showsTables) TurnToFirstTable();
}

void LobbyView::GiveTimeToLook() { Tessaro::GiveTimeToLook(tableScroller->GetNode(), ButtonBase::LongestDoublePress); }

void LobbyView::SetTablesStatus(const ITableFilter::Tables& tables) {
    if (!tables.empty() && _tableViews.empty()) MakeCards();
    TurnAlong(tables);
    for (const auto& card : _tableViews) card->GetNode().SetActive(!tables.empty());
    FillCards();
}

// A new list comes every few seconds, in another order. The table in the carousel's middle, or the one it turns to,
// stays. If it is gone, the next one that still exists takes its place.
void LobbyView::TurnAlong(const ITableFilter::Tables& tables) {
    const auto before = std::exchange(_tables, tables);
    if (tables.empty()) return;
    const int middle = tableScroller->TargetIndex();
    int place = 0;
    for (int next = 0; next < std::ssize(before); ++next) {
        const TableModel& shown = *before[WrapIndex(middle + next, before.size())];
        const auto left = std::ranges::find_if(tables, [&](const auto& table) { return *table == shown; });
        if (left == tables.end()) continue;
        place = static_cast<int>(left - tables.begin());
        break;
    }
    const std::size_t first = WrapIndex(place - middle, tables.size());
    std::ranges::rotate(_tables, _tables.begin() + static_cast<std::ptrdiff_t>(first));
}

void LobbyView::MakeCards() {
    while (_tableViews.size() < MaxTableViewCount) {
        TableViewEntry& card = AddToCarousel(*tableTemplate, *tableScroller);
        _onCardPressed.Add(card.OnSitRequested, [this](int seat, const TableModel& table) {
            if (_listener) _listener->OnSitRequested(seat, table);
        });
        _onCardPressed.Add(card.OnProfileRequested, [this](const std::string& userId) {
            if (_listener) _listener->OnProfileRequested(userId);
        });
        _tableViews.emplace_back(&card);
    }
    TurnToFirstTable();
}

void LobbyView::FillCards() {
    if (_tables.empty()) return;
    for (const int position : {_scrollIndex - 1, _scrollIndex, _scrollIndex + 1}) {
        TableViewEntry& card = *_tableViews[WrapIndex(position, _tableViews.size())];
        if (card.IsPressed()) continue;    // a player who is about to sit down gets the table that he sees
        card.SetPlayerName(_userName);
        card.UpdateTableModel(_tables[WrapIndex(position, _tables.size())]);
    }
}

// Forgets the old tables, so that TurnAlong begins the next list at its first one.
void LobbyView::TurnToFirstTable() {
    _tables.clear();
    tableScroller->MoveToIndexWithNoAnimation(0);
}

void LobbyView::OnScrollIndexChanged(int index) {
    const int latest = std::exchange(_scrollIndex, index);
    if (_listener && !_tableViews.empty()) _listener->OnScrollIndexChanged(latest, index, _tableViews, _tables);
}

void LobbyView::GenerateRoomListScroller(const RoomModelList::Rooms& rooms, int currentRoomId) {
    for (const auto& item : std::exchange(_scrollerRoomList, {})) {
        roomScroller->RemoveView(*item);
        item->GetNode().Destroy();
    }
    _roomIndex = 0;
    for (int place = 0; const auto& room : rooms) {
        RoomListItem& item = AddToCarousel(*roomTemplate, *roomScroller);
        item.SetText(room->Name);
        item.SetPlace(place);
        _scrollerRoomList.emplace_back(&item);
        if (room->Id == currentRoomId) _roomIndex = place;
        ++place;
    }
    SpaceOutRooms();
    roomScroller->MoveToIndexWithNoAnimation(_roomIndex);
}

// The neighbours of the front plate keep their place and size, however many rooms share the circle.
void LobbyView::SpaceOutRooms() {
    constexpr float preferred = RadialScrollView::PreferredViewCount;
    const float count = std::max(static_cast<float>(_scrollerRoomList.size()), preferred);
    const float angle = 2 * std::numbers::pi_v<float> / count;
    roomScroller->SetScrollRadius(roomSpacing / std::sin(angle) * preferred / count);
    roomScroller->SetMinScale(1 - 2 * (1 - RoomListItem::NeighbourScale) / (1 - std::cos(angle)));
}

void LobbyView::OnRoomListScrollerIndexChanged(int index) {
    if (_scrollerRoomList.empty()) return;
    const int roomIndex = static_cast<int>(WrapIndex(index, _scrollerRoomList.size()));
    Logger::Info("Room list scroll end, index: {0}, roomIndex: {1}", index, roomIndex);
    if (std::exchange(_roomIndex, roomIndex) != roomIndex) TurnToFirstTable();
    if (_listener) _listener->OnRoomIndexChanged(roomIndex);
}

}    // namespace Tessaro
