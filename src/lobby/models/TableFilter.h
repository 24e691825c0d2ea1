#pragma once
#include <array>
#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "lobby/models/TableModel.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct BetRange {
    std::int64_t Min = 0, Max = 0;
};

enum class TableTypeFilter { All = 0, Singles = 1, Pairs = 2 };

// Which tables the player wants to see, until he leaves the room.
class TableFilterOptions : public IClearable {
public:
    static constexpr std::int64_t NoLimit = std::numeric_limits<std::int64_t>::max();
    static constexpr std::array<BetRange, 7> Bets{{{250, NoLimit},
                                                   {250, 2'500},
                                                   {2'500, 10'000},
                                                   {10'000, 50'000},
                                                   {50'000, 250'000},
                                                   {250'000, 5'000'000},
                                                   {5'000'000, NoLimit}}};    // the first one is any bet

    Tessaro::TableTypeFilter TableTypeFilter = Tessaro::TableTypeFilter::All;

    int BetOptionIndex() const { return _betOptionIndex; }
    void SetBetOptionIndex(int value) {
        _betOptionIndex = value < 0 || value >= static_cast<int>(Bets.size()) ? 0 : value;
    }
    const BetRange& GetCurrentBetRange() const { return Bets[_betOptionIndex]; }
    std::vector<std::string> GetBetOptionsText() const;
    bool IsAnyTable() const { return _betOptionIndex == 0 && TableTypeFilter == Tessaro::TableTypeFilter::All; }
    void ResetFilters();
    void Clear() override { ResetFilters(); }
    std::string ToString() const;

private:
    int _betOptionIndex = 0;
};

struct ITableFilter {
    using Tables = std::vector<std::shared_ptr<TableModel>>;

    virtual ~ITableFilter() = default;
    engine::Event<bool> OnFilterApplied;    // false: the range is too low for the player's chips, and the tables stay

    // Removes the tables that don't match the options. "Any bet" means at least `minChipRatio` of the player's chips.
    virtual void ApplyFilter(std::int64_t userChips, Tables& roomTables, const TableFilterOptions& options,
                             float minChipRatio) = 0;
    virtual void ClearCache() = 0;
};

class TableFilter : public ITableFilter {
public:
    void ApplyFilter(std::int64_t userChips, Tables& roomTables, const TableFilterOptions& options,
                     float minChipRatio) override;
    void ClearCache() override { _allTables.clear(); }

private:
    Tables _allTables;    // as they were before the last filtering
};

}    // namespace Tessaro
