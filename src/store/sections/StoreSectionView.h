/*
 * Gives sections a common identity, callbacks for purchases and codes, and a switch for
 * interaction. Code outside assigns the callbacks and calls the public methods; subclasses supply
 * SetInteractable, which the enabling and disabling calls share.
 */
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/scene/fields.h"
#include "engine/ui/rectangle.h"
#include "store/models/StoreData.h"

namespace Tessaro {

// Base of the sections of a list-style store.
class StoreSectionView : public engine::Component {
public:
    // Empty until assigned, and calling an empty function throws, so test it first.
    std::function<void(const std::shared_ptr<ProductItem>&)> OnBuyItemButtonClick;
    std::function<void(EStoreSection, const std::string& code)> OnCodeSubmitted;

    EStoreSection Section() const { return section; }
    engine::Rectangle& RectTransform() const { return engine::Rectangle::Of(GetNode()); }

    void EnableInteraction() { SetInteractable(true); }
    void DisableInteraction() { SetInteractable(false); }
    virtual void MakeIdleAnimation() {}

    void Describe(engine::Fields& fields) override { fields.Value("section", section); }

private:
    virtual void SetInteractable(bool interactable) = 0;

    EStoreSection section = EStoreSection::None;
};

}    // namespace Tessaro
