#pragma once
#include "engine/scene/node.h"

namespace Tessaro {

struct IPoolable {
    virtual ~IPoolable() = default;
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool active) = 0;
};

// Hands out copies of one template, and reuses those put away.
struct IPoolableController {
    virtual ~IPoolableController() = default;
    virtual void Dispose() = 0;

    // The first request's reference is the template. Without a parent a new copy stands at the world's origin.
    template <class T> T& GetPoolableItem(T& reference, engine::Node* parent = nullptr) {
        return dynamic_cast<T&>(GetItem(reference, parent));
    }

protected:
    virtual IPoolable& GetItem(IPoolable& reference, engine::Node* parent) = 0;
};

}    // namespace Tessaro
