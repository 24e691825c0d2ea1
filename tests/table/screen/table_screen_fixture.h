#pragma once
#include "app/contexts/GameContext.h"
#include "engine/ui/text.h"
#include "lobby/info_bar/InfoBarController.h"
#include "server_link/messaging/ServerCommands.h"
#include "shell/ui/UiButton.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"
#include "table/screen/BasicGameController.h"
#include "table/screen/EndGamePopupController.h"
#include "table/screen/GoingDoublePopupController.h"
#include "table/screen/StartGamePopupController.h"
#include "tests/app/client_fixture.h"
#include "tests/support/fakes/analytics.h"
#include "tests/support/fakes/experiments.h"

namespace tests {

// The context of the game with nothing but what belongs to the table's screen.
class ScreenContext : public BaseContext, public IGameContext {
public:
    explicit ScreenContext(const std::shared_ptr<IServiceLocator>& locator) : BaseContext(locator) {
        locator->Add<InfoBarModel>(std::make_shared<InfoBarModel>());
        Add<IGoingDoublePopupController>(std::make_shared<GoingDoublePopupController>(*locator, this));
        Add<BaseGameController>(std::make_shared<BasicGameController>(*locator, this));
        Add<EndGamePopupController>(std::make_shared<EndGamePopupController>(*locator, this));
        Add<IStartGamePopupController>(std::make_shared<StartGamePopupController>(*locator, this));
        Add<InfoBarController>(std::make_shared<InfoBarController>(*locator, this));
    }
    using BaseContext::Get, BaseContext::ServiceLocator;
    std::optional<engine::Task<>> ShowMain() override {
        engine::ReportIfFails(Get<InfoBarController>()->Show(nullptr));
        return Get<BaseGameController>()->Show(nullptr);
    }
    engine::Task<> ReArrangeAllGameItemConnections() override { return ++arrangements, engine::Task<>::Done(); }
    int arrangements = 0;
};

// The player, number 1, is called Oğuz. Bet 25.000, pot 300.000.
class TableScreenTest : public ClientTest {
protected:
    void Enter(int seat, int players, double waiting = 4) {
        Replace<IOptimizationService>(std::make_shared<fakes::Experiments>());
        Replace<IThirdPartyTrackService>(thirdParties);
        StartAtLogin();
        game = Get<ActiveGameModel>();
        user = Get<UserModel>();
        user->UserId = "1";
        user->Chips = 1'000'000;
        game->MyPosition = seat;
        game->GameCost = 25'000;
        game->SafeChip = 300'000;
        for (int i = 0; i < players; ++i) Join(i + 1, i);
        if (seat < 0) Join(1, -1);
        const auto makeMenu = [this](const std::shared_ptr<IServiceLocator>& locator) {
            return std::make_shared<TestContext>(locator, events, ViewName::LobbyView);
        };
        const auto makeScreen = [this](const std::shared_ptr<IServiceLocator>& locator) {
            const auto made = std::make_shared<ScreenContext>(locator);
            screen = made;
            return made;
        };
        const auto initializer = std::make_shared<GameContextInitializer>();
        std::dynamic_pointer_cast<TransitionManager>(Get<ITransitionManager>())
            ->Initialize(*master, {{ContextInitializerType::Menu, {initializer, makeMenu}},
                                   {ContextInitializerType::Game, {initializer, makeScreen}}});
        Switch(ContextInitializerType::Game);
        Wait(waiting);
        remoteLayer->commands.clear();
    }
    void Join(std::int64_t id, int position) {
        constexpr const char* names[] = {"", "Oğuz", "Çiğdem", "Rıfat", "Şükran"};
        const auto player = std::make_shared<TablePlayer>();
        player->UserId = id;
        player->UserName = names[id];
        player->Position = position;
        player->Chips = 500'000;
        game->OnPlayerJoinToGame(player);
    }
    void Play() {
        game->BeginGame({.SafeChip = game->SafeChip, .Trump = game->Trump});
        Wait(0.5);
    }
    // The winners are players by their number.
    void End(const std::vector<std::int64_t>& winners, bool isPotWon = false, int lastTile = 20) {
        std::vector<TablePlayerPtr> players;
        for (const std::int64_t id : winners) players.push_back(game->GetPlayerFromUserId(id));
        game->EndGame(winners.empty() ? 0 : winners.front(), {}, {{}, players, lastTile, isPotWon, 1000, 301});
        Wait(0.5);
    }

    static bool CanPress(const std::string& path) { return Find(path)->Get<UiButton>()->IsInteractable(); }
    bool IsInMenu() const { return user->CurrentContext == ContextType::Menu; }
    std::vector<int> TakeCommands() { return std::exchange(remoteLayer->commands, {}); }

    std::shared_ptr<ActiveGameModel> game;
    std::shared_ptr<UserModel> user;
    std::weak_ptr<ScreenContext> screen;
    std::shared_ptr<fakes::ThirdPartyTracking> thirdParties = std::make_shared<fakes::ThirdPartyTracking>();
};

}    // namespace tests
