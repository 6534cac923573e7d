#pragma once

#include <string>

#include "core/utils/AlignUtil.h"
#include "platform/display/Container.h"

namespace core {

// Places its children itself, anew whenever one comes, goes or moves, and whenever a measure is set. After a
// child has changed its size, `invalidate` asks for it.
class Group : public platform::Container {
 public:
  enum Layout {
    VERTICAL_LAYOUT,
    HORIZONTAL_LAYOUT,
    TILE_LAYOUT  // a grid of cells as large as the largest child, filled row by row, or column by column
  };

  // `align`: of the children with one another, across the row or column.
  explicit Group(Layout layout, double gap = 0, std::string_view align = AlignUtil::ALIGN_NONE)
      : _layout(layout), _align(align), _horizontalGap(gap), _verticalGap(gap) {}

  Layout layout() const { return _layout; }
  void layout(Layout layout);
  double horizontalGap() const { return _horizontalGap; }
  void horizontalGap(double gap) { set(_horizontalGap, gap); }
  double verticalGap() const { return _verticalGap; }
  void verticalGap(double gap) { set(_verticalGap, gap); }
  // Cells in a row of a grid; or in a column, which makes it fill column by column. 0 = without end.
  int requestedColumns() const { return _requestedColumns; }
  void requestedColumns(int columns) { _byColumns = false, set(_requestedColumns, columns); }
  int requestedRows() const { return _requestedRows; }
  void requestedRows(int rows) { _byColumns = true, set(_requestedRows, rows); }
  // In place of the children's own sizes; 0 = none.
  double standardWidth() const { return _standardWidth; }
  void standardWidth(double width) { set(_standardWidth, width); }
  double standardHeight() const { return _standardHeight; }
  void standardHeight(double height) { set(_standardHeight, height); }

  void move(double xpos, double ypos);  // to whole numbers
  void invalidate();                    // places the children at the next frame

 protected:
  void childrenChanged() override { place(); }

 private:
  template <class T>
  void set(T& measure, T value) {
    measure = value;
    place();
  }
  double widthOf(const Node& child) const { return _standardWidth > 0 ? _standardWidth : child.width(); }
  double heightOf(const Node& child) const { return _standardHeight > 0 ? _standardHeight : child.height(); }
  void place();
  void placeInGrid();

  Layout _layout;
  std::string _align;
  double _horizontalGap, _verticalGap, _standardWidth = 0, _standardHeight = 0;
  int _requestedColumns = 3, _requestedRows = 0;
  bool _byColumns = false, _invalid = false;
};

}  // namespace core
