/*
 * Hands out a pooled item that is inactive, or else a new copy of the reference item, activated in
 * both cases.
 */
#include "shell/ui/NodePoolableController.h"

#include <algorithm>

namespace Tessaro {

IPoolable& NodePoolableController::GetItem(IPoolable& reference, engine::Node* parent) {
    // The first reference stays the template; later ones are ignored while it is linked.
    if (!_referenceItem) _referenceItem = &dynamic_cast<NodePoolableItem&>(reference);
    // Must come before the search, which dereferences the links it visits.
    std::erase_if(_poolableItems, [](const auto& item) { return !item || item->IsDestroyed(); });
    auto item =
        std::find_if(_poolableItems.begin(), _poolableItems.end(), [](const auto& each) { return !each->IsActive(); });
    if (item == _poolableItems.end())
        item = _poolableItems.insert(item, _referenceItem->GetNode().Copy(parent)->Get<NodePoolableItem>());
    (*item)->SetActive(true);
    return **item;
}

void NodePoolableController::Dispose() {
    for (const auto& item : _poolableItems)
        if (item) item->GetNode().Destroy();
    _poolableItems.clear();
}

}    // namespace Tessaro
