#pragma once

#include "catalogue/types/LayoutType.h"
#include "foundation/core/Types.h"

#include <QList>
#include <QString>

/// What the parts of the automatic layout hand to each other. Page units are those of the page that is asked
/// for; in the editor a tenth of a millimetre.

enum TPageKind {
  pkUnknown,
  pkDefault,  ///< a single page, laid out as a whole
  pkSplit,    ///< a double page, laid out as two single ones
  pkLeft,
  pkRight
};

struct TBox {
  int Left = 0, Top = 0, Width = 0, Height = 0;
  bool operator==(const TBox&) const = default;
};

/// A position by its edges.
struct TBounds {
  int Left = 0, Top = 0, Right = 0, Bottom = 0;
  /// Rounding moves an edge by one; that makes no other layout.
  bool IsNear(const TBounds& other) const;
  bool operator==(const TBounds&) const = default;
};

struct TPageInfo {
  int Width = 0, Height = 0;
  TMargins Margins;
  int SpineWidth = 0;
  int Dpi = 0;  ///< at which photos must cover their boxes
  TPageKind PageKind = pkUnknown;
};

struct TOptions {
  int BoxCount = -1;  ///< -1: a random number up to BoxCountMax
  int BoxCountMax = 0;
  TLayoutType LayoutType = ltFormFitAndRasterFill;
  bool OnlyValidResult = false;  ///< else a plain grid comes where no good layout is found
};

/// What one run hands to the next, so that the pages of a double page look alike; -1 leaves it open.
struct TFixedOptions {
  int ColumnCount = -1, OffsetRows = -1;
};

struct TInputImage {
  int Width = 0, Height = 0, Id = 0;
  double AspectRatio() const;  ///< raises EDivisionByZero
};

/// A computed photo box.
struct TLayoutBoxInfo {
  double Angle = 0;  ///< degrees
  TBounds Bounds;    ///< raster cells while the layout is computed, page units in results
  int InputImageId = -1;
  bool operator==(const TLayoutBoxInfo& other) const;
};

/// A photo box as the page editor keeps it.
struct TImageBoxInfo {
  double Angle = 0;
  TBounds Bounds;
  QString Filename;  ///< empty for an empty box
  int ShapeTag = 0;
  bool operator==(const TImageBoxInfo& other) const;  ///< whatever the tag
};

using TBoxLayout = QList<TImageBoxInfo>;

/// A page prepared for one attempt, in tenths of a page unit.
struct TPageData {
  TBox LayoutArea;
  TBox VisibleArea;  ///< in page units
  int ColumnCount = 0, RowCount = 0;
  int RasterWidth = 0, RasterHeight = 0;
  int ColumnCountWithOffset = 0, RowCountWithOffset = 0;
  TBox OffsetArea;
  int OffsetColumns = 0, OffsetRows = 0;
  double RotationAngle = 0;  ///< radians
  int Dpi = 0;
};
