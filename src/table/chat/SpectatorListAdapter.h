#pragma once
#include "engine/ui/list_view.h"
#include "shell/ui/NewRows.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

// Shows the spectators in its node's list.
class SpectatorListAdapter : public engine::Component {
public:
    std::function<void(std::int64_t userId)> OnSpectatorSelected;

    void SetSpectators(const std::vector<TablePlayerPtr>& list);    // ignored while hidden
    void OnCreated() override;
    void OnLateUpdate(float seconds) override;

private:
    engine::Ref<engine::ListView> _list;
    std::vector<TablePlayerPtr> _data;
    NewRows<std::vector<TablePlayerPtr>> _newData;
};

}    // namespace Tessaro
