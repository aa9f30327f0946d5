#pragma once

#include "ordering/generation/OrderIssues.h"
#include "ordering/generation/StepProgress.h"

/// Gives every printed photo box of a customer's document a crop that fits its photo.
class TDtpDocumentCropRepairer : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDtpDocumentCropRepairer)
 public:
  /// Each box that was repaired, or whose photo cannot be measured, becomes an issue. The file is written
  /// only when something was repaired. Raises EOrderGenerationError and EAbort.
  void RepairDocument(TOrderIssues& orderIssues, const TProjectReference& project, TStepProgress& progress,
                      const QString& sourceFile) const;
};
