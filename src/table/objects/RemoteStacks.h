#pragma once
#include "table/rules/StackPile.h"

namespace Tessaro {

// The stack that the player draws from.
class RemotePlayerStack : public PlayerStackPile {
public:
    RemotePlayerStack(IServiceLocator& locator, IContext* context);
    bool TryToPush(const TilePtr& tile) override;

protected:
    void OnViewUnloadStarted() override;

private:
    engine::Subscriptions _subscriptions;
};

// Every other stack: the server tells who draws from it.
class RemoteStackPile : public StackPile {
public:
    using StackPile::StackPile;

protected:
    void OnViewLoaded() override;

private:
    void OnPickTile(bool isFromPool, bool isAutoMove);
};

}    // namespace Tessaro
