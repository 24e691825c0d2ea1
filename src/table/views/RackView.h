/*
 * Holds what the racks' views share: the stack they discard onto, the rack they answer to and
 * where the pile stands. The setters have to run before PushToStack, which needs the stack view or
 * the rack.
 */
#pragma once
#include "table/objects/TableObjectInterfaces.h"
#include "table/views/TableViewInterfaces.h"
#include "table/views/TileViewContainer.h"

namespace Tessaro {

class StackView;

// Base of all racks' views.
class RackView : public TileViewContainer, public IRackView {
public:
    // Ignores the seat; a view that depends on it has to override this.
    void SetPosition(TablePosition) override {}
    void SetStackView(const engine::Ref<IStackPileView>& stackView) override;
    void SetRack(const std::shared_ptr<IRack>& rack) override { Rack = rack; }
    void SetPoolViewPosition(engine::Vec3 position) override { PoolViewPosition = position; }
    const engine::Ref<Tessaro::StackView>& StackView() const { return _stackView; }

protected:
    void PushToStack(TileView& tileView);

    engine::Ref<Tessaro::StackView> _stackView;    // which it discards onto
    std::weak_ptr<IRack> Rack;
    engine::Vec3 PoolViewPosition;    // in the world
};

}    // namespace Tessaro
