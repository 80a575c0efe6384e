#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <utility>

#include "engine/canvas/canvas_part.h"

namespace Engine {

// Layouts run once in a frame, before drawing, and only where a size, an order or an activity changed.
// Children that a tween moved stay where they are until then. Inactive children take no room.

/// Lays out this object and everything below it at once; afterwards positions can be read.
void RebuildLayout(Object& object);
/// Lays out whatever changed until now, in place of the frame's own turn.
void SettleLayouts();

/// What all parts of one object together ask for.
Room RoomOf(const Object& object, Axis axis);

enum class Align {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};
BOOST_DESCRIBE_ENUM(Align, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
                    LowerCenter, LowerRight)

struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;
  constexpr float Total(Axis axis) const { return axis == Axis::X ? left + right : top + bottom; }
  constexpr float Start(Axis axis) const { return axis == Axis::X ? left : top; }
  constexpr bool operator==(const Edges&) const = default;
};
BOOST_DESCRIBE_STRUCT(Edges, (), (left, top, right, bottom))

/// Something that places or sizes objects. For each axis, first X, all measure from the inside out, then all
/// place from the outside in.
class LayoutPart : public CanvasPart {
 public:
  /// Looks at what the children ask for.
  virtual void Measure(Axis) {}
  virtual void Place(Axis) = 0;
  /// The size that this is about to give its own object. Below 0: it leaves it.
  virtual float SizeForSelf(Axis) const { return -1; }
  /// The next layout places everything, even if nothing changed that it would see.
  void Force() { forced[0] = forced[1] = true; }
  void Force(Axis axis) { forced[static_cast<int>(axis)] = true; }

 protected:
  explicit LayoutPart(int roles) : CanvasPart(roles | LaysOut) {}
  void OnEnable() override { RoomChanged(); }
  bool TakeForced(Axis axis) { return std::exchange(forced[static_cast<int>(axis)], false); }

 private:
  friend class LayoutPass;
  unsigned queuedIn = 0;
  bool forced[2] = {true, true};
};

/// Arranges the children, counted from the upper left corner. It places them only when a size, the order or an
/// activity changed.
class LayoutGroup : public LayoutPart {
 public:
  const Edges& Padding() const { return padding; }
  void SetPadding(const Edges& to) { Set(padding, to); }
  Align Alignment() const { return alignment; }
  void SetAlignment(Align to) { Set(alignment, to); }

  Room AskRoom(Axis axis) const override { return total[static_cast<int>(axis)]; }
  void Measure(Axis axis) final;
  void Place(Axis axis) final;

 protected:
  struct Cell {
    Ref<Object> object;
    Room room[2];
    const Room& Along(Axis axis) const { return room[static_cast<int>(axis)]; }
  };
  LayoutGroup() : LayoutPart(AsksRoom) {}

  /// What one child counts for; by default the size that it has.
  virtual Room RoomOfChild(const Object& child, Axis axis) const;
  /// What the cells need together, padding included.
  virtual Room MeasureCells(Axis axis) const = 0;
  virtual void PlaceCells(Axis axis) = 0;

  /// The children that take part, in their order.
  const std::vector<Cell>& Cells() const { return cells; }
  float OwnSize(Axis axis) const { return Along(Self().Size(), axis); }
  /// Where the first child begins when all need this much, without the padding.
  float StartOffset(Axis axis, float required) const;
  /// 0 at the left or upper edge, 1 at the other.
  float AlignmentAlong(Axis axis) const;
  static void PlaceChild(const Cell& cell, Axis axis, float offset, float size);

  template <class T>
  void Set(T& field, const T& to) {
    if (field == to) return;
    field = to;
    Force();
    RoomChanged();
  }

 private:
  bool CollectCells();

  Edges padding;
  Align alignment = Align::UpperLeft;
  std::vector<Cell> cells;
  Room total[2];
  Vec2 placedFor[2];
  BOOST_DESCRIBE_CLASS(LayoutGroup, (), (), (), (padding, alignment))
};

/// Children in a row or a column, in their order.
class LinearLayout : public LayoutGroup {
 public:
  float Spacing() const { return spacing; }
  void SetSpacing(float to) { Set(spacing, to); }
  /// Children get the size that they ask for and share what is left over as they ask. Otherwise they keep
  /// their own.
  void SetControl(bool width, bool height) { Set(controlWidth, width), Set(controlHeight, height); }
  /// All share what is left over, asked or not.
  void SetExpand(bool width, bool height) { Set(expandWidth, width), Set(expandHeight, height); }

 protected:
  explicit LinearLayout(Axis along) : along(along) {}
  Room RoomOfChild(const Object& child, Axis axis) const override;
  Room MeasureCells(Axis axis) const override;
  void PlaceCells(Axis axis) override;
  void Reverse() { Set(reversed, !reversed); }

 private:
  bool Controls(Axis axis) const { return axis == Axis::X ? controlWidth : controlHeight; }
  bool Expands(Axis axis) const { return axis == Axis::X ? expandWidth : expandHeight; }
  void PlaceAlong(Axis axis);
  void PlaceAcross(Axis axis);

  Axis along;
  float spacing = 0;
  bool controlWidth = false, controlHeight = false, expandWidth = false, expandHeight = false, reversed = false;
  BOOST_DESCRIBE_CLASS(LinearLayout, (LayoutGroup), (), (),
                       (spacing, controlWidth, controlHeight, expandWidth, expandHeight, reversed))
};

class HorizontalLayout : public LinearLayout {
 public:
  HorizontalLayout() : LinearLayout(Axis::X) {}
  /// The first child comes from the other side.
  void Mirror();
  BOOST_DESCRIBE_CLASS(HorizontalLayout, (LinearLayout), (), (), ())
};

class VerticalLayout : public LinearLayout {
 public:
  VerticalLayout() : LinearLayout(Axis::Y) {}
  BOOST_DESCRIBE_CLASS(VerticalLayout, (LinearLayout), (), (), ())
};

/// Children in cells of one size, row by row or column by column.
class GridLayout : public LayoutGroup {
 public:
  /// Where the first child lies.
  enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };
  /// Where the second one goes from there.
  enum class Way { Horizontal, Vertical };
  BOOST_DESCRIBE_NESTED_ENUM(Corner, UpperLeft, UpperRight, LowerLeft, LowerRight)
  BOOST_DESCRIBE_NESTED_ENUM(Way, Horizontal, Vertical)

  Vec2 CellSize() const { return cellSize; }
  void SetCellSize(Vec2 to) { Set(cellSize, to); }
  Vec2 Spacing() const { return spacing; }
  void SetSpacing(Vec2 to) { Set(spacing, to); }
  /// 0: as many as fit.
  void SetColumns(int to) { Set(columns, to); }
  int Columns() const { return columns; }
  /// The same for rows, where the columns are free.
  void SetRows(int to) { Set(rows, to); }
  void SetStart(Corner corner, Way way) { Set(startCorner, corner), Set(startAxis, way); }

 protected:
  Room MeasureCells(Axis axis) const override;
  void PlaceCells(Axis axis) override;

 private:
  /// How many cells lie side by side, or one above the other, for the size that the object has.
  int CountNow(Axis axis) const;
  /// How many cells a side may have at most.
  int Fitting(Axis axis) const;

  Vec2 cellSize{100, 100}, spacing;
  int columns = 0, rows = 0;
  Corner startCorner = Corner::UpperLeft;
  Way startAxis = Way::Horizontal;
  /// What is left for the last line stands in its middle.
  bool centersLastLine = false;
  BOOST_DESCRIBE_CLASS(GridLayout, (LayoutGroup), (), (),
                       (cellSize, spacing, columns, rows, startCorner, startAxis, centersLastLine))
};

/// Says how much room its object asks for, whatever else the object is. Below 0: no say.
class LayoutElement : public CanvasPart {
 public:
  LayoutElement() : CanvasPart(AsksRoom) {}

  void SetPreferredSize(Vec2 to) { SetPreferredWidth(to.x), SetPreferredHeight(to.y); }
  void SetPreferredWidth(float to) { Set(preferredWidth, to); }
  void SetPreferredHeight(float to) { Set(preferredHeight, to); }
  void SetFlexible(Vec2 to) { Set(flexibleWidth, to.x), Set(flexibleHeight, to.y); }
  /// The layout above leaves this object alone.
  void SetIgnoresLayout(bool to) { Set(ignoresLayout, to); }

  Room AskRoom(Axis axis) const override;
  int RoomPriority() const override { return priority; }
  bool IgnoresLayout() const override { return ignoresLayout; }

 private:
  template <class T>
  void Set(T& field, T to) {
    if (field == to) return;
    field = to;
    RoomChanged();
  }

  float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1;
  float flexibleWidth = -1, flexibleHeight = -1;
  int priority = 1;
  bool ignoresLayout = false;
  BOOST_DESCRIBE_CLASS(LayoutElement, (), (), (),
                       (minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight,
                        priority, ignoresLayout))
};

/// Gives its own object the size that the object's parts ask for: a text as high as its lines, a list as long
/// as its rows.
class ContentFitter : public LayoutPart {
 public:
  enum class Fit { None, Min, Preferred };
  BOOST_DESCRIBE_NESTED_ENUM(Fit, None, Min, Preferred)

  explicit ContentFitter(Fit width = Fit::None, Fit height = Fit::None)
      : LayoutPart(SizesSelf), width(width), height(height) {}
  void Set(Fit forWidth, Fit forHeight);
  void Place(Axis axis) override;
  float SizeForSelf(Axis axis) const override;

 private:
  Fit width = Fit::None, height = Fit::None;
  BOOST_DESCRIBE_CLASS(ContentFitter, (), (), (), (width, height))
};

/// Keeps its object in the proportion width : height.
class AspectKeeper : public LayoutPart {
 public:
  enum class Mode { HeightFromWidth, WidthFromHeight, FitInParent, CoverParent };
  BOOST_DESCRIBE_NESTED_ENUM(Mode, HeightFromWidth, WidthFromHeight, FitInParent, CoverParent)

  explicit AspectKeeper(Mode mode = Mode::HeightFromWidth, float ratio = 1)
      : LayoutPart(SizesSelf), mode(mode), ratio(ratio) {}
  void SetRatio(float to);
  void Place(Axis axis) override;
  float SizeForSelf(Axis axis) const override;

 private:
  Mode mode = Mode::HeightFromWidth;
  float ratio = 1;
  BOOST_DESCRIBE_CLASS(AspectKeeper, (), (), (), (mode, ratio))
};

}  // namespace Engine
