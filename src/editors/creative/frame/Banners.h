#pragma once

#include "editors/creative/context/EditorController.h"

class QLabel;
class THtmlLabel;

/// The two notes that float at the foot of the page: what the catalogue has to say about the article, and,
/// in its place, that something lies where the sheet is cut.
class TBanners : public TEditorController {
 public:
  explicit TBanners(TEditorContext& context);

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  QWidget* NewBanner(const QString& name, const char* skin, const QString& icon);
  void SetInfoMessages();
  void SetRandMessage(bool trimming, bool text, bool picture);
  void Place();

  QWidget *pnlInfoMessage, *pnlRandMessage;
  THtmlLabel* lblInfoMessage;
  QLabel* lblRandMessage;
};
