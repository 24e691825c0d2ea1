#pragma once
#include <memory>

#include "engine/base/event.h"

namespace Tessaro {

class HomeScreen;
struct ICampaignManager;
class ProductsData;
class TournamentLobbyModel;

// The button of the running offer, with its countdown.
class HomeCampaign {
public:
    explicit HomeCampaign(HomeScreen& screen);

    void Start();    // once the view is loaded; the offer is chosen when the store's prices are known
    void Open() const;
    void End();

private:
    void Prepare();

    HomeScreen& _screen;
    const std::shared_ptr<ICampaignManager> _campaigns;
    const std::shared_ptr<ProductsData> _products;
    const std::shared_ptr<TournamentLobbyModel> _tournamentLobby;
    engine::Subscription _onProductsReady;
};

}    // namespace Tessaro
