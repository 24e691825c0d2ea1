#pragma once
#include <memory>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/image.h"
#include "lobby/rooms/views/TableProfileViewEntry.h"
#include "shell/ui/ScrollableView.h"

namespace Tessaro {

// The card of one table in the lobby's carousel.
class TableViewEntry : public ScrollableView {
public:
    engine::Event<int, const TableModel&> OnSitRequested;    // with the seat
    engine::Event<const std::string&> OnProfileRequested;

    void Initialize() override;
    void SetPlayerName(const std::string& name);    // the player's own, which free seats show
    void SetTableModel(std::shared_ptr<const TableModel> table);
    // From a new list. Seats whose press now does something else ignore presses for a moment.
    void UpdateTableModel(std::shared_ptr<const TableModel> table);
    const std::shared_ptr<const TableModel>& GetTableModel() const { return _tableModel; }
    bool IsPressed() const { return _isPressed && engine::input.IsHeld(); }

    void Describe(engine::Fields& fields) override;

private:
    void OnSeatPressed(int index, bool sits);

    std::vector<engine::Ref<TableProfileViewEntry>> profileViews;    // by seat
    engine::Ref<engine::Image> background, playerTypeIcon, stripImage;
    engine::Ref<engine::Text> betText, playerTypeText, coinText;
    engine::SpritePtr defaultBackground, specialBackground, singlesIcon, pairsIcon, singleStrip, pairStrip;

    std::shared_ptr<const TableModel> _tableModel;
    bool _isPressed = false;    // whether the last press was on this card
    engine::Subscriptions _onSeatPressed;
    engine::Subscription _onPress;
};

}    // namespace Tessaro
