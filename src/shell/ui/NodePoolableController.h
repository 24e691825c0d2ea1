#pragma once
#include <vector>

#include "shell/ui/IPoolableController.h"

namespace Tessaro {

// Base of what is pooled. Hidden, it is back in the pool.
class NodePoolableItem : public engine::Component, public IPoolable {
public:
    bool IsActive() const override { return GetNode().IsActive(); }
    void SetActive(bool active) override { GetNode().SetActive(active); }
};

// A pool of one kind of scene items. It ends with the items' scene, or by Dispose.
class NodePoolableController : public IPoolableController {
public:
    void Dispose() override;

protected:
    IPoolable& GetItem(IPoolable& reference, engine::Node* parent) override;

private:
    engine::Ref<NodePoolableItem> _referenceItem;
    std::vector<engine::Ref<NodePoolableItem>> _poolableItems;
};

}    // namespace Tessaro
