#pragma once

#include "platform/controls/Panel.h"

class QAction;
class QLabel;
class QPushButton;
class QToolButton;
class TPhotoList;

/// "pnlPool": the controls of the editor's pool. It sorts and zooms by itself; TPoolController does the rest.
class TPoolPanel : public TPanel {
  Q_OBJECT
 public:
  explicit TPoolPanel(QWidget* parent);

  /// After the list's items or its selection have changed.
  void UpdateInfo();

  TPhotoList* vrtPool;
  QLabel* lblPoolTotal;
  QPushButton* btImagePoolAppend;
  QToolButton *btnImagePoolRemove, *btnImagePoolSort, *btnImagePoolZoomMinus, *btnImagePoolZoomPlus;
  QAction* mniPoolListFind;

 private:
  void CreateHint();
};
