#pragma once
#include <array>

#include "app/contexts/BaseContext.h"
#include "shell/contexts/IContextInitializer.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

class ActiveGameModel;
class BaseGameController;
class BasicGameProfileController;
class Rack;
class RemotePlayerPool;
class StackPile;
class TilePool;
struct ITimeBonusManager;
enum class ViewName;

struct GameContextInitializer : IContextInitializer {
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;
};

// At a table, playing or watching. The player's own seat is at the bottom of the screen, the next ones follow to the
// right; who watches sees the table as seat 0 does.
class GameContext : public BaseContext, public IGameContext {
public:
    explicit GameContext(std::shared_ptr<IServiceLocator> serviceLocator);
    std::optional<engine::Task<>> ShowMain() override { return CreatGameStuffControllers(); }
    void Dispose() override;
    engine::Task<> ReArrangeAllGameItemConnections() override;

    static constexpr int TableCount = 4;        // seats
    enum Place { Bottom, Right, Top, Left };    // in the order of play
    struct TableItems {    // by place; each rack discards onto the stack of its place, which lies at its right
        std::array<std::shared_ptr<Rack>, TableCount> Racks;
        std::array<std::shared_ptr<StackPile>, TableCount> Stacks;
    };
    TableItems Items() const;    // all null before the controllers are made
    std::shared_ptr<RemotePlayerPool> Pool() const;

private:
    using Shows = std::vector<engine::Task<>>;

    void OnContextBack() override;
    void CatchUpWithOwnChips() const;
    void CreateInviteToTableController();
    engine::Task<> CreatGameStuffControllers();
    template <class Type> void MakeProfile(Place place, ViewName viewName);
    template <class T> engine::Task<> ShowRack(Place place);
    Shows ShowPlayersItems();
    Shows ShowWatchersItems();
    engine::Task<> ReplaceWatchersItems();

    std::shared_ptr<BaseGameController> MakeScreens();    // the table's screen and its popups
    int SeatAt(Place place) const;
    static void WireRacksAndStacks(const TableItems& items);
    void WirePool(const TableItems& items) const;
    void LetChipsFlyToOwnSeat() const;    // to where it is now

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<ITimeBonusManager> _timeBonusManager;
    const std::shared_ptr<TilePool> _tilePool;
    std::array<std::shared_ptr<BasicGameProfileController>, TableCount> _profiles;    // by place
    std::optional<engine::Task<>> _gameInitializeTask;    // ends once everything on the table is shown
    engine::Subscription _onOwnSeatMoved;
};

}    // namespace Tessaro
