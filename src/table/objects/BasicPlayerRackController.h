#pragma once
#include "engine/motion/tween.h"
#include "table/objects/RemotePlayerRack.h"

namespace Tessaro {

struct IBasicPopupManager;

// The rack of a player who sits at the table, with its view.
class BasicPlayerRackController : public RemotePlayerRack {
public:
    BasicPlayerRackController(IServiceLocator& locator, IContext* context);

    bool IsFilled() const override { return !GetUserId().empty(); }
    void GoToDouble() override;    // asks the player first

protected:
    engine::Task<> LoadView() override;
    void OnViewUnloadStarted() override;
    void OnGameEnd() override;
    TilePtr GetTile(int tileId) override { return std::make_shared<Tile>(tileId, Indicator); }

private:
    bool IsTournament() const;

    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    engine::DelayedCall _winnersHand;
};

}    // namespace Tessaro
