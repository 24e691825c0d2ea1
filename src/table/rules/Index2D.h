#pragma once
#include <compare>
#include <string>

namespace Tessaro {

// A cell of the rack.
struct Index2D {
    int ColumnIndex = 0;
    int RowIndex = 0;

    // Counted row by row.
    int GetIntValue(int maxColumnValue) const { return ColumnIndex + maxColumnValue * RowIndex; }
    bool IsSideNeighbour(const Index2D& other) const {
        return RowIndex == other.RowIndex &&
               (ColumnIndex - other.ColumnIndex == 1 || other.ColumnIndex - ColumnIndex == 1);
    }
    std::string ToString() const;
    friend auto operator<=>(const Index2D&, const Index2D&) = default;
};

}    // namespace Tessaro
