#pragma once

#include <QRectF>

class TEditorContext;

/// The first or last double page of a softcover book, of which one half is printed.
bool ShowsSinglePage(const TEditorContext& context);
/// The half that is shown, or else all of the current page; in millimetres.
QRectF PrintedPartOfPage(const TEditorContext& context);
