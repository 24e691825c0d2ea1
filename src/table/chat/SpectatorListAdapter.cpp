#include "table/chat/SpectatorListAdapter.h"

#include <utility>

#include "engine/input/input.h"
#include "table/chat/SpectatorListItem.h"

namespace Tessaro {

void SpectatorListAdapter::OnCreated() {
    _list = GetNode().Get<engine::ListView>();
    _list->SetCalls(
        [this](engine::Node& row, int item) {
            row.Get<SpectatorListItem>()->Setup(*_data.at(item), OnSpectatorSelected, item);
        },
        [](engine::Node& row) { row.Get<SpectatorListItem>()->PrepareForReuse(); });
}

void SpectatorListAdapter::SetSpectators(const std::vector<TablePlayerPtr>& list) {
    if (_list && _list->IsActive()) _newData = list;
}

// A list that changes under the finger would take the press away from its player.
void SpectatorListAdapter::OnLateUpdate(float) {
    if (!_newData || engine::input.IsHeld()) return;
    _data = *std::exchange(_newData, std::nullopt);
    _list->SetItems(static_cast<int>(_data.size()));
}

}    // namespace Tessaro
