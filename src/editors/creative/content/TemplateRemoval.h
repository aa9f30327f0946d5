#pragma once

#include "editors/creative/context/EditorContext.h"

class TThumbnailList;

// Tiles name their preview; the template lies beside it.
QString TemplateFileBeside(const QString& preview);
bool IsOwnTemplate(const QString& preview);
/// New projects of the article begin with it.
bool IsDefaultTemplate(const TEditorContext& context, const QString& preview);

// Templates and designs: the customer is asked first, and what may not be deleted is passed over. What cannot
// be deleted keeps its tile, and is told.
void DeleteSelectedTemplates(TThumbnailList& list);
/// Deleted designs stay in "Resources.xml" as not installed, so that the library can offer them again.
void DeleteSelectedDesigns(TEditorContext& context, TThumbnailList& list);
