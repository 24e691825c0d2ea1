#pragma once
#include "app/contexts/BaseContext.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

struct MenuContextInitializer : IContextInitializer {
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;
};

// Between two tables: the home screen and all that opens from there.
class MenuContext : public BaseContext {
public:
    explicit MenuContext(std::shared_ptr<IServiceLocator> serviceLocator);
    std::optional<engine::Task<>> ShowMain() override;

private:
    void CreateTournamentControllers();
    void CreateLoyaltyControllers();
    void CreateMainController();
    void CreateHudController();
    void CreateFriendController();
    void CreateLobbyController();
    void CreateTableController();
    void CreateTableFilterController();
    void CreateFriendRequestIncomingController();
    void CreateSettingsController();
    void CreateCampaignControllers();
    engine::Task<> ShowHome();
};

}    // namespace Tessaro
