#include "table/register.h"

#include "table/chat/ChatView.h"
#include "table/chat/SpectatorListItem.h"
#include "table/screen/BasicGameBaseUIView.h"
#include "table/screen/BasicGameProfileView.h"
#include "table/screen/BasicGameUIView.h"
#include "table/screen/EndGamePopupView.h"
#include "table/screen/GoingDoublePopup.h"
#include "table/screen/StartGamePopupView.h"
#include "table/tournament/TournamentEndGameView.h"
#include "table/tournament/TournamentGameBaseUIView.h"
#include "table/tournament/TournamentGameUIView.h"
#include "table/tournament/TournamentPlayerRackView.h"
#include "table/views/BasicPlayerRackView.h"
#include "table/views/BasicRemoteRackView.h"
#include "table/views/BasicRemoteStackView.h"
#include "table/views/PoolView.h"
#include "table/views/StackView.h"
#include "table/views/TileSpriteHolder.h"
#include "table/views/TileView.h"
#include "table/views/TileViewPick.h"
#include "table/views/UITile.h"

namespace Tessaro {

void RegisterTable(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<BasicGameBaseUIView>("BasicGameBaseUIView");
    catalogue.Add<BasicGameProfileView>("BasicGameProfileView");
    catalogue.Add<BasicGameUIView>("BasicGameUIView");
    catalogue.Add<BasicPlayerPoolView>("BasicPlayerPoolView");
    catalogue.Add<BasicPlayerRackView>("BasicPlayerRackView");
    catalogue.Add<BasicPlayerStackView>("BasicPlayerStackView");
    catalogue.Add<BasicRemotePoolView>("BasicRemotePoolView");
    catalogue.Add<BasicRemoteRackView>("BasicRemoteRackView");
    catalogue.Add<BasicRemoteStackView>("BasicRemoteStackView");
    catalogue.Add<BasicTileView>("BasicTileView");
    catalogue.Add<ChatBubble>("ChatBubble");
    catalogue.Add<ChatMessageAdapter>("ChatMessageAdapter");
    catalogue.Add<ChatView>("ChatView");
    catalogue.Add<Core::KovelaAnimation::KovelaAnimController>("KovelaAnimController");
    catalogue.Add<EndGamePopupView>("EndGamePopupView");
    catalogue.Add<GiftButtonView>("GiftButtonView");
    catalogue.Add<GoingDoublePopup>("GoingDoublePopup");
    catalogue.Add<SpectatorListAdapter>("SpectatorListAdapter");
    catalogue.Add<SpectatorListItem>("SpectatorListItem");
    catalogue.Add<StartGamePopupView>("StartGamePopupView");
    catalogue.Add<TileImageHolder>("TileImageHolder");
    catalogue.Add<TileSpriteHolder>("TileSpriteHolder");
    catalogue.Add<TileViewPick>("TileViewPick");
    catalogue.Add<TournamentEndGameView>("TournamentEndGameView");
    catalogue.Add<TournamentGameBaseUIView>("TournamentGameBaseUIView");
    catalogue.Add<TournamentGameUIView>("TournamentGameUIView");
    catalogue.Add<TournamentPlayerRackView>("TournamentPlayerRackView");
    catalogue.Add<UITile>("UITile");
}

}    // namespace Tessaro
