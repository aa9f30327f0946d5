#pragma once

#include <QRectF>

class TEditorContext;

/// The first or last double page of a softcover book, of which one half is printed.
bool ShowsSinglePage(const TEditorContext& context);
/// The half that is shown, or else all of the current page; in millimetres.
QRectF PrintedPartOfPage(const TEditorContext& context);
/// What would begin on the half that is not printed, where nobody sees it, begins at the same place of the
/// printed one, and what would reach over its edge further on the left again.
float LeftOnHalf(const QRectF& printed, float left, float width);
