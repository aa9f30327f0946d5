#pragma once

#include "editors/creative/context/EditorContext.h"

/// The middle of the editor: the page on its ground between two rulers, and the bar below it.
class TDocumentArea : public TPanel {
 public:
  TDocumentArea(TEditorContext& context, QWidget& zoomBar);

 private:
  void rsrCornerClick();

  TdtpDocumentView& FView;
  TdtpRsRulerCorner* rsrCorner;
};
