#pragma once

#include "editors/creative/context/EditorContext.h"
#include "shell/state/ErrorHandler.h"

class TCreativeEditor_ApplyTemplate_ErrorHandler : public TDefaultErrorHandler {
  LOGGED_CLASS(TCreativeEditor_ApplyTemplate_ErrorHandler)
 protected:
  int GetDefaultUserErrorCode() const override { return 22; }
};

struct TTemplateUse {
  bool IsDesign = false;
  /// A card's other side is stripped before a dropped template is applied, and after any other.
  bool IsDropped = false;
};

struct TTemplateOutcome {
  bool HasPoorQuality = false;
};

/// Replaces the layout of the current page; its photos and texts move into the new one. Any failure,
/// also a missing file, raises the user error 22 and leaves the pages as they were.
TTemplateOutcome ApplyTemplate(TEditorContext& context, const QString& templateFile, TTemplateUse use);
/// Applies what the customer has chosen: a failure is told, and gives nothing.
std::optional<TTemplateOutcome> TryTemplate(TEditorContext& context, const QString& templateFile,
                                            TTemplateUse use);

/// Takes the backgrounds of a design away and frees what it had locked.
void DiscardDesign(TEditorContext& context);

// The project names the design on a folded card's front, which locks its pages. The name is saved with them.
QString ReadTemplateName(const TEditorContext& context);
void StoreTemplateName(TEditorContext& context, const QString& name);
/// Only while such a front is shown.
void StoreTemplateNameOf(TEditorContext& context, const QString& designFile);
bool IsPageLockedByDesign(const TEditorContext& context);
