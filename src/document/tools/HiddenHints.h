#pragma once

#include "document/model/dtpDocument.h"

/// As long as it lives, a page is painted as the customer will get it: without hints, placeholders and grid.
/// Nobody is told and nothing counts as changed, so selection and undo list stay as they are.
class THiddenHints {
 public:
  explicit THiddenHints(TdtpPage& page);
  ~THiddenHints();
  THiddenHints(const THiddenHints&) = delete;
  THiddenHints& operator=(const THiddenHints&) = delete;

  bool IsNeeded() const { return !FHidden.empty(); }
  /// One more shape, which must outlive this.
  void Hide(TdtpShape& shape);

 private:
  void HideBelow(TdtpShape& parent);

  TdtpDocument* const FDocument;
  TdtpHelperMethodType FHelperMethod = hmNone;
  std::vector<TdtpShape*> FHidden;
};
