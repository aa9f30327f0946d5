#pragma once

#include "ordering/generation/StepProgress.h"
#include "projects/model/Project.h"

/// Saves a customer's page document under another name as it is to be printed: without page furniture, cut
/// marks and empty boxes, and with the texts of an engraving in black.
void WriteProductionCopy(const TBaseProject& project, const QString& sourceFile, const QString& targetFile,
                         TStepProgress& progress);
