#include "lobby/rooms/views/TableViewEntry.h"

#include "engine/scene/fields.h"
#include "shell/screens/WinterThemeApplier.h"
#include "shell/ui/ButtonBase.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"

namespace Tessaro {

// Where a press on the seat leads: to who sits there, or else to the table.
static std::pair<std::string, std::int64_t> GoalOf(const TableModel& table, std::size_t seat) {
    if (seat < table.Users.size() && table.Users[seat]) return {table.Users[seat]->UserId, 0};
    return {"", table.Id};
}

void TableViewEntry::Describe(engine::Fields& fields) {
    ScrollableView::Describe(fields);
    fields.Links("profileViews", profileViews);
    fields.Link("background", background);
    fields.Link("playerTypeIcon", playerTypeIcon);
    fields.Link("stripImage", stripImage);
    fields.Link("betText", betText);
    fields.Link("playerTypeText", playerTypeText);
    fields.Link("coinText", coinText);
    fields.Value("defaultBackground", defaultBackground);
    fields.Value("specialBackground", specialBackground);
    fields.Value("singlesIcon", singlesIcon);
    fields.Value("pairsIcon", pairsIcon);
    fields.Value("singleStrip", singleStrip);
    fields.Value("pairStrip", pairStrip);
}

void TableViewEntry::Initialize() {
    ScrollableView::Initialize();
    if (auto* winter = GetNode().GetInChildren<WinterThemeApplier>()) winter->StartAnimations();
    _onSeatPressed.Clear();
    for (int index = 0; const auto& seat : profileViews) {
        seat->Index = index++;
        _onSeatPressed.Add(seat->OnButtonPressed, [this](int pressed, bool sits) { OnSeatPressed(pressed, sits); });
    }
    _onPress = engine::input.PressedOn.Subscribe(
        [this](const engine::Node* hit) { _isPressed = hit && hit->IsInside(GetNode()); });
    background->SetSprite(defaultBackground);
}

void TableViewEntry::SetPlayerName(const std::string& name) {
    for (const auto& seat : profileViews) seat->SetDefaultName(name);
}

void TableViewEntry::SetTableModel(std::shared_ptr<const TableModel> table) {
    betText->SetText(Util::ChipFormat(table->Bet));
    coinText->SetText(Util::ChipFormat(table->GameCost));
    playerTypeText->SetKey(table->IsPairs ? "pairs" : "singles");
    playerTypeIcon->SetSprite(table->IsPairs ? pairsIcon : singlesIcon);
    stripImage->SetSprite(table->IsPairs ? pairStrip : singleStrip);
    const bool isSpecial = table->GameCost >= Constants::Loyalty::VipTableBetThreshold;
    background->SetSprite(isSpecial ? specialBackground : defaultBackground);
    for (int index = 0; const auto& seat : profileViews) {
        seat->GetNode().SetActive(index < table->MaxPlayerCount);
        if (index < std::ssize(table->Users)) seat->SetPlayer(table->Users[index]);
        ++index;
    }
    _tableModel = std::move(table);
}

void TableViewEntry::UpdateTableModel(std::shared_ptr<const TableModel> table) {
    const auto before = _tableModel;
    SetTableModel(std::move(table));
    for (std::size_t seat = 0; seat < profileViews.size(); ++seat)
        if (!before || GoalOf(*before, seat) != GoalOf(*_tableModel, seat))
            GiveTimeToLook(profileViews[seat]->GetNode());
}

void TableViewEntry::OnSeatPressed(int index, bool sits) {
    const auto table = _tableModel;    // a handler may fill the card anew
    if (!table) return;
    if (sits) OnSitRequested.Raise(index, *table);
    else OnProfileRequested.Raise(table->Users[index]->UserId);
}

}    // namespace Tessaro
