#pragma once

#include "editors/creative/dialogs/CoveringWindow.h"
#include "editors/creative/preview/PreviewedProject.h"
#include "projects/files/EditorParams.h"

#include <QElapsedTimer>
#include <QTimer>

class THtmlView;
class TNavigatorButtons;
class TPageStripList;
class TPreviewPicture;

/// The window of the module "CREATIVEEDITORPREVIEW": the pages of a project as they will be delivered, one at
/// a time. On the way to the basket it also shows the price and leads on.
class TfrmCreativeEditorPreviewAdv : public TCoveringWindow, public IAcceptParams {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorPreviewAdv(QWidget* owner = nullptr);
  /// Raises EInvalidParamException for anything but an IPreviewProjectParam.
  void SetParams(const TActionParam& param) override;

  TPanel *pnlHeader, *pnlWarning, *pnlWarningHint, *pnlPages, *pnlDescription;
  TPreviewPicture* ienPreview;
  TNavigatorButtons* Navigator;
  THtmlView* htmWarningHint;
  TPageStripList* vrtPages;
  QLabel *lblDescription1, *lblDescription2, *lblPreis;
  QPushButton *btnBackward, *btnForward;

 protected:
  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  void CreateHeader();
  void CreateWarning();
  void CreateStrip();
  void CreateFooter();
  void Leave(TModalResult result);
  void SetPages();
  void ShowPage(int index);
  void Render();
  void PlaceWarning();

  std::shared_ptr<IPreviewProjectParam> FParam;
  std::unique_ptr<TPreviewedProject> FProject;
  int FPageIndex = 0;
  QTimer tmr;           ///< waits until the window has its size
  QElapsedTimer FSeen;  ///< since the window opened, and then since the first page is there
};
