#pragma once

#include "editors/creative/context/EditorContext.h"
#include "editors/creative/lookdialogs/ScopeDialogs.h"

// Cliparts and masks. Each call is one step; a picture that cannot be used is told and changes nothing.

/// With its left top corner at a place in millimetres; without one in the middle of the page.
void AddClipart(TEditorContext& context, const QString& file, std::optional<QPointF> place, int tag);

/// The photos in the scope lose their masks and, when `enabled`, get this one. `pos` are pixels of the view,
/// for scopeAtPoint.
void SetMask(TEditorContext& context, TShapeScope scope, bool enabled, const QString& maskFile,
             QPoint pos = {});
