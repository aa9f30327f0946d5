#pragma once

#include "ordering/generation/ImageHandlers.h"

/// Adds a handler for every picture that production needs of a loaded project.
///
/// `projectFolder` is the customer's, `destFolder` that of the project in the order. The production copy of a
/// page document must lie there already: its photo boxes are given the names that their files will have.
/// Raises EProcessingException and EAbort.
void CreateImageHandlers(const TProjectReference& project, const QString& projectFolder,
                         const QString& destFolder, TOrderGenerationImageHandlers& handlers,
                         TStepProgress& progress);
