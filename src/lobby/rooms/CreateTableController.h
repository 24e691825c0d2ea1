#pragma once
#include "lobby/LobbyScreens.h"
#include "lobby/rooms/ICreateTableView.h"
#include "shell/screens/BaseController.h"
#include "store/Shortage.h"

namespace Tessaro {

class ActiveGameModel;
class UserModel;
struct IRequestService;

// Opens a new table in the current room. It stays open until the server's answer leads to the table.
class CreateTableController : public BaseController,
                              public ICreateTableController,
                              public ICreateTableListener,
                              public IBackButtonClickable {
public:
    CreateTableController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;    // a player with too few chips is told

    void OnCreateRequested() override;
    void OnCloseRequested() override { Context->Close<ICreateTableController>(); }
    void OnBetOptionChanged(std::int64_t gameCost) override { _bet = gameCost; }
    void OnTableTypeChanged(bool isPairs) override { _isPairs = isPairs; }
    void OnAndroidBack() override { OnCloseRequested(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewShown() override;

private:
    const std::shared_ptr<CurrentRoomModel> _currentRoom;
    const std::shared_ptr<RoomModelList> _roomList;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const ShortagePopups _shortagePopups;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<IRequestService> _requestService;
    engine::Ref<ICreateTableView> _createTableView;
    std::int64_t _bet = 0;
    bool _isPairs = false;
};

}    // namespace Tessaro
