#pragma once

#include "platform/controls/Panel.h"

class QLabel;
class TPicture;
class TThumbnailList;

/// "pnlPoolHint": covers a pool's list while it is empty, and tells how photos get there. Drops on it go to
/// the list. Its picture "imgPool" comes from the portal's design.
class TPoolHint : public TPanel {
  Q_OBJECT
 public:
  /// Belongs to the list.
  explicit TPoolHint(TThumbnailList& list);

  TPicture* imgPool;
  QLabel* lblPoolHint;

 signals:
  void PictureClicked();

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;
};
