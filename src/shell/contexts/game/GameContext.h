#pragma once
#include <array>

#include "shell/contexts/BaseContext.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

class ActiveGameModel;
class Rack;
class StackPile;

struct GameContextInitializer : IContextInitializer {
    std::shared_ptr<IServiceLocator> Initialize(MasterServiceLocator& masterLocator) override;
};

// At a table, playing or watching. The player's own seat is at the bottom of the screen, the next ones follow to the right;
// who watches sees the table as seat 0 does.
class GameContext : public BaseContext {
public:
    explicit GameContext(std::shared_ptr<IServiceLocator> serviceLocator);
    std::optional<engine::Task<>> ShowMain() override { return CreatGameStuffControllers(); }
    engine::Task<> ReArrangeAllGameItemConnections();    // when somebody who watched takes a seat

private:
    static constexpr int TableCount = 4;    // seats
    enum Place { Bottom, Right, Top, Left };    // in the order of play
    struct TableItems {    // by place; each rack discards onto the stack of its place, which lies at its right
        std::array<std::shared_ptr<Rack>, TableCount> Racks;
        std::array<std::shared_ptr<StackPile>, TableCount> Stacks;
    };
    using Shows = std::vector<engine::Task<>>;

    engine::Task<> CreatGameStuffControllers();
    template <class T, class Type = T> std::shared_ptr<T> Make();
    template <class T> engine::Task<> ShowRack(Place place);
    Shows ShowPlayersItems();
    Shows ShowWatchersItems();
    engine::Task<> ReplaceWatchersItems();

    int SeatAt(Place place) const;
    TableItems Items() const;
    static void WireRacksAndStacks(const TableItems& items);
    void WirePool(const TableItems& items) const;

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    std::optional<engine::Task<>> _gameInitializeTask;    // the first showing of all that is on the table
};

}  // namespace Tessaro
