#include "lobby/home/HomeCampaign.h"

#include "lobby/home/HomeScreen.h"
#include "server_link/models/UserModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "store/campaigns/ICampaignManager.h"
#include "store/models/ProductsData.h"

namespace Tessaro {

HomeCampaign::HomeCampaign(HomeScreen& screen)
    : _screen(screen)
    , _campaigns(screen.Locator->Require<ICampaignManager>())
    , _products(screen.Locator->Require<ProductsData>())
    , _tournamentLobby(screen.Locator->Require<TournamentLobbyModel>()) {}

void HomeCampaign::Start() {
    _screen.Listen(_campaigns->OnCampaignButtonStatusChanging,
                   [this](bool isActive) { _screen.View->SetCampaignButtonActive(isActive); });
    if (_products->IsMobileProductsReady) Prepare();
    else _onProductsReady = _products->OnMobileProductsReady.Subscribe([this] { Prepare(); });
}

void HomeCampaign::Prepare() {
    _onProductsReady.Cancel();
    if (_tournamentLobby->IsActive()) return;
    const auto onTick = [view = _screen.View, user = _screen.User](std::int64_t remainingSeconds) {
        if (view && user->CurrentContext == ContextType::Menu) view->SetCampaignRemainingTime(remainingSeconds);
    };
    const auto onFinish = [view = _screen.View] {
        if (view) view->HideCampaignArea();
    };
    _campaigns->RegisterTimerAndPrepareCampaigns(onTick, onFinish);
}

void HomeCampaign::Open() const { _campaigns->ShowCampaignFromButton(); }

void HomeCampaign::End() {
    _onProductsReady.Cancel();
    _campaigns->UnregisterTimerAndDisposeCampaigns();
}

}    // namespace Tessaro
