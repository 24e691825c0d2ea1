#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "table/rules/Index2D.h"

namespace Tessaro {

// A grid of shared objects; free cells hold null. Iteration and searches go row by row.
template <class T> class List2D {
public:
    using Item = std::shared_ptr<T>;
    static constexpr int MinColumnCount = 1, MinRowCount = 1;

    List2D(int columnCount, int rowCount, const std::vector<Item>& items = {})
        : _columnCount(columnCount), _rowCount(rowCount) {
        if (columnCount < MinColumnCount || rowCount < MinRowCount) throw std::invalid_argument("");
        _cells.resize(static_cast<std::size_t>(columnCount * rowCount));
        for (const Item& item : items) Add(item);
    }
    virtual ~List2D() = default;

    int ColumnCount() const { return _columnCount; }
    int RowCount() const { return _rowCount; }
    int Count() const { return static_cast<int>(_cells.size() - std::count(_cells.begin(), _cells.end(), nullptr)); }

    Item& operator[](Index2D index) { return _cells[PlaceOf(index)]; }    // throws std::out_of_range outside the grid
    const Item& operator[](Index2D index) const { return _cells[PlaceOf(index)]; }
    auto begin() const { return _cells.begin(); }
    auto end() const { return _cells.end(); }

    void Add(const Item& item) {    // to the first free cell; std::out_of_range when there is none
        const auto free = std::find(_cells.begin(), _cells.end(), nullptr);
        if (free == _cells.end()) throw std::out_of_range("");
        *free = item;
    }
    bool Contains(const Item& item) const {
        return item && std::find(_cells.begin(), _cells.end(), item) != _cells.end();
    }
    Item Find(const std::function<bool(const T&)>& matches) const {
        const auto found = FindCell(matches);
        return found ? (*this)[*found] : nullptr;
    }
    void Remove(const T& item) {
        if (const auto found = GetItemIndex(item)) (*this)[*found] = nullptr;
    }
    std::optional<Index2D> GetItemIndex(const T& item) const {
        return FindCell([&](const T& other) { return IsSame(item, other); });
    }
    void ClearRow(int rowIndex) {
        for (int column = 0; column < _columnCount; ++column) (*this)[{column, rowIndex}] = nullptr;
    }
    void Clear() { std::fill(_cells.begin(), _cells.end(), nullptr); }

protected:
    virtual bool IsSame(const T& a, const T& b) const { return &a == &b; }
    std::optional<Index2D> FindCell(const std::function<bool(const T&)>& matches) const {
        const auto found =
            std::find_if(_cells.begin(), _cells.end(), [&](const Item& item) { return item && matches(*item); });
        if (found == _cells.end()) return {};
        const int place = static_cast<int>(found - _cells.begin());
        return Index2D{place % _columnCount, place / _columnCount};
    }

private:
    std::size_t PlaceOf(Index2D index) const {
        if (index.ColumnIndex < 0 || index.ColumnIndex >= _columnCount || index.RowIndex < 0 ||
            index.RowIndex >= _rowCount)
            throw std::out_of_range(index.ToString());
        return static_cast<std::size_t>(index.GetIntValue(_columnCount));
    }

    int _columnCount, _rowCount;
    std::vector<Item> _cells;    // row by row
};

}    // namespace Tessaro
