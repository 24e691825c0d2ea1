#include "lobby/models/TableFilter.h"

#include "engine/base/enum_names.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "shell/utils/Util.h"

namespace Tessaro {

std::vector<std::string> TableFilterOptions::GetBetOptionsText() const {
    std::vector<std::string> texts{Util::Localized("no_option")};
    for (std::size_t i = 1; i < Bets.size(); ++i) {
        const std::string min = Util::ChipFormat(Bets[i].Min);
        texts.push_back(Bets[i].Max == NoLimit ? Util::Localized("bigger_than_option", min)
                                               : min + " - " + Util::ChipFormat(Bets[i].Max));
    }
    return texts;
}

void TableFilterOptions::ResetFilters() {
    _betOptionIndex = 0;
    TableTypeFilter = Tessaro::TableTypeFilter::All;
}

std::string TableFilterOptions::ToString() const {
    using enum Tessaro::TableTypeFilter;
    static const auto names =
        engine::MakeEnumNames<Tessaro::TableTypeFilter>({{All, "All"}, {Singles, "Singles"}, {Pairs, "Pairs"}});
    return engine::Format("BetIndex: {0}, TableFilter: {1}", _betOptionIndex,
                          names.NameOf(static_cast<int>(TableTypeFilter)));
}

void TableFilter::ApplyFilter(std::int64_t userChips, Tables& roomTables, const TableFilterOptions& options,
                              float minChipRatio) {
    const BetRange& range = options.GetCurrentBetRange();
    const float share = static_cast<float>(userChips) * minChipRatio;
    const bool isLast = options.BetOptionIndex() + 1 == static_cast<int>(TableFilterOptions::Bets.size());
    if (!isLast && share > static_cast<float>(range.Max)) return OnFilterApplied.Raise(false);

    const std::int64_t min = options.BetOptionIndex() == 0 ? engine::ToWhole<std::int64_t>(share) : range.Min;
    _allTables = roomTables;
    std::erase_if(roomTables, [&](const std::shared_ptr<TableModel>& table) {
        return table->GameCost < min || table->GameCost > range.Max ||
               (options.TableTypeFilter == TableTypeFilter::Singles && table->IsPairs) ||
               (options.TableTypeFilter == TableTypeFilter::Pairs && !table->IsPairs);
    });
    OnFilterApplied.Raise(true);
}

}    // namespace Tessaro
