#pragma once
#include "table/rules/PlayerRack.h"

namespace Tessaro {

// The player's own rack, in step with the server: it sends the discards, follows the game, and builds the hand anew
// when the server refused a move.
class RemotePlayerRack : public PlayerRack {
public:
    RemotePlayerRack(IServiceLocator& locator, IContext* context);

    std::string UserId() const override { return _userId; }
    void SetUserId(std::string userId) { _userId = std::move(userId); }
    void SetUserIdFromPosition(int position);

protected:
    void OnViewShown() override;
    void OnViewUnloadStarted() override;
    void OnTilePushedToStackPile(const TilePtr& tile) override;
    std::string GetUserId() const override { return _userId; }

    virtual void OnGameEnd();
    virtual TilePtr GetTile(int tileId) = 0;

    // A new hand. Whoever's turn it is may discard with fifteen tiles, and draw with fourteen. It is sorted, after a
    // refused move too, but not after a reconnect.
    void PrepareRack(const std::vector<int>& tileIds, int starterPosition, bool isReconnect = false);

private:
    void OnGameStarted();
    void OnThrowTile(int tileId);

    std::string _userId;    // while the player sits there
    engine::Subscriptions _subscriptions;
    engine::Subscription _onFinishRefused;
};

}    // namespace Tessaro
