#pragma once

#include "editors/creative/context/EditorContext.h"

class TThumbnailList;

// Tiles name their preview; the template lies beside it.
QString TemplateFileBeside(const QString& preview);
bool IsOwnTemplate(const QString& preview);
/// New projects of the article begin with it.
bool IsDefaultTemplate(const TEditorContext& context, const QString& preview);

// Both ask first, and pass over what may not be deleted. What cannot be deleted keeps its tile, and is told.
void DeleteSelectedTemplates(TThumbnailList& list);
/// They stay in "Resources.xml" as not installed, so that the library can offer them again.
void DeleteSelectedDesigns(TEditorContext& context, TThumbnailList& list);
