#pragma once
#include "lobby/rooms/ITableFilterView.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

class CurrentRoomModel;
class UserModel;
struct IRequestService;
struct ITrackService;

// Chooses which tables the lobby shows. A choice is stored at once, even if the player then closes the popup.
class TableFilterController : public BaseController, public ITableFilterListener, public IBackButtonClickable {
public:
    TableFilterController(IServiceLocator& locator, IContext* context);

    void OnFilterSelected() override;
    void OnCloseRequested() override;
    void OnBetOptionChanged(int index) override { _options->SetBetOptionIndex(index); }
    void OnTableTypeFilterChanged(TableTypeFilter type) override { _options->TableTypeFilter = type; }
    void OnAndroidBack() override { OnCloseRequested(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewShown() override;

private:
    const std::shared_ptr<ITableFilter> _tableFilter;
    const std::shared_ptr<CurrentRoomModel> _currentRoom;
    const std::shared_ptr<RoomModelList> _roomList;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<TableFilterOptions> _options;
    const std::shared_ptr<IRequestService> _requestService;
    const float _minPercent;
    engine::Ref<ITableFilterView> _filterView;
};

}    // namespace Tessaro
