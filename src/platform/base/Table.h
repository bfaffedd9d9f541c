// A grid of fixed size.
#pragma once

#include <utility>
#include <vector>

namespace game {

/// Cells start as T(). Reading outside the grid gives an empty cell; writing there does nothing.
template <class T>
class Table {
public:
    /// Width and height must be at least 1.
    Table(int width, int height)
        : _width(width), _height(height), _cells(static_cast<size_t>(width) * static_cast<size_t>(height)) {}

    int width() const { return _width; }
    int height() const { return _height; }
    /// All cells, row by row.
    const std::vector<T>& cells() const { return _cells; }

    bool isInRange(int x, int y) const { return x >= 0 && y >= 0 && x < _width && y < _height; }

    T getItem(int x, int y) const { return isInRange(x, y) ? getItemFast(x, y) : T(); }
    /// No bounds check: the position must be in the grid.
    const T& getItemFast(int x, int y) const { return _cells[getIndex(x, y)]; }

    /// Returns the cell's previous item.
    T putItem(int x, int y, T item) {
        return isInRange(x, y) ? std::exchange(_cells[getIndex(x, y)], std::move(item)) : T();
    }

    void swap(int x1, int y1, int x2, int y2) { putItem(x1, y1, putItem(x2, y2, getItem(x1, y1))); }

    /// The column's items, from the top down.
    std::vector<T> getColumn(int x) const {
        std::vector<T> column;
        for (int y = 0; y < _height; ++y) {
            column.push_back(getItem(x, y));
        }
        return column;
    }
    /// The row's items, from left to right.
    std::vector<T> getRow(int y) const {
        std::vector<T> row;
        for (int x = 0; x < _width; ++x) {
            row.push_back(getItem(x, y));
        }
        return row;
    }

    /// Empties all cells.
    void clear() { std::fill(_cells.begin(), _cells.end(), T()); }

private:
    size_t getIndex(int x, int y) const { return static_cast<size_t>(x) + static_cast<size_t>(y) * _width; }

    int _width;
    int _height;
    std::vector<T> _cells;
};

}  // namespace game
