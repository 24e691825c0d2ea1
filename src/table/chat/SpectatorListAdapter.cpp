#include "table/chat/SpectatorListAdapter.h"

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
    if (_list && _list->IsActive()) _newData.Set(list);
}

void SpectatorListAdapter::OnLateUpdate(float) {
    if (auto players = _newData.Take()) {
        _data = std::move(*players);
        _list->SetItems(static_cast<int>(_data.size()));
    }
}

}    // namespace Tessaro
