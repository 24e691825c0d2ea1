#include "dev_scenarios/samples/Samples.h"
#include "lobby/invitations/views/InviteFromTableView.h"
#include "lobby/invitations/views/InviteToTableView.h"
#include "lobby/invite_links/InvitePopUpView.h"
#include "lobby/rooms/views/CreateTableView.h"
#include "lobby/rooms/views/LobbyView.h"
#include "lobby/rooms/views/TableFilterView.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

RoomModelList::Rooms SampleRooms() {
    RoomModelList::Rooms rooms;
    for (const char* name : {"Çay Bahçesi", "Usta Salonu", "Boğaz Vapuru", "Köy Kahvesi", "Gece Kulübü"})
        rooms.push_back(std::make_shared<RoomModel>(
            RoomModel{.Name = name, .Id = static_cast<int>(rooms.size()) + 1, .Users = 1284, .MinCost = 5000}));
    return rooms;
}

RoomContent SampleRoomContent() {
    RoomModelList list;
    list.SetRooms(SampleRooms());
    return RoomContent::Of(*SampleRooms()[1], list);
}

const ITableFilter::Tables& SampleLobbyTables() {
    using enum LoyaltyType;
    int userId = 0;
    const auto player = [&](const char* name, LoyaltyType tier = Plus) {
        return TableSeatPlayerModel{std::to_string(++userId), name, "", true, tier};
    };
    const auto table = [](std::int64_t cost, std::int64_t pot, bool isPairs, decltype(TableModel::Users) users) {
        return std::make_shared<TableModel>(TableModel{1, "", std::move(users), cost, pot, 4, isPairs});
    };
    static const ITableFilter::Tables tables{
        table(5500, 5000, false, {{}, player("Zeynep Aksoy", Elite), player("Mehmet Yılmaz"), player("Hasan Bal")}),
        table(555'500'000, 125'000'000, false,
              {{}, player("Abdurrahmangazi Mustafa Karaosmanoğlu", Elite), player("Şükran Tan", Vip), {}}),
        table(11'000, 10'000, true, {player("Ayşe Kaya"), {}, player("Rıfat Kaptan"), player("Elif Su")})};
    return tables;
}

std::vector<InviteTablePlayer> SampleInvitees() {
    using enum LoyaltyType;
    return {{1, "Mehmet Yılmaz", 417'892, 31, false, "", Plus, true},
            {2, "Rıfat Kaptan", 2'400'000, 41, false, "", Elite, true},
            {3, "Çiğdem Tan", 384'500, 17, true, "", Plus, true},
            {4, "Abdurrahmangazi Mustafa Karaosmanoğlu", 999'990'000, 122, false, "", Plus, true},
            {5, "Şükran Aksoy", 11'700'000, 58, false, "", Vip, true},
            {6, "Elif Su", 52'000, 9, false, "", Plus, true}};
}

void FillSampleLobby(engine::Node& node) {
    auto& view = *node.Get<LobbyView>();
    view.GenerateRoomListScroller(SampleRooms(), 2);
    view.SetLobbyParameters(Util::Localized("players_count", 1284), "", "Oğuz Demir");
    view.SetVisibleNotEligibleView(true, false);
    view.SetTablesStatus(SampleLobbyTables());
    view.UpdateFriendBadge(3);
}

}    // namespace

void AddLobbySamples(engine::ViewSamples& samples) {
    samples.Add("LobbyView", FillSampleLobby);
    samples.Add("CreateTableView", [](engine::Node& node) {
        constexpr BetLimits limits{5000, 656'700};
        auto& view = *node.Get<CreateTableView>();
        view.SetListener({});
        view.SetBetParameters(limits);
        view.SetRoomContent(SampleRoomContent(), limits);
    });
    samples.Add("TableFilterView", [](engine::Node& node) {
        auto& view = *node.Get<TableFilterView>();
        view.SetBetParameters(3, TableFilterOptions().GetBetOptionsText());
        view.SetTablePairFilter(TableTypeFilter::Pairs);
        view.SetRoomContent(SampleRoomContent(), Util::NumberToString(5000));
    });
    samples.Add("InviteToTablePopup", [](engine::Node& node) {
        auto& view = *node.Get<InviteToTableView>();
        view.Initialize();
        view.FillView(SampleInvitees());
    });
    samples.Add("InviteFromTablePopup", [](engine::Node& node) {
        const auto players = SampleInvitees();
        node.Get<InviteFromTableView>()->FillView({.IsPairs = true,
                                                   .GameCost = 25'000,
                                                   .Jackpot = 1'200'000,
                                                   .WaitingPlayers = {players.begin() + 1, players.begin() + 4}});
    });
    samples.Add("SharePopUp", [](engine::Node& node) {
        auto& view = *node.Get<InvitePopUpView>();
        view.SetLink("https://davet.example/k7Qm2x");
        view.SetImagesByLanguage(engine::Culture::Current().turkishLetters ? "tr" : "en");
    });
}

}    // namespace Tessaro
