#pragma once
#include <optional>

#include "engine/ui/text.h"
#include "lobby/models/TableModel.h"
#include "shell/ui/RemoteUiImage.h"
#include "social/loyalty/LoyaltyElementView.h"

namespace Tessaro {

// A seat on a table's card: the player who sits there, or the button to sit down.
class TableProfileViewEntry : public engine::Component {
public:
    engine::Event<int, bool> OnButtonPressed;    // its index, and whether it is free
    int Index = 0;

    void SetDefaultName(std::string name) { _defaultName = std::move(name); }    // shown while it is free
    void SetPlayer(const std::optional<TableSeatPlayerModel>& player);
    void OnClick() { OnButtonPressed.Raise(Index, !_player); }

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<RemoteUiImage> profileImage;
    engine::Ref<engine::Node> profileHolder, sitButton;    // the holder is the profile's button, too
    engine::Ref<engine::Text> nameText;
    engine::Ref<LoyaltyElementView> loyaltyElementView;

    std::optional<TableSeatPlayerModel> _player;
    std::string _defaultName;
};

}    // namespace Tessaro
