#pragma once

#include "editors/creative/context/EditorContext.h"

/// The article whose templates and designs the project uses.
QString TemplateKeyOf(const TEditorContext& context);

/// Where the customer's templates of a product lie.
QString OwnTemplatesFolder(const QString& product);

/// Writes the current page as a template of the customer, in the measures of the catalogue's section, and
/// gives the file's name; none for a page without shapes. Raises when it cannot be written.
QString SaveTemplate(const TEditorContext& context);
