#pragma once
#include <functional>
#include <string>

#include "engine/scene/fields.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"

namespace Vantor::Ads::Engine::DebugMenu {

// One row of a list that can be chosen.
class PeloraCell : public engine::Component {
public:
    std::string id;
    engine::Ref<engine::Text> primaryLabel;
    engine::Event<PeloraCell&> OnCellSelected;

    void OnCellSelectionButtonPushed() { OnCellSelected.Raise(*this); }
    void Describe(engine::Fields& fields) override;
};

// Fills the scroll area of its node with cells, one below the other.
class PeloraCellList : public engine::Component {
public:
    PeloraCell& Add(const std::string& id, const std::string& label, std::function<void(PeloraCell&)> onSelected);
    void Clear();    // and scrolls to the top

private:
    engine::ScrollArea& ScrollArea() const { return *GetNode().Get<engine::ScrollArea>(); }

    engine::Subscriptions _onSelected;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
