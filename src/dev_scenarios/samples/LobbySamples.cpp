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
    const auto player = [](int id, const char* name, LoyaltyType tier = Plus) {    // the id chooses the picture
        return TableSeatPlayerModel{std::to_string(id), name, "", /*IsLoyaltyVisible=*/true, tier};
    };
    const auto table = [](std::int64_t cost, std::int64_t pot, bool isPairs, decltype(TableModel::Users) users) {
        return std::make_shared<TableModel>(TableModel{1, "", std::move(users), cost, pot, 4, isPairs});
    };
    static const ITableFilter::Tables tables{
        table(5500, 5000, /*isPairs=*/false,
              {{}, player(2, "Zeynep Aksoy", Elite), player(3, "Mehmet Yılmaz"), player(5, "Hasan Bal")}),
        table(555'500'000, 125'000'000, /*isPairs=*/false,
              {{}, player(9, "Abdurrahmangazi Mustafa Karaosmanoğlu", Elite), player(4, "Şükran Tan", Vip), {}}),
        table(11'000, 10'000, /*isPairs=*/true,
              {player(6, "Ayşe Kaya"), {}, player(11, "Rıfat Kaptan"), player(8, "Elif Su")})};
    return tables;
}

std::vector<InviteTablePlayer> SampleInvitees() {
    using enum LoyaltyType;
    return {{3, "Mehmet Yılmaz", 417'892, 31, /*IsInvited=*/false, "", Plus, /*IsLoyaltyVisible=*/true},
            {5, "Rıfat Kaptan", 2'400'000, 41, false, "", Elite, true},
            {2, "Çiğdem Tan", 384'500, 17, true, "", Plus, true},
            {9, "Abdurrahmangazi Mustafa Karaosmanoğlu", 999'990'000, 122, false, "", Plus, true},
            {4, "Şükran Aksoy", 11'700'000, 58, false, "", Vip, true},
            {8, "Elif Su", 52'000, 9, false, "", Plus, true}};
}

void FillSampleLobby(engine::Node& node, ThemeType theme) {
    auto& view = *node.GetInChildren<LobbyView>();
    view.GenerateRoomListScroller(SampleRooms(), 2);
    view.SetLobbyParameters(Util::Localized("players_count", 1284), "", "Oğuz Demir");
    view.SetVisibleNotEligibleView(/*isEligible=*/true, /*hasNoTables=*/false);
    view.SetTablesStatus(SampleLobbyTables());
    view.UpdateFriendBadge(3);
    for (auto* each : node.GetAllInChildren<BaseView>()) each->ApplyTheme(theme);
}

}    // namespace

void AddLobbySamples(engine::ViewSamples& samples) {
    using enum ThemeType;
    for (const auto& [name, theme] : {std::pair("LobbyView", Default),
                                      {"LobbyWinter", WinterTheme},
                                      {"LobbyRamazan", Ramazan},
                                      {"LobbyRepublicDay", RepublicDay}})
        samples.Add(name, [theme = theme](engine::Node& node) { FillSampleLobby(node, theme); });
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
    for (const auto& [name, link] :
         {std::pair("SharePopUp", "https://davet.example/k7Qm2x"), {"SharePopUpWithoutLink", ""}})
        samples.Add(name, [link](engine::Node& node) {
            auto& view = *node.Get<InvitePopUpView>();
            view.SetLink(link);
            view.SetImagesByLanguage(engine::Culture::Current().turkishLetters ? "tr" : "en");
        });
}

}    // namespace Tessaro
