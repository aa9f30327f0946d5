#pragma once

#include "document/model/dtpDocumentBrackets.h"
#include "editors/creative/context/EditorController.h"

class QSlider;
class TChoiceBox;

/// How large the page is shown: the bar with slider and list, which count from the size at which the whole
/// page fits. A new size of the window shows the whole page again.
class TZoom : public TEditorController {
 public:
  explicit TZoom(TEditorContext& context);

  QWidget* const pnlZoom;  ///< the window places it

  /// The view's percent at which the page fits, with all of the product that stands out beyond it.
  float Document100() const;

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  void SetDefaultZoom() { ZoomBy(1); }
  /// Measures the page anew; 1 shows all of it.
  void ZoomBy(double factor);
  void SetTrackBarPosition(int direction);
  void ApplyTrackBar();
  void FormResize();
  void PageTurned(int oldIndex);

  QSlider* trbDocument;
  TChoiceBox* cbxZoom;
  std::optional<TdtpPaintLock> FResizing;
  float Zoom100 = 100;
  QSizeF FPageSize;  ///< of the page for which it was measured
};
