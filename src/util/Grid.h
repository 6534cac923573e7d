#pragma once

#include <algorithm>
#include <cstddef>
#include <iterator>
#include <vector>

namespace game {

// An entry for each slot of a board, row 0 at the top. Rows may differ in length. Beyond the edge all entries
// are empty.
template <class T>
class Grid {
 public:
  void addRow(std::vector<T> row) {
    _rows.push_back({unsigned(_slots.size()), unsigned(row.size())});
    std::ranges::move(row, std::back_inserter(_slots));
  }
  template <class U>
  static Grid like(const Grid<U>& other) {  // as large, and empty
    Grid grid;
    for (int row = 0; row < other.rows(); ++row) grid.addRow(std::vector<T>(std::size_t(other.columns(row))));
    return grid;
  }

  int rows() const { return int(_rows.size()); }
  int columns(int row) const { return unsigned(row) < _rows.size() ? int(_rows[unsigned(row)].columns) : 0; }
  bool has(int row, int column) const {
    return unsigned(row) < _rows.size() && unsigned(column) < _rows[unsigned(row)].columns;
  }
  const T& get(int row, int column) const {
    return has(row, column) ? _slots[_rows[unsigned(row)].first + unsigned(column)] : _none;
  }
  void set(int row, int column, T value) {  // nothing happens beyond the edge
    if (has(row, column)) _slots[_rows[unsigned(row)].first + unsigned(column)] = std::move(value);
  }

 private:
  struct Row {
    unsigned first, columns;
  };
  static inline const T _none{};  // a static in `get` would be checked at each call
  std::vector<Row> _rows;
  std::vector<T> _slots;  // of all rows
};

// Every slot, row by row: for (auto [row, column] : slotsOf(grid)).
struct Slot {
  int row, column;
  friend bool operator==(Slot, Slot) = default;
};
template <class T>
class SlotsOf {
 public:
  struct End {};
  class Iterator {
   public:
    Iterator(const Grid<T>& grid) : _grid(grid) { skip(); }
    Slot operator*() const { return _at; }
    void operator++() { ++_at.column, skip(); }
    bool operator!=(End) const { return _at.row < _grid.rows(); }

   private:
    void skip() {
      while (_at.row < _grid.rows() && _at.column >= _grid.columns(_at.row)) _at = {_at.row + 1, 0};
    }
    const Grid<T>& _grid;
    Slot _at{0, 0};
  };
  explicit SlotsOf(const Grid<T>& grid) : _grid(grid) {}
  Iterator begin() const { return _grid; }
  End end() const { return {}; }

 private:
  const Grid<T>& _grid;
};
template <class T>
SlotsOf<T> slotsOf(const Grid<T>& grid) {
  return SlotsOf<T>(grid);
}

}  // namespace game
