#include "lobby/home/HomeCards.h"

#include "engine/base/saturating.h"
#include "engine/texts/texts.h"
#include "lobby/home/HomeScreen.h"
#include "server_link/models/UserModel.h"
#include "shell/utils/UrlUtils.h"
#include "shell/utils/Util.h"

namespace Tessaro {

HomeCards::HomeCards(HomeScreen& screen, std::shared_ptr<MenuItem> tournamentItem)
    : _screen(screen)
    , _rooms(screen.Locator->Require<RoomModelList>())
    , _crossPromo(screen.Locator->Require<ICrossPromoService>())
    , _tournamentItem(std::move(tournamentItem)) {
    Build();
    screen.Listen(_rooms->OnRoomsUpdated, [this] { ShowPlayersCount(); });
    screen.Listen(engine::texts.LanguageChanged, [this] { ShowPlayersCount(); });
}

void HomeCards::Build() {
    _menuItems = {_classicItem, _tournamentItem};
    _crossPromo->ProcessAssignment();
    if (_crossPromo->IsCrossPromoAvailable()) {
        _menuItems.push_back(std::make_shared<CrossPromoMenuItem>(_crossPromo->CrossPromo()));
        TrackSisterGame("view");
    }
    Show();
}

void HomeCards::Show() {
    if (_screen.View) _screen.View->SetMenuItems(_menuItems);
}

void HomeCards::ShowPlayersCount() {
    if (!_screen.View) return;
    std::int64_t players = 0;
    for (const auto& room : _rooms->GetRooms(MenuItemType::ClassicRooms))
        players = engine::SaturatingAdd(players, room->Users);
    _classicItem->MiddleContent = Util::Localized("players_count_card", Util::NumberToString(players));
    _screen.View->UpdateMenuItem(*_classicItem);
}

void HomeCards::OpenSisterGame() const {
    if (!_crossPromo->IsCrossPromoAvailable()) return;
    TrackSisterGame("click");
    UrlUtils::OpenUrl(_crossPromo->GetUrl());
}

void HomeCards::TrackSisterGame(const char* counter) const {
    _screen.Track({.Counter = counter,
                   .Kingdom = "cross_card:lobby",
                   .Phylum = _crossPromo->TrackPhylum(),
                   .Class = "chip:0:0",
                   .Family = _crossPromo->TrackFamily(),
                   .Attribute = _screen.User->SessionId()});
}

}    // namespace Tessaro
